/*
 * Renders the checkpoint page with a stubbed navigation and a mocked `loadCheckpoints`, then
 * drives it by the names of buttons and texts. The first test follows the back button through the
 * levels of the catalogue, and the second follows a search while the load has failed and after a
 * retry. `open` must come after the mock of `loadCheckpoints`, because the page asks for its
 * records when it renders.
 */
import '#/platform/testing/browserStorage';
import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import * as picker from '#/choosers/checkpoints/picker';
import { storage } from '#/core/session';
import { HeaderPlace } from '#/widgets/header/headerAction';
import CheckPointPage from './CheckPointPage';

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

const open = (selectedCheckPoint?: { id: number }) => {
  // Leaving goes through `storage.goBack`, so a spy on that one function tells whether the page
  // was closed.
  const navigation = { isFocused: () => true, setOptions: jest.fn(), goBack: () => storage.goBack(null) } as any;
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <NavigationContext value={navigation}>
        <HeaderPlace>
          <CheckPointPage {...{ navigation }} route={{ params: { selectedCheckPoint } }} />
        </HeaderPlace>
      </NavigationContext>
    </SafeAreaInsetsContext>,
  );
};

test('going back closes the groups that the user has opened, and then the page', async () => {
  const leave = jest.spyOn(storage, 'goBack').mockImplementation();
  // Two items on different levels: 5 lies directly in group 2, and 4 lies one level deeper, in
  // group 3.
  const checkpoints = [
    { id: 1, name: '主体' },
    { id: 2, parentId: 1, name: '钢筋' },
    { id: 3, parentId: 2, name: '绑扎' },
    { id: 4, parentId: 3, name: '间距' },
    { id: 5, parentId: 2, name: '保护层' },
  ];
  jest.spyOn(picker, 'loadCheckpoints').mockResolvedValue(checkpoints as any);
  // Item 5 is already chosen, so the page starts inside 主体 and 钢筋, at depth 2, without a press.
  open({ id: 5 });
  await screen.findByRole('button', { name: '保护层' });
  press('绑扎');
  screen.getByRole('button', { name: '间距' });
  // Depth 3 is below the starting depth of 2, so this press returns to the level with 保护层. The
  // next one finds depth 2 and leaves.
  press('返回');
  screen.getByRole('button', { name: '保护层' });
  expect(leave).not.toHaveBeenCalled();
  press('返回');
  expect(leave).toHaveBeenCalledTimes(1);
});

test('a search in a catalogue that is not loaded shows the failure, not that nothing was found', async () => {
  const load = jest.spyOn(picker, 'loadCheckpoints').mockRejectedValue(new Error('服务器没有响应'));
  open();
  fireEvent.changeText(screen.getByPlaceholderText('名称/编码'), '钢筋');
  // The load has not settled yet at this point, so an empty catalogue must not be taken for an
  // empty result.
  expect(screen.queryByText('未搜索到相关结果')).toBeNull();
  const retry = await screen.findByRole('button', { name: '重新加载' });
  // The retry succeeds with a catalogue that lacks the searched word, so now the message that
  // nothing was found is right.
  load.mockResolvedValue([{ id: 1, name: '模板' }]);
  fireEvent.press(retry);
  await screen.findByText('未搜索到相关结果');
});
