import '#/platform/testing/browserStorage';
import { render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { applyMiddleware, combineReducers, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { setConnected } from '#/platform/testing/fakeNetwork';
import * as services from '#/services/projects';
import ProjectsPage from './ProjectsPage';
import { projects } from './reducer';

jest.mock('#/platform/network', () => require('#/platform/testing/fakeNetwork'));
jest.mock('./ProjectTaskBadge', () => ({ ProjectTaskBadge: () => null }));

test('projects that the device has not stored appear when the network is back, and the others stay until then', async () => {
  jest.spyOn(storage, 'hasChoose').mockReturnValue(true);
  const answer = (...names: string[]) =>
    jest.spyOn(services, 'getProjectsAvailable').mockResolvedValue({
      data: { content: names.map((name) => ({ id: name, name })), last: true },
    });
  answer('滨江花园一期');
  const navigation = { getState: () => ({ routes: [] }), goBack: () => undefined };
  const page = { navigation, route: { key: '', params: { tenantId: '101' } } } as never;
  render(
    <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
      <Provider store={createStore(combineReducers({ projects }), applyMiddleware<AppDispatch>(thunk))}>
        <ProjectsPage {...(page as Parameters<typeof ProjectsPage>[0])} />
      </Provider>
    </SafeAreaInsetsContext>,
  );
  await setConnected(false);
  expect(await screen.findByText('滨江花园一期')).toBeTruthy();
  jest.spyOn(services, 'getProjectsAvailable').mockRejectedValue(new Error('lost again'));
  await setConnected(true);
  expect(await screen.findByText('重新加载')).toBeTruthy();
  expect(screen.getByText('滨江花园一期')).toBeTruthy();
  await setConnected(false);
  answer('滨江花园一期', '滨江花园二期');
  await setConnected(true);
  expect(await screen.findByText('滨江花园二期')).toBeTruthy();
});
