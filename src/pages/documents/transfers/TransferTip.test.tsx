/*
 * Checks the notice for ended transfers by faking the queue's answer, sending the event that the
 * component listens to and moving the clock by hand.
 */
import { act, render, screen } from '@testing-library/react-native';
import { fileTask, TASK_ITEM_STATUS } from '#/offline/documentTransfers';
import { emit } from '#/platform/events';
import { TransferTip } from './TransferTip';

jest.mock('#/platform/network', () => ({ onChange: jest.fn(), fetchState: jest.fn() }));
const { finished, failed } = TASK_ITEM_STATUS;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Stubs the lookup before the event is sent, because the component reads the item while it handles
 * the event.
 */
const end = (name: string, taskState: number) => {
  jest.spyOn(fileTask(), 'findTaskItem').mockReturnValue({ type: 'upload', name, taskState } as never);
  act(() => emit('transUpdate', name));
};
const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));

// A notice takes 0.5 s to slide in, 2 s to rest and 0.5 s to leave. The second one starts at 2 s,
// so it is still there at 4 s and gone at 6 s.
test('each finished transfer is shown briefly, and a later one restarts the time', () => {
  render(<TransferTip />);
  end('甲.pdf', finished);
  wait(2);
  end('乙.pdf', failed);
  wait(2);
  expect(screen.getByText('上传失败 乙.pdf')).toBeTruthy();
  wait(2);
  expect(screen.queryByText(/乙/)).toBeNull();
});

test('folders that show new files anyway report only failed transfers', () => {
  render(<TransferTip onlyFailures />);
  end('甲.pdf', finished);
  expect(screen.queryByText(/甲/)).toBeNull();
  end('乙.pdf', failed);
  expect(screen.getByText('上传失败 乙.pdf')).toBeTruthy();
});
