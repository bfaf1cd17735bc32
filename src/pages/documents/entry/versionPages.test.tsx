/*
 * Follows a version from the list to its own page against a local server. The parameters that the
 * list hands to navigation are captured and given to the page as its route, so the test fails if
 * the two stop agreeing on them.
 */
import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside a function, so they load when it is called and not with the
 * imports above.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('../versions/DocVersionView') as typeof import('../versions/DocVersionView')),
  VersionPage: (require('./SimpleDocEntryPage') as typeof import('./SimpleDocEntryPage')).default,
});

const { server, client } = clientAndServer(load);

const navigation: any = { isFocused: () => true, addListener: () => () => undefined, getState: () => undefined };
const show = (content: ReactNode) =>
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <NavigationContext value={navigation}>{content}</NavigationContext>
    </SafeAreaInsetsContext>,
  );

test('a version opens in the project for which it was listed, also if its module has documents of the enterprise', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  // The stub records the call and opens nothing, so the test has to render the second page itself.
  const push = jest.spyOn(client.storage, 'pushNext').mockReturnValue(undefined as never);
  // The module of this entry is set to `enterprise`.
  show(<client.DocVersionView menuId="1720" navigation={navigation} />);
  fireEvent.press(await screen.findByRole('button'));
  // The third argument holds the parameters, after the navigation object and the page name.
  const params: any = push.mock.calls[0]?.[2];
  show(<client.VersionPage navigation={navigation} route={{ params }} />);
  expect(await screen.findByText('施工组织设计.pdf')).toBeTruthy();
});
