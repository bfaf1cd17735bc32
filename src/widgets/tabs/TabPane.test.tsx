/*
 * Puts a list inside two nested tab panes, shows and hides the outer one, and counts the calls of
 * its loader. The count is not reset, so each expectation builds on the steps before it.
 */
import '#/platform/testing/browserStorage';
import { act, render } from '@testing-library/react-native';
import { emit } from '#/platform/events';
import { useRecords } from '../lists/useRecords';
import { TabPane } from './TabPane';

const load = jest.fn(async () => []);

function Tasks() {
  useRecords({ load, query: null, reloadOn: ['MY_TO_DO_LIST'] });
  return null;
}

test('a list does not load while any of the tabs around it is hidden', async () => {
  const tabs = (isShown: boolean) => (
    <TabPane isShown={isShown}>
      <TabPane isShown>
        <Tasks />
      </TabPane>
    </TabPane>
  );
  const { rerender } = await render(tabs(false));
  expect(load).not.toHaveBeenCalled();
  await act(async () => rerender(tabs(true)));
  expect(load).toHaveBeenCalledTimes(1);
  await act(async () => rerender(tabs(false)));
  // The event comes while the pane is hidden: the count stays at 1, and showing the pane makes it
  // 2.
  await act(async () => emit('MY_TO_DO_LIST'));
  expect(load).toHaveBeenCalledTimes(1);
  await act(async () => rerender(tabs(true)));
  expect(load).toHaveBeenCalledTimes(2);
});
