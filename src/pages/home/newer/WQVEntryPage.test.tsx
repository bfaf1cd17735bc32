/*
 * Checks against a local test server that an interrupted form is not offered before the user
 * enters its project. The test saves a form under the key of one project, opens the home page
 * without having chosen that project, and then chooses it through a small component that stands in
 * for a tab.
 */
import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/storage/interruptedForm') as typeof import('#/platform/storage/interruptedForm')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('./data/HomeData') as typeof import('./data/HomeData')),
  ...(require('./WQVEntryPage') as typeof import('./WQVEntryPage')),
}));

const school = { id: '2101', type: 'PROJECT', name: '湖畔学校' };

/** The first tab. */
const Choice = () => {
  // This takes the organisation of the apps, not that of the dashboard, because only the former
  // makes the page look for a form.
  const { setCurrentOrg } = client.useHomeData().apps;
  return <Text onPress={() => setCurrentOrg(school)}>{school.name}</Text>;
};

test('a form that was interrupted in another project is offered once the user chooses that project', async () => {
  const { storage, formKey, ActionModal, WQVEntryPage } = client;
  // The key is worked out at each call from the project that is current then. It becomes 'form of
  // 2101', the key used for saving below, only after the choice.
  formKey.current = () => `form of ${storage.loadProject()}`;
  await client.openSession('lina', await server.login('lina'));
  await client.changeTenantAndProject('102', null, true);
  const form = { pageData: { name: 'FormPage' }, navigationData: {}, formData: {}, submitKey: 'form-1' };
  await client.saveData(form, `form of ${school.id}`);
  const ask = jest.spyOn(ActionModal, 'alert').mockImplementation();
  storage.screens = { PortalHomeScreen: Choice };
  const navigation = { isFocused: () => true, addListener: () => () => undefined } as never;
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <NavigationContext value={navigation}>
        <WQVEntryPage navigation={navigation} />
      </NavigationContext>
    </SafeAreaInsetsContext>,
  );
  const choice = await screen.findByText(school.name);
  // Check this only after the tab has appeared. Earlier, the menu would still be loading, and the
  // absence of a question would prove little.
  expect(ask).not.toHaveBeenCalled();
  fireEvent.press(choice);
  await waitFor(() => expect(ask).toHaveBeenCalledTimes(1));
  expect(ask.mock.lastCall?.[0]).toBe('恢复提示');
});
