/*
 * Runs the tenant look hook against a local server and checks when a changed theme opens a new
 * home page. A hand-made navigation object controls focus: the page starts in the background,
 * receives the new theme there, and is then brought to the front by calling the listener it
 * registered.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./tenantLook') as typeof import('./tenantLook')),
}));

const Theme = () => <Text>{client.useTenantLook().theme}</Text>;

test('a new theme of the tenant does not close the pages that the user has opened meanwhile', async () => {
  const { storage } = client;
  await client.openSession('lina', await server.login('lina'));
  await client.changeTenantAndProject('102', null, true);
  await server.fail('/pmbasic/enterprise/enterpriseProfile', { status: 200, body: { mobileThemeSetting: 'simple' } });
  const reopen = jest.spyOn(storage, 'gotoHomePageSimple').mockImplementation();
  let comeBack: () => void = jest.fn();
  const navigation = {
    // Unfocused from the start, so the focus effect runs only when the listener is called.
    isFocused: () => false,
    addListener: (name: string, listener: () => void) => {
      // The hook subscribes again when the look changes, so this keeps the newest listener, which
      // knows the new theme.
      if (name === 'focus') comeBack = listener;
      return () => undefined;
    },
  };
  render(
    <NavigationContext.Provider value={navigation as any}>
      <Theme />
    </NavigationContext.Provider>,
  );
  await waitFor(() => screen.getByText('simple'));
  expect(reopen).not.toHaveBeenCalled();
  act(() => comeBack());
  expect(reopen).toHaveBeenCalledTimes(1);
});
