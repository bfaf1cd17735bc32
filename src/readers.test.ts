/*
 * Counts the words in the sources below this folder and uses the counts to find settings and
 * rights that nothing reads.
 */
import '#/platform/testing/browserStorage';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { standardMembers } from '#/core/edition/members';
import { externalSettings } from '#/core/edition/standard/externalSettings';
import { externalEnterpriseRows, externalRows } from '#/rights/predicates/externalRights';
import { enterpriseRows, projectRows } from '#/rights/predicates/rows';

/**
 * The lookbehind leaves out test files, whose mentions would otherwise count as use.
 */
const sources = readdirSync(__dirname, { recursive: true, encoding: 'utf8' }).filter(
  (path) => /(?<!\.test)\.tsx?$/.test(path) && !path.includes('testing'),
);
const words = new Map<string, number>();
for (const path of sources) {
  for (const [word] of readFileSync(join(__dirname, path), 'utf8').matchAll(/\w+/g)) {
    words.set(word, (words.get(word) ?? 0) + 1);
  }
}

/** It takes long to find out why a setting or a right has no effect. */
test.each<[string, object, object]>([
  ['setting of the editions', standardMembers, externalSettings],
  ['right', { ...projectRows, ...enterpriseRows }, { ...externalRows, ...externalEnterpriseRows }],
])('the client uses every %s, except those that are kept for callers outside', (_kind, all, external) => {
  // The definition is one occurrence, so use needs a second. Comments and strings count too.
  const isUsed = (name: string) => (words.get(name) ?? 0) > 1;
  // Equality catches both mistakes: unused and not listed as external (false, false), or listed as
  // external but used (true, true).
  const wrong = Object.keys({ ...all, ...external }).filter((name) => isUsed(name) === name in external);
  expect(wrong).toEqual([]);
});
