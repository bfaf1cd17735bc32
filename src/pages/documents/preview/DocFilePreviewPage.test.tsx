/*
 * Renders the preview page for an integrated model, chooses the task action from its menu and
 * checks that the launcher gets no file. Spies replace the menu and the launcher, so the choice is
 * made as soon as the button is pressed.
 */
import '#/transport/testing/localServer';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { TaskCreateLauncher } from '#/records/tasks/TaskCreateLauncher';
import { RowMenu } from '#/widgets/RowMenu';
import DocFilePreviewPage from './DocFilePreviewPage';

// Jest moves this above the imports, so the page gets a viewer that renders nothing.
jest.mock('#/preview/PreviewComponent', () => ({ PreviewComponent: () => null }));

test('a task about an integrated model can be sent, because it has no file to attach', () => {
  // `integrateId` makes the page treat this as a model, and there is no `fileId`.
  const fileOptions = { integrateId: '6501', sourceId: '11', containerId: '501', name: '集成模型' };
  const params = { moduleCode: 'Demo_Model_For_Mobile', fileOptions };
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <DocFilePreviewPage {...({ navigation: {}, route: { params } } as Parameters<typeof DocFilePreviewPage>[0])} />
    </SafeAreaInsetsContext>,
  );
  jest.spyOn(RowMenu, 'popover').mockImplementation((_anchor, _rows, onSelect) => onSelect('task'));
  const show = jest.spyOn(TaskCreateLauncher, 'show').mockResolvedValue();
  fireEvent.press(screen.getByRole('button', { name: '更多' }));
  expect(show).toHaveBeenCalledTimes(1);
  expect(show.mock.calls[0]?.[0].taskParams.file).toBeUndefined();
});
