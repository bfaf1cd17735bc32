/*
 * Follows one mounted BaseMainPage through offline, online and offline again, with the fake
 * network as the switch. The section's view and its substitute tiles show different texts, which
 * tells them apart.
 */
import '#/transport/testing/localServer';
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { setConnected } from '#/platform/testing/fakeNetwork';
import { BaseMainPage } from '.';

// Jest hoists this call above the imports, so the factory has to load the fake with require
// itself.
jest.mock('#/platform/network', () => require('#/platform/testing/fakeNetwork'));

const Board = () => <Text>看板</Text>;

test('a web module replaces its entries when the server can be reached, and stays when the network is lost', async () => {
  storage.saveProject('2001', '');
  storage.views = { ThirdView: Board };
  // The type ThirdView together with a child makes renderSection wrap the view in OnceReached,
  // with the child's tile as substitute.
  const board = { id: 'board', name: '', type: 'ThirdView', children: ['entry'] };
  storage.setActionRightsAll('2001', {
    availableMenus: [
      { page: { id: 'page', name: '', children: ['board'] }, board, entry: { id: 'entry', name: '清单' } },
    ],
    availableModules: [{}],
    onlineOnlyMenus: [{}],
  });
  await setConnected(false);
  const page = (top: number) => (
    <SafeAreaInsetsContext value={{ top, bottom: 0, left: 0, right: 0 }}>
      <BaseMainPage navigation={{} as never} menuId="page" menuUpdate={0} />
    </SafeAreaInsetsContext>
  );
  const { rerender } = await render(page(0));
  expect(screen.getByText('清单')).toBeTruthy();
  await setConnected(true);
  expect(screen.getByText('看板')).toBeTruthy();
  await setConnected(false);
  // A new inset changes the context value, so the check covers a fresh render after the loss and
  // not just the old output.
  await rerender(page(1));
  expect(screen.getByText('看板')).toBeTruthy();
});
