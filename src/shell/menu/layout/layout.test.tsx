/*
 * Stores a small menu whose only usable content needs the network, then renders two of the layout
 * pages on it and looks for the offline message.
 */
import '#/transport/testing/localServer';
import { render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { SimpleLayoutPage, TopTabLayoutPage } from '.';

test('a folder whose entries all need the network says so offline, instead of opening as an empty page', () => {
  storage.saveProject('2001', '');
  const drawings = { id: 'drawings', name: '图纸', type: 'DocVersionView', moduleCode: 'M' };
  // The folder's single child is also listed in onlineOnlyMenus, so layoutTabs filters it out and
  // both pages get an empty list.
  storage.setActionRightsAll('2001', {
    availableMenus: [{ folder: { id: 'folder', name: '图纸总览', children: ['drawings'] }, drawings }],
    availableModules: [{}],
    onlineOnlyMenus: [{ drawings: '图纸' }],
  });
  storage.setOfflineState(false);
  const navigation = { getState: () => undefined, dispatch: jest.fn() };
  // screen refers to the latest render, so the second pass checks the tab page and not the simple
  // one.
  for (const Layout of [SimpleLayoutPage, TopTabLayoutPage]) {
    render(
      <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
        <Layout navigation={navigation} menuId="folder" />
      </SafeAreaInsetsContext>,
    );
    expect(screen.getByText('当前处于离线模式，功能暂时无法使用')).toBeTruthy();
  }
});
