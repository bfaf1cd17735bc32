import { BASE_CONFIG } from '#/core/env';
import { newEntries } from './versionEntries';

Object.assign(BASE_CONFIG, { APP_VERSION: '3.0.0', X_PRODUCT_TYPE_NUMBER: '1', GIT_COUNT: '77', APPLE_ID: '' });

const known = { appVersion: { version: '2.0.0', versionCode: 150, updateOption: 'force', minVersion: '1.0.0' } };

test.each([
  ['told to everybody', false, { version: '3.0.0', versionCode: 177 }],
  ['found by those who look for it', true, { version: '2.0.0', versionCode: 150 }],
])('a new build is %s, and what else was settled stays', (_who, keepsVersion, told) => {
  const news = {
    nextVersion: '3.0.0',
    versionCode2: 177,
    updateOption: 'force',
    minVersion: '1.0.0',
    minVersionCode: 0,
  };
  expect(newEntries.android(known, keepsVersion).appVersion).toMatchObject({ ...told, ...news });
});

test('an app without a page in the store is downloaded from the server', () => {
  const { appVersionIos } = newEntries.ios({}, true);
  expect(appVersionIos).toMatchObject({ versionCode: '177', updateOption: 'manual' });
  expect(appVersionIos?.url).toMatch(/\/app-md\/download\.html$/);
});
