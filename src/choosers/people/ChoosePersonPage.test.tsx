import '#/platform/testing/browserStorage';
import { act, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { combineReducers, legacy_createStore as createStore } from 'redux';
import type { NetworkState } from '#/platform/network';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { ChoosePersonPage } from './ChoosePersonPage';
import { people } from './index';

jest.mock('#/platform/network', () => {
  const listeners = new Set();
  const onChange = (listener: unknown) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  return { listeners, onChange };
});
const { listeners } = jest.requireMock<{ listeners: Set<(state: NetworkState) => void> }>('#/platform/network');
jest.mock('#/services/organisation', () => ({ getAllDeptsList: async () => [{ id: 1, name: '集团' }] }));
jest.mock('#/services/projects', () => ({ getCoperationCorpsList: async () => [] }));

const setConnected = (isConnected: boolean) =>
  act(async () => {
    for (const tell of listeners) tell({ isConnected, isInternetReachable: isConnected, type: 'unknown' });
  });

test('organisations are offered as soon as the network is back, and stay if it is lost again', async () => {
  await setConnected(false);
  const page = { navigation: {} as never, route: { key: '', params: {} } };
  await renderOverlays(
    undefined,
    <Provider store={createStore(combineReducers(people.reducers))}>
      <ChoosePersonPage {...page} />
    </Provider>,
  );
  expect(await screen.findByText('项目协作单位人员')).toBeTruthy();
  expect(screen.queryByText('集团')).toBeNull();
  await setConnected(true);
  expect(await screen.findByText('集团')).toBeTruthy();
  await setConnected(false);
  expect(screen.getByText('集团')).toBeTruthy();
});
