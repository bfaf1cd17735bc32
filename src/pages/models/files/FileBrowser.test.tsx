/*
 * Checks that going back closes folders one level at a time, and leaves the page when no open
 * folder is in view. The same steps run once for the back key and once for the header's button. A
 * mock of storage.goBack counts how often the page is left, and a mocked file list supplies two
 * nested folders.
 */
import '#/platform/testing/browserStorage';
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import * as shell from '#/platform/shell';
import { fileLists } from '#/preview/places';
import { ModulePage } from '#/records';
import * as bimFiles from '#/services/bimFiles';
import { HeaderPlace } from '#/widgets/header/headerAction';
import { FileFolderBrowserView } from './fileLists';

/**
 * Holds the back key listeners in the order in which they were registered.
 */
const listeners = new Set<() => boolean>();
const leave = jest.spyOn(storage, 'goBack').mockImplementation();
// The spy is shared by both cases, so its count has to start from zero for each.
beforeEach(() => leave.mockClear());
const press = (name: string, role: 'button' | 'tab' = 'button') => fireEvent.press(screen.getByRole(role, { name }));

// The back key is played by asking the newest listener first and stopping at the first that
// returns true. If none does, the page is left, as storage.goBack(null) records.
test.each<[way: string, goBack: () => void]>([
  ['the back key', () => act(() => [...listeners].reverse().some((listener) => listener()) || storage.goBack(null))],
  ['the button of the header', () => press('返回')],
])('%s closes the open folder, and the page if no folder is visible', async (_way, goBack) => {
  jest.spyOn(shell, 'onBack').mockImplementation((listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  });
  // Each parentId names the entry above: 3 lies in 2, and 2 lies in 1, which is shown at the top
  // level.
  const files = [
    { fileId: '1', parentId: '0', name: '结构', folder: true },
    { fileId: '2', parentId: '1', name: '地下室', folder: true },
    { fileId: '3', parentId: '2', name: '底板.rvt' },
  ];
  jest.spyOn(bimFiles, 'fetchData').mockResolvedValue({ allFiles: files, filterInfo: { groups: [] } } as any);
  const navigation = { isFocused: () => true, setOptions: jest.fn() } as any;
  const tabs = [
    {
      title: '模型',
      icon: '',
      renderContent: () => <FileFolderBrowserView {...fileLists.model} {...{ navigation }} />,
    },
    { title: '清单', icon: '', renderContent: () => null },
  ];
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <NavigationContext value={navigation}>
        <HeaderPlace>
          <ModulePage {...{ navigation, tabs }} />
        </HeaderPlace>
      </NavigationContext>
    </SafeAreaInsetsContext>,
  );
  // The list arrives through a promise, so the first folder has to be awaited before it can be
  // pressed.
  await screen.findByRole('button', { name: '结构' });
  press('结构');
  press('地下室');
  // Two folders are open. One step back leaves only the first open, so the second is listed again
  // as an entry.
  goBack();
  screen.getByRole('button', { name: '地下室' });
  expect(leave).not.toHaveBeenCalled();

  // The first folder is still open, but on a hidden tab, so going back here has to leave the page
  // instead of closing it.
  press('清单', 'tab');
  goBack();
  expect(leave).toHaveBeenCalledTimes(1);
  // The open folder has survived the change of tab. The next step back closes it without raising
  // the count, and the one after that leaves the page.
  press('模型', 'tab');
  goBack();
  screen.getByRole('button', { name: '结构' });
  expect(leave).toHaveBeenCalledTimes(1);
  goBack();
  expect(leave).toHaveBeenCalledTimes(2);
});
