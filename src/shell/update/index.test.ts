/*
 * Checks the message that ends a search for updates: one if the server has nothing newer, another
 * if there is no network. Both searches use the "setting" mode, because "auto" shows neither
 * message.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/env') as typeof import('#/core/env')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/tenantConfigs') as typeof import('#/services/tenantConfigs')),
  ...(require('#/transport/responseCache') as typeof import('#/transport/responseCache')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('.') as typeof import('.')),
  connectivity: require('#/transport/network/connectivity') as typeof import('#/transport/network/connectivity'),
}));

test('without a network, users who search for updates are not told that they have the latest version', async () => {
  const { BASE_CONFIG, checkVersion, connectivity, setAppUpdateConfig, storage, Toast } = client;
  Object.assign(BASE_CONFIG, { APP_VERSION: '3.0.0' });
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  // The same version as the client's, and no higher build, so no update is offered.
  const appVersion = { version: '3.0.0', versionCode: 0, url: '', updateOption: '' };
  await setAppUpdateConfig({ data: { drawingBaseUrl: '', modelBaseUrl: '', privateVersion: 1, appVersion } });
  const told = jest.spyOn(Toast, 'info').mockImplementation();
  await checkVersion('setting');
  expect(told).toHaveBeenLastCalledWith('当前已是最新版本');
  // The first search has already succeeded. The second must fail instead of repeating an earlier
  // reply, which would again report the latest version.
  jest.spyOn(connectivity, 'isConnected').mockReturnValue(false);
  await checkVersion('setting');
  expect(told).toHaveBeenLastCalledWith('未能检测到更新信息');
});
