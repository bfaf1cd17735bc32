/*
 * Checks what updateOptionFor offers to one installed build for different records of the server.
 * Each record is tried unasked and asked, because some releases are offered only on request.
 */
import { updateOptionFor, type VersionRecord } from './updateRule';

/**
 * Against 5.1.2, version 5.1.10 is newer because 10 is more than 2, although it sorts first as
 * text.
 */
const build = { version: '5.1.2', code: 83 };

// The last two columns are the results unasked and asked; undefined means no offer.
test.each<[string, VersionRecord, string | undefined, string | undefined]>([
  ['parts are numbers, not texts', { version: '5.1.10' }, 'manual', 'manual'],
  ['a missing part counts as 0', { version: '5.1.2.0', minVersion: '5.1' }, undefined, undefined],
  ['too old a version', { minVersion: '5.2' }, 'force', 'force'],
  ['too old a build of the newest version', { minVersionCode: 90, versionCode: 100 }, 'force', 'force'],
  [
    'too old a build, though a newer version is only offered',
    { version: '5.1.3', minVersionCode: 90 },
    'force',
    'force',
  ],
  ['a newer build', { version: '5.1.2', versionCode: 84 }, 'manual', 'manual'],
  ['a build that is offered only on request', { versionCode2: 84 }, undefined, 'manual'],
  ['a version that is offered only on request', { nextVersion: '6' }, undefined, 'manual'],
  ['an older release on the server', { version: '5.0.9', versionCode: 83 }, undefined, undefined],
  ['a text that is no version', { version: 'latest', minVersion: 'x.9' }, undefined, undefined],
  ['a version with a suffix', { version: '5.1.3-beta' }, 'manual', 'manual'],
])('%s', (_case, record, unasked, asked) => {
  expect([updateOptionFor(record, build, false), updateOptionFor(record, build, true)]).toEqual([unasked, asked]);
});
