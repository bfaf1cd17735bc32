import '#/platform/testing/browserStorage';
import '#/transport/testing/localServer';
import { storage } from '#/core/session';
import { clientRecord } from '#/platform/client';
import { LoginDataCache } from './loginDataCache';

const hex = (text: string) => Buffer.from(text, 'utf8').toString('hex');
const stored = () => JSON.stringify(storage.storageData);

beforeEach(() => storage.resetStorageData());
afterEach(() => {
  clientRecord.web = false;
});

test('remembers logins in the order of their first use, and stores no password in the session', async () => {
  await LoginDataCache.saveLoginUser('zhanggong', 'demo1234');
  await LoginDataCache.saveLoginUser('ligong', 'demo5678');
  await LoginDataCache.saveLoginUser('zhanggong', '新密码');
  await LoginDataCache.saveLoginUser('wangjian', '');
  expect(await LoginDataCache.loadLoginUsers()).toEqual([
    { username: 'zhanggong', password: '新密码' },
    { username: 'ligong', password: 'demo5678' },
  ]);
  expect(stored()).not.toMatch(new RegExp(`demo5678|新密码|${hex('新密码')}`));
  await LoginDataCache.removeSaveLoginUser('zhanggong');
  expect(await LoginDataCache.loadLoginUsers()).toEqual([{ username: 'ligong', password: 'demo5678' }]);
});

test('reads the passwords that an earlier version has stored, and protects them with the next change', async () => {
  LoginDataCache.setData('_users', { zhanggong: hex('密码1234'), broken: 'e5' });
  expect(await LoginDataCache.loadLoginUsers()).toEqual([{ username: 'zhanggong', password: '密码1234' }]);
  await LoginDataCache.saveLoginUser('ligong', 'demo1234');
  expect(await LoginDataCache.loadLoginUsers()).toEqual([
    { username: 'zhanggong', password: '密码1234' },
    { username: 'ligong', password: 'demo1234' },
  ]);
  expect(stored()).not.toContain(hex('密码1234'));
});

test('the web edition remembers names only', async () => {
  clientRecord.web = true;
  await LoginDataCache.saveLoginUser('zhanggong', 'demo1234');
  expect(await LoginDataCache.loadLoginUsers()).toEqual([{ username: 'zhanggong', password: '' }]);
  clientRecord.web = false;
  expect(await LoginDataCache.loadLoginUsers()).toEqual([{ username: 'zhanggong', password: '' }]);
});
