import { act, renderHook } from '@testing-library/react-native';
import { closeAllOverlays, openOverlay } from '#/widgets/overlay/stack';
import { openingTopic } from './channel';
import { makeForm } from './useForm';
import { useNextRow } from './useNextRow';

jest.useFakeTimers();

const row = (dataKey: string, value?: unknown) => ({ dataKey, value, opensAutomatically: true });

/** A form with photos above its rows, and the rows that have opened automatically. */
const open = async () => {
  const form = makeForm(() => [
    { dataKey: 'photos', value: [] },
    row('section'),
    row('building', { id: 11 }),
    row('item'),
    { dataKey: 'text', props: { title: '描述', required: true }, convert: (text) => ({ text }) },
    row('person'),
  ]);
  const opened: string[] = [];
  for (const key of ['section', 'building', 'item', 'person']) form.listen(openingTopic(key), () => opened.push(key));
  const page = { isOnTop: true, comeBack: (): void => undefined };
  const navigation = {
    addListener: (_event: string, listener: () => void) => {
      page.comeBack = listener;
      return () => undefined;
    },
    isFocused: () => page.isOnTop,
  };
  await renderHook(() => useNextRow(form, navigation));
  const choose = async (key: string, value: unknown, isAutomatic = false) => {
    form.change(form.find(key) as never, value, true, isAutomatic);
    await act(() => jest.runAllTimers());
    // Emptying the array here makes each call report only the rows that its own change has opened.
    return opened.splice(0);
  };
  return { choose, page, opened };
};

test("only a user's first choice in a row opens the next missing row", async () => {
  const { choose } = await open();
  // An automatic change doesn't use up the first choice, so the user's choice after it still opens
  // a row. That row is item, since building already has a value.
  expect(await choose('section', { id: 1 }, true)).toEqual([]);
  expect(await choose('section', { id: 2 })).toEqual(['item']);
  expect(await choose('section', { id: 1 })).toEqual([]);
  // The row "item" has opened before, so it doesn't open again.
  expect(await choose('building', { id: 12 })).toEqual([]);
  // The text has to be filled in next, and texts don't open automatically.
  expect(await choose('item', { id: 101 })).toEqual([]);
});

test('no row opens over the camera or another open choice', async () => {
  const { choose, page, opened } = await open();
  page.isOnTop = false;
  expect(await choose('photos', [{ name: '1.jpg' }])).toEqual([]);
  expect(await choose('photos', [{ name: '1.jpg' }, { name: '2.jpg' }])).toEqual([]);
  page.isOnTop = true;
  // The choice of photos is still pending, because the hook keeps it while the page isn't on top.
  // The focus event then opens the first empty row.
  page.comeBack();
  await act(() => jest.runAllTimers());
  expect(opened.splice(0)).toEqual(['section']);

  openOverlay(null as never);
  // Without the overlay, this choice would open item, as in the test above.
  expect(await choose('section', { id: 1 })).toEqual([]);
  closeAllOverlays();
});
