/*
 * Checks that the session survives restarts, damaged text, failed writes and a second window. A
 * restart is simulated by loading a new `AppStorage` for the same base URL, so what it returns
 * must have come from storage and not from memory. The tests use different base URLs to keep their
 * data apart. Windows are sessions that share a base URL and are connected by a broadcast channel,
 * and `fillDisk` makes writes fail until it is switched off again.
 */
import { BroadcastChannel as NodeChannel } from 'node:worker_threads';
import { getAllKeys, getItem, setItem } from '#/platform/storage/keyValue';
import { fillDisk } from '#/platform/testing/browserStorage';
import { storeSync } from '#/platform/window/syncStorage';
import { AppStorage } from './AppStorage';
import { sessionSlots } from './slots';

const server = 'https://server.example';
/**
 * The key of a server's stored session. Tests use it to plant text directly or to look for what
 * was kept beside it.
 */
const documentKey = (baseUrl: string) => `__storageData_${baseUrl}`;

const started = async (baseUrl: string, channel?: BroadcastChannel) => {
  const session = new AppStorage(baseUrl, channel);
  await session._loadStorageData();
  return session;
};

test('each server has its own session, which survives a restart', async () => {
  const first = await started(server);
  // Set with `false` as the last argument, this value still has to reach storage along with the
  // changes that follow.
  first.setItem('unsaved', 1, false);
  first.saveLoginToken('token', 9001);
  first.saveProject(2001, '滨江花园一期');
  await first.saved();

  const other = await started(`${server}:8443`);
  expect(other.isLogin()).toBe(false);
  other.saveLoginToken('other', 1);
  await other.saved();

  const again = await started(server);
  expect([again.getLoginToken(), again.getUserId(), again.loadProject(), again.getItem('unsaved')]).toEqual([
    'token',
    '9001',
    '2001',
    1,
  ]);
});

// The first text is cut off. The other two are valid JSON, but not an object with entries, so they
// must be refused as well.
test.each(['{"loginToken":"tok', '[1]', 'null'])('starts empty and keeps the unreadable text %s', async (text) => {
  const baseUrl = `${server}/${encodeURIComponent(text)}`;
  await setItem(documentKey(baseUrl), text);
  const session = new AppStorage(baseUrl);
  await expect(session._loadStorageData()).rejects.toThrow('cannot be read');

  expect(session.isLogin()).toBe(false);
  session.saveLoginUserName('zhanggong');
  await session.saved();
  // The trailing underscore excludes the session's own key, which the save above has written. What
  // remains must be exactly one copy of the unreadable text.
  const kept = (await getAllKeys()).filter((key) => key.startsWith(`${documentKey(baseUrl)}_`));
  expect(await Promise.all(kept.map(getItem))).toEqual([text]);
  expect((await started(baseUrl)).getLoginUserName()).toBe('zhanggong');
});

test('a change made before the session is loaded is merged into it', async () => {
  const baseUrl = `${server}/early`;
  const earlier = await started(baseUrl);
  earlier.saveLoginToken('token', 1);
  await earlier.saved();

  const session = new AppStorage(baseUrl);
  // Loading must neither drop this change nor let it replace the stored session, so both the flag
  // and the earlier token are checked below.
  session.setPrivateDisabled(false);
  await session._loadStorageData();
  await session.saved();
  expect((await started(baseUrl)).getLoginToken()).toBe('token');
  expect((await started(baseUrl)).isPrivateDisabled()).toBe(false);
});

test('a failed write rejects, and the next change retries it', async () => {
  const baseUrl = `${server}/full`;
  const session = await started(baseUrl);
  const reported = jest.spyOn(console, 'error').mockImplementation();
  fillDisk(true);
  session.saveLoginUserName('zhanggong');
  await expect(session.saved()).rejects.toThrow();
  // This has to come before `mockRestore`, which also clears the recorded calls.
  expect(reported).toHaveBeenCalledTimes(1);
  reported.mockRestore();

  fillDisk(false);
  // Only the device token changes here. The user name checked below can come only from the write
  // that failed before.
  session.setDeviceToken('device');
  await session.saved();
  expect((await started(baseUrl)).getLoginUserName()).toBe('zhanggong');
});

test('unsaved changes are restored after the client has ended, and do not overwrite later ones', async () => {
  const baseUrl = `${server}/ended`;
  const session = await started(baseUrl);
  session.saveProject(2001, '滨江花园一期');
  await session.saved();
  fillDisk(true);
  const reported = jest.spyOn(console, 'error').mockImplementation();
  session.saveProject(2002, '滨江花园二期');
  // Called while the write is still pending, in the same order as when the client leaves the
  // foreground: keep first, then wait for the save.
  session.keepUnsaved();
  await expect(session.saved()).rejects.toThrow();
  reported.mockRestore();
  fillDisk(false);

  const next = await started(baseUrl);
  expect(next.loadProject()).toBe('2002');
  // The first restart takes over project 2002 from the kept changes. After this newer choice, a
  // second restart must not apply them again.
  next.saveProject(2001, '滨江花园一期');
  await next.saved();
  expect((await started(baseUrl)).loadProject()).toBe('2001');
});

