import 'react-native-gesture-handler/jestSetup';
import '#/platform/testing/browserStorage';
import { act, render, waitFor } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { makeStackCustom } from './makeStackCustom';

test('a user who returns to a page from a message about another project is in their own project again', async () => {
  const page = () => null;
  storage.screens = { QualityDetailPage: page, MessageDetailPage: page };
  storage.saveLastTenant('101');
  storage.saveLocalConfig({ orgId: '2001', orgType: 'PROJECT' }, '101');
  storage.saveProject('2001', '滨江花园一期');
  const settings = { initialRouteName: 'QualityDetailPage', initialRouteParams: {} };
  const onRef = jest.fn(({ _navigation }) => Object.assign(storage, { rootNav: _navigation }));
  render(makeStackCustom(storage.screens, settings, onRef, 0));
  await waitFor(() => expect(onRef).toHaveBeenCalled());

  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '云溪谷' });
  await act(async () => storage.pushNext(null, 'MessageDetailPage'));
  await act(async () => storage.pushNext(null, 'QualityDetailPage'));
  await act(async () => storage.goBack(null));
  expect([storage.currentRouteName, storage.loadProject()]).toEqual(['MessageDetailPage', '2002']);
  await act(async () => storage.goBack(null));
  expect([storage.currentRouteName, storage.loadProject()]).toEqual(['QualityDetailPage', '2001']);
});
