import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import type { NetworkState } from '#/platform/network';
import type { ItemStandard } from '#/services/measurement';
import { currentOverlays } from '#/widgets/overlay/stack';
import { Toast } from '#/widgets/overlay/Toast';
import { acceptNextTap } from '#/widgets/touches';
import MeasurementRecordAddPage from './MeasurementRecordAddPage';

const listeners: ((state: Partial<NetworkState>) => void)[] = [];
jest.mock('#/platform/network', () => ({
  ...jest.requireActual('#/platform/network'),
  // Keeps the listeners so that a test can announce a change of the network itself. Unsubscribing
  // does nothing, so listeners of earlier tests stay in the list.
  onChange: (listener: (typeof listeners)[number]) => {
    listeners.push(listener);
    return () => undefined;
  },
}));

const mockUploads = jest.fn(async () => undefined);
jest.mock('#/forms/engine/unsentFiles', () => ({
  ...jest.requireActual('#/forms/engine/unsentFiles'),
  // The arrow function looks up `mockUploads` only when called. `jest.mock` is hoisted, so the
  // factory can run before that constant is set.
  waitForUploads: () => mockUploads(),
}));

const answers: ((item: ItemStandard) => void)[] = [];
jest.mock('./standards', () => ({
  loadStandard: () => new Promise((answer) => answers.push(answer)),
}));

const item = { itemId: 707, itemName: '垂直度' };
const mockSaveChange = jest.fn(async () => ({}));
jest.mock('../bill/useMeasurement', () => ({
  saveChange: () => mockSaveChange(),
  useMeasurement: () => ({ bill: { inspectionInfo: { id: 5, items: [item] } } }),
}));

/**
 * Two check points give each area two fields, labelled 测区1 1 and 测区1 2 for the first. The value 4
 * used below lies within -3 to 5.
 */
const standard: ItemStandard = {
  id: 707,
  name: '垂直度',
  judgeType: { code: 'Tellan_Measurement_Judge_Type_Allowable_Deviation' },
  standard: { min: { value: -3, containBoundary: true }, max: { value: 5, containBoundary: true }, unit: 'mm' },
  checkPointCount: 2,
};

const open = () => {
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, isFocused: () => true };
  return render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <MeasurementRecordAddPage
        navigation={navigation as never}
        route={{ key: 'readings', params: { id: 5, itemId: 707 } }}
      />
    </SafeAreaInsetsContext>,
  );
};
const answer = () =>
  act(async () => {
    // `splice(0)` empties the list, so each load is answered once. The copy makes every answer a
    // new object, as a real reload would.
    for (const take of answers.splice(0)) take({ ...standard });
  });

test('an item is only saved if it was changed, because another device may have saved newer readings', async () => {
  const close = jest.spyOn(storage, 'goBack').mockReturnValue(undefined as never);
  await open();
  await answer();
  await fireEvent.press(screen.getByText('保存'));
  expect(close).toHaveBeenCalled();
  expect(mockSaveChange).not.toHaveBeenCalled();
  close.mockRestore();
});

test('readings entered while the network returns are kept, and a device continues after them', async () => {
  await open();
  const hear = (isInternetReachable: boolean) =>
    act(async () => {
      for (const tell of listeners) tell({ isInternetReachable });
    });
  const readingOf = (name: string) => screen.getByLabelText(name).props.value;
  await answer();

  await hear(false);
  await hear(true);
  await fireEvent(screen.getByLabelText('测区1 1'), 'focus');
  await fireEvent.changeText(screen.getByLabelText('测区1 1'), '4');
  // Answers what has been loading since the network returned. The typed 4 must survive, because
  // the editor keeps its first `ItemInput`.
  await answer();
  expect(readingOf('测区1 1')).toBe('4');
  await fireEvent(screen.getByLabelText('测区1 2'), 'focus');
  // The device sends 0.003, which must appear as 3 for this item in mm, in the focused second
  // field.
  await act(async () => emit('BleDataUpdate', { value: 0.003 }));
  expect(readingOf('测区1 2')).toBe('3');
});

test('readings that wait for their photos are not saved in the project that the user has opened since', async () => {
  await open();
  await answer();
  for (const name of ['测区1 1', '测区1 2']) await fireEvent.changeText(screen.getByLabelText(name), '4');
  let uploaded = (): void => undefined;
  mockUploads.mockReturnValue(new Promise((done) => (uploaded = () => done(undefined))));
  await fireEvent.press(screen.getByText('保存'));
  // The project changes while `send` waits for the uploads. `send` took the place before that wait
  // and checks it just before saving.
  storage.saveProject('2002', '滨江花园二期');
  await act(async () => {
    uploaded();
    // Gives the rest of `send` time to run. Otherwise the check below would pass before a save
    // could have happened.
    await new Promise((done) => setTimeout(done, 50));
  });
  expect(mockSaveChange).not.toHaveBeenCalled();
});

test('the page stays blocked until an item is saved, because readings entered meanwhile would be lost', async () => {
  await open();
  await answer();
  await fireEvent.changeText(screen.getByLabelText('测区1 1'), '4');
  jest.useFakeTimers();
  acceptNextTap();
  // This save never settles, so the page stays in the middle of saving.
  mockSaveChange.mockReturnValueOnce(new Promise(() => undefined));
  await fireEvent.press(screen.getByText('保存'));
  // Even after two minutes, the loading overlay must not have closed by itself.
  await act(() => jest.advanceTimersByTimeAsync(120_000));
  expect(mockSaveChange).toHaveBeenCalled();
  expect(currentOverlays()).toHaveLength(1);
  // The pending save will never hide the overlay, so the test does it.
  Toast.hide();
  jest.useRealTimers();
});
