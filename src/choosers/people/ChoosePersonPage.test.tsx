/*
 * Checks how the picker reacts to the network and to the open project together. The single test
 * keeps one picker on screen and switches the two conditions in turn, looking for the
 * organisation's name after each step that matters. The network, the organisations and the
 * projects are faked.
 */
import '#/platform/testing/browserStorage';
import { render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { combineReducers, legacy_createStore as createStore } from 'redux';
import { InOwnProject } from '#/platform/inOwnProject';
import { setConnected } from '#/platform/testing/fakeNetwork';
import { ChoosePersonPage } from './ChoosePersonPage';
import { people } from './index';

jest.mock('#/platform/network', () => require('#/platform/testing/fakeNetwork'));
// This name comes only from the fake, so seeing it on screen proves that the organisations were
// loaded.
jest.mock('#/services/organisation', () => ({ getAllDeptsList: async () => [{ id: 1, name: '集团' }] }));
jest.mock('#/services/projects', () => ({ getCoperationCorpsList: async () => [] }));

const store = createStore(combineReducers(people.reducers));
/**
 * Shared by all renders, because the picker rebuilds its sources whenever it gets a new `params`
 * object.
 */
const page = { navigation: {} as never, route: { key: '', params: {} } };
const picker = (isInOwnProject: boolean) => (
  <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
    <InOwnProject value={isInOwnProject}>
      <Provider store={store}>
        <ChoosePersonPage {...page} />
      </Provider>
    </InOwnProject>
  </SafeAreaInsetsContext>
);

// The last step also checks that losing the network again does not remove organisations that are
// already shown.
test('organisations are offered once the network is back, but are not loaded while another project is open', async () => {
  await setConnected(false);
  render(picker(true));
  expect(await screen.findByText('项目协作单位人员')).toBeTruthy();
  screen.rerender(picker(false));
  await setConnected(true);
  expect(screen.queryByText('集团')).toBeNull();
  screen.rerender(picker(true));
  expect(await screen.findByText('集团')).toBeTruthy();
  await setConnected(false);
  expect(screen.getByText('集团')).toBeTruthy();
});
