/*
 * Tests the shared home data against a local server: what becomes of the current project when the
 * list lacks it, renames it or can't be loaded, and whether a late menu reaches the next user. The
 * project tests share a helper that prepares the session and returns two steps. The first opens
 * the page without focus, so the list is not followed yet; the second fires the focus listener
 * that was caught meanwhile, so it must come after the first.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/rights/modules') as typeof import('#/rights/modules')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/services/tenant/newHome') as typeof import('#/services/tenant/newHome')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('./HomeData') as typeof import('./HomeData')),
}));

/**
 * The name appears only when both the menu and the organisations are there, so waiting for it also
 * waits for them.
 */
const Place = () => {
  const { apps, organisationList, menuTree } = client.useHomeData();
  return <Text>{menuTree && organisationList.organisations && `${apps.orgData?.name}`}</Text>;
};

const lostProject = { id: '9999', type: 'PROJECT', name: '旧厂房改造' };

/** Opens the home page below another one. By default, the server does not list the current project. */
const standInProject = async (project = lostProject) => {
  const { storage, HomeDataProvider } = client;
  await client.openSession('lina', await server.login('lina'));
  await client.changeTenantAndProject('102', null, true);
  // This must follow the change of tenant and precede rendering, since the provider reads the
  // current organisation once, as its initial state.
  client.makeOrganisationCurrent(project);
  const told = jest.spyOn(client.ActionModal, 'alertTip').mockImplementation();
  let comeBack: () => void = jest.fn();
  // Without focus, useFocusEffect doesn't run its callback on mounting. It subscribes again when
  // the callback changes, so the last listener is kept: an earlier one would still see old data.
  const navigation = {
    isFocused: () => false,
    addListener: (name: string, listener: () => void) => {
      if (name === 'focus') comeBack = listener;
      return () => undefined;
    },
  };
  return {
    storage,
    told,
    open: async () => {
      render(
        <NavigationContext.Provider value={navigation as any}>
          <HomeDataProvider>
            <Place />
          </HomeDataProvider>
        </NavigationContext.Provider>,
      );
      await waitFor(() => screen.getByText(project.name));
      // Wait long enough to be sure that nothing happens.
      await act(() => new Promise((done) => setTimeout(done, 500)));
    },
    comeBack: () => act(async () => comeBack()),
  };
};

test('if the project is gone, the user is moved to another one and told so on returning to the home page', async () => {
  const { storage, told, open, comeBack } = await standInProject();
  await open();
  // The list already lacks project 9999 here, but nothing may change while another page is on top.
  expect([storage.loadProject(), told.mock.calls]).toEqual(['9999', []]);

  await comeBack();
  await waitFor(() => screen.getByText('新城建设'));
  expect(told).toHaveBeenCalledWith('没有找到对应的项目', expect.stringContaining('旧厂房改造'), undefined);
});

test('nobody is told that his project is gone because the list of projects cannot be loaded', async () => {
  const { storage, told, open, comeBack } = await standInProject();
  // Spying on a method that is already spied on returns the same mock, which may still hold the
  // calls of the test before.
  told.mockClear();
  // The failure is set after the session is ready and before the page opens, because the provider
  // requests the list when it is mounted.
  await server.fail('/admin/depts/queryByDataScopeWithRoot');
  await open();
  await comeBack();
  expect([storage.loadProject(), told.mock.calls]).toEqual(['9999', []]);
});

// The id 2101 is in the server's list under another name, so the project is kept and only its name
// is replaced, in the view as well as in the session.
test('a project that was renamed since the user chose it gets its new name', async () => {
  const { storage, open, comeBack } = await standInProject({ ...lostProject, id: '2101' });
  await open();
  await comeBack();
  await waitFor(() => screen.getByText('湖畔学校'));
  expect([storage.loadProject(), storage.loadCurrentProjectName()]).toEqual(['2101', '湖畔学校']);
});

test('the apps of one user are not those of the next one, even if they arrive late', async () => {
  const { storage, HomeDataProvider, findModule } = client;
  await client.openSession('lina', await server.login('lina'));
  await client.changeTenantAndProject('102', null, true);
  // This takes a real module code from a first load. The last line also expects it to be a string,
  // since looking up an undefined code would find nothing in any case.
  const [code] = Object.keys((await client.loadHomeMenu(() => undefined)).modules);
  const token = storage.getLoginToken();
  storage.saveLoginToken(token, 'his');
  // The answer takes 500 ms, so it arrives after the page is unmounted and the user has changed.
  // The wait of 1500 ms at the end leaves ample time for it.
  await server.delay('/app/portals/menus/byPortalType', 500);
  const navigation = { isFocused: () => false, addListener: () => () => undefined };
  render(
    <NavigationContext.Provider value={navigation as any}>
      <HomeDataProvider>{null}</HomeDataProvider>
    </NavigationContext.Provider>,
  ).unmount();
  storage.saveLoginToken(token, 'hers');
  await new Promise((done) => setTimeout(done, 1500));
  expect([code, findModule(code)]).toEqual([expect.any(String), undefined]);
});