test('unreadable leftovers do not prevent changes from being stored', async () => {
  const baseUrl = `${server}/leftovers`;
  const session = await started(baseUrl);
  // Planted after loading, so the session meets the cut-off text only when it keeps or saves its
  // changes.
  storeSync(`${documentKey(baseUrl)}_unsaved`, '{"tenantId":');
  const reported = jest.spyOn(console, 'error').mockImplementation();
  session.saveLoginUserName('zhanggong');
  session.keepUnsaved();
  await session.saved();
  reported.mockRestore();
  expect((await started(baseUrl)).getLoginUserName()).toBe('zhanggong');
});

describe('two windows of one browser', () => {
  const channels: BroadcastChannel[] = [];
  const open = (baseUrl: string) => {
    // Node's channel connects instances with the same name, so windows of the same base URL hear
    // each other.
    const channel = new NodeChannel(baseUrl) as unknown as BroadcastChannel;
    channels.push(channel);
    return started(baseUrl, channel);
  };
  // Messages between windows arrive asynchronously, so this polls. It has no limit of its own: a
  // condition that stays false ends in the test's timeout.
  const until = async (isTrue: () => boolean) => {
    while (!isTrue()) await new Promise((resolve) => setTimeout(resolve, 5));
  };
  const restart = jest.fn();

  beforeEach(() => {
    sessionSlots.restart = restart.mockClear();
  });
  afterEach(() => {
    // Open channels would keep the process alive. `splice(0)` also empties the list, so the first
    // entry in the next test is that test's first window.
    for (const channel of channels.splice(0)) channel.close();
  });

  test('keep the changes of each other', async () => {
    const one = await open(`${server}/choices`);
    const two = await open(`${server}/choices`);
    one.saveLoginUserName('zhanggong');
    await one.saved();
    // This window was opened before the user name changed, so writing its own change must not
    // erase that name.
    two.saveTipProtraitLock(true);
    await two.saved();
    await until(() => one.isTipProtraitLock());
    one.setDeviceToken('device');
    await one.saved();

    const next = await started(`${server}/choices`);
    expect([next.getLoginUserName(), next.isTipProtraitLock(), next.getDeviceToken()]).toEqual([
      'zhanggong',
      true,
      'device',
    ]);
    // None of these entries changes the user or the project, so the windows take them over without
    // restarting.
    expect(restart).not.toHaveBeenCalled();
  });

  test('store what another one could not store before it was closed', async () => {
    const one = await open(`${server}/closed`);
    const two = await open(`${server}/closed`);
    const reported = jest.spyOn(console, 'error').mockImplementation();
    fillDisk(true);
    one.saveTipProtraitLock(true);
    await expect(one.saved()).rejects.toThrow();
    one.keepUnsaved();
    fillDisk(false);
    reported.mockRestore();
    // The first channel belongs to `one`. Closing it leaves `two` to find the kept change in
    // storage, not through a message.
    channels.shift()?.close();

    two.setDeviceToken('device');
    // Keeping its own changes must not overwrite those that the closed window left behind.
    two.keepUnsaved();
    await two.saved();
    const next = await started(`${server}/closed`);
    expect([next.isTipProtraitLock(), next.getDeviceToken()]).toEqual([true, 'device']);
    // Once taken over, the old `true` must not return and override this later value.
    two.saveTipProtraitLock(false);
    await two.saved();
    expect((await started(`${server}/closed`)).isTipProtraitLock()).toBe(false);
  });

  test('are not affected when one of them visits another project temporarily', async () => {
    const tenant = 101;
    const one = await open(`${server}/visit`);
    one.saveLoginToken('token', 1);
    one.saveLastTenant(tenant);
    one.saveProject(2001, '滨江花园一期');
    // `setTempProjectInfo` does nothing for a tenant without a stored config. The key also depends
    // on the user, so the login comes first.
    one.saveLocalConfig({ orgId: 2001, orgType: 'PROJECT' }, tenant);
    await one.saved();
    const two = await open(`${server}/visit`);

    one.setTempProjectInfo(tenant, { orgId: 2002, orgType: 'PROJECT', name: '滨江花园二期' });
    // The loaded record carries the visit's orgId 2002. Saving recognises it and stores the
    // original 2001 with the new `seen` entry.
    one.saveLocalConfig({ ...one.loadLocalConfig(tenant), seen: true }, tenant);
    await one.saved();
    await until(() => two.loadLocalConfig(tenant)?.seen === true);
    // The visit shows in `loadProject` but not in the chosen name, which is read from the stored
    // entries.
    expect([one.loadProject(), one.loadChosenProjectName(), restart.mock.calls]).toEqual(['2002', '滨江花园一期', []]);

    const reloaded = await started(`${server}/visit`);
    expect([reloaded.loadProject(), reloaded.loadCurrentProjectName(), reloaded.loadLocalConfig(tenant)]).toEqual([
      '2001',
      '滨江花园一期',
      { orgId: 2001, orgType: 'PROJECT', seen: true },
    ]);
  });

  test('restart when another one changes the project, and never change it back', async () => {
    const one = await open(`${server}/projects`);
    one.saveLoginToken('token', 1);
    one.saveProject(2001, '滨江花园一期');
    await one.saved();
    const two = await open(`${server}/projects`);
    two.saveProject(2002, '滨江花园二期');
    await two.saved();
    // This window may not have heard of project 2002 yet. Saving an unrelated flag must not write
    // its own 2001 back.
    one.saveTipProtraitLock(true);
    await one.saved();
    await until(() => restart.mock.calls.length > 0);

    expect(restart).toHaveBeenCalledTimes(1);
    expect((await started(`${server}/projects`)).loadProject()).toBe('2002');
  });
});
