/*
 * Tests the entries made from the current build, first as plain values, then in a full round in
 * which they are stored on the local server and read back by the update check. `setBuild` runs
 * before each test, so the expected codes do not depend on the real build.
 */
import type { AppVersionRecord } from '#/services/tenantConfigs';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/env') as typeof import('#/core/env')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/tenantConfigs') as typeof import('#/services/tenantConfigs')),
  ...(require('#/shell/update') as typeof import('#/shell/update')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./versionEntries') as typeof import('./versionEntries')),
}));

/**
 * Changes the shared configuration in place, so a test can call it again to act as another build.
 * A count of 77 leads to the code 177 that the tests expect.
 */
const setBuild = (count: string) =>
  Object.assign(client.BASE_CONFIG, {
    APP_VERSION: '3.0.0',
    X_PRODUCT_TYPE_NUMBER: '1',
    GIT_COUNT: count,
    APPLE_ID: '',
  });
beforeEach(() => setBuild('77'));

const known = { appVersion: { version: '2.0.0', versionCode: 150, updateOption: 'force', minVersion: '1.0.0' } };

test.each([
  ['announced to all users', false, { version: '3.0.0', versionCode: 177 }],
  ['offered only on request', true, { version: '2.0.0', versionCode: 150 }],
])('a new build is %s, and the other settings stay', (_who, keepsVersion, told) => {
  // The same in both modes: `nextVersion` and `versionCode2` name the new build even if `version`
  // and `versionCode` are kept. `known` has no `minVersionCode`, hence the 0.
  const news = {
    nextVersion: '3.0.0',
    versionCode2: 177,
    updateOption: 'force',
    minVersion: '1.0.0',
    minVersionCode: 0,
  };
  expect(client.newEntries.android(known, keepsVersion).appVersion).toMatchObject({ ...told, ...news });
});

test('an entry that is null in the record is created', () => {
  // `keepsVersion` is true, but there is nothing to keep, so the version and code of this build
  // are used.
  const { appVersion } = client.newEntries.android({ appVersion: null }, true);
  expect(appVersion).toMatchObject({ version: '3.0.0', versionCode: 177, updateOption: 'manual' });
});

test('an app without a page in the app store is downloaded from the server', () => {
  const { appVersionIos } = client.newEntries.ios({}, true);
  // The code is a string here, unlike the number in the Android entry, and the match is strict
  // about that.
  expect(appVersionIos).toMatchObject({ versionCode: '177', updateOption: 'manual' });
  expect(appVersionIos?.url).toMatch(/\/app-md\/download\.html$/);
});

test('users of the published build are offered no update', async () => {
  const { checkVersion, newEntries, setAppUpdateConfig, storage, Toast } = client;
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  // With `false`, `versionCode` and `versionCode2` are both 177, the code of the client itself, so
  // nothing newer is found.
  await setAppUpdateConfig({ data: newEntries.android({}, false) } as AppVersionRecord);
  const told = jest.spyOn(Toast, 'info').mockImplementation();
  await checkVersion('setting');
  expect(told).toHaveBeenCalledWith('当前已是最新版本');

  const offered = jest.spyOn(await import('#/shell/update/prompt'), 'promptUpdate').mockImplementation();
  // The same client now acts as an older build and finds the stored entry with 177.
  setBuild('76');
  await checkVersion('auto');
  expect(offered).toHaveBeenCalledWith(expect.objectContaining({ versionCode: 177 }), 'manual', false);
});
