import { render, screen, userEvent } from '@testing-library/react-native';
import { FolderBreadcrumbView } from './FolderBreadcrumbView';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const folder = (fileId: number, name: string) => ({ fileId, name });
const path = [
  { ...folder(1, '资料'), dir: [folder(1, '资料'), folder(2, '合同')] },
  { ...folder(3, '施工图'), dir: [folder(3, '施工图'), folder(4, '竣工图')] },
];
const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
const press = (name: string) => user.press(screen.getByRole('button', { name }));
const listed = (name: string) => screen.queryByRole('button', { name }) !== null;

test('a tap on a folder in the path shows the folders beside it', async () => {
  const onItemClick = jest.fn();
  render(<FolderBreadcrumbView data={path} childView={null} onItemClick={onItemClick} />);
  await press('资料 ->');
  expect(listed('合同')).toBe(true);
  await press('施工图');
  expect([listed('合同'), listed('竣工图')]).toEqual([false, true]);
  await press('竣工图');
  expect(onItemClick).toHaveBeenCalledWith(folder(4, '竣工图'), 1);
  expect(listed('竣工图')).toBe(false);

  await press('资料 ->');
  await press('资料 ->');
  expect(listed('合同')).toBe(false);
});
