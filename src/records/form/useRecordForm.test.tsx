/*
 * Runs the hook with a made-up navigation and a `send` that each test controls, to see what
 * becomes of a form when the user, the page or the server's record changes before a reply arrives.
 * The login and project in `storage` and the `pages` object are shared, so each test logs in as
 * 9001 before it renders. Each one also waits for `isReady` before it touches the form, because
 * kept input is restored until then.
 */
import '#/platform/testing/browserStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { plainText } from '#/forms/plainFields';
import { on } from '#/platform/events';
import { lastInterrupted } from '#/platform/storage/interruptedForm';
import { endTry } from '#/transport/tries';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { CHANGE_UNANSWERED } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { type RecordFormParams, useRecordForm } from './useRecordForm';

/**
 * `getState` returns this same object, so a test that changes `routes` changes what the hook finds
 * when it looks for its page.
 */
const pages = { index: 0, routes: [] as object[] };
const navigation = {
  addListener: () => () => undefined,
  dispatch: () => undefined,
  isFocused: () => true,
  getState: () => pages,
};

// The change falls between sending and the reply. With the page closed the project is still open,
// so `remember` runs but the function from `send` does not. With another project or user neither
// may run.
test.each<[string, () => unknown, string[]]>([
  ['stays', () => undefined, ['remembered', 'went on']],
  ['has closed the page', () => pages.routes.splice(0), ['remembered']],
  ['has opened another project', () => storage.saveProject('2002', '滨江花园二期'), []],
  ['has left the device to a colleague', () => storage.saveLoginToken('another', '9042'), []],
])('a record is accepted while its user %s', async (_, change, expected) => {
  storage.saveLoginToken('own', '9001');
  storage.saveProject('2001', '滨江花园一期');
  // A new array for each case, because one case empties it with `splice`.
  pages.routes = [{ key: 'page' }];
  const done: string[] = [];
  let accept = (): void => undefined;
  const { result } = renderHook(() =>
    useRecordForm({
      navigation: navigation as never,
      page: { key: 'page', name: 'page' },
      makeFields: () => [plainText('place', { title: '部位' })],
      // The reply is held back until `accept` is called. It is a function instead of `true`, so
      // the hook calls it if the page is still there.
      send: () => new Promise((answer) => (accept = () => answer(() => void done.push('went on')))),
      remember: () => void done.push('remembered'),
    }),
  );
  await waitFor(() => expect(result.current.isReady).toBe(true));
  const sending = result.current.form.submit();
  // Lets the submit get as far as `send`, which sets `accept`. Before that `accept` does nothing,
  // and `sending` would never end.
  await act(() => new Promise(setImmediate));
  change();
  await act(async () => {
    accept();
    await sending;
  });
  expect(done).toEqual(expected);
});

test('the next user of the device hears nothing of a conflict in a form of the user before', async () => {
  storage.saveLoginToken('own', '9001');
  // Answers no at once, so that a question asked by mistake is recorded and does not hold up the
  // submit.
  const ask = jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementation((_title, _text, no) => no?.onPress?.());
  const tell = jest.spyOn(Toast, 'info');
  const place = (value: string) => () => [plainText('place', { title: '部位', value })];
  const send = jest.fn();
  const { result } = renderHook(() =>
    useRecordForm({
      navigation: navigation as never,
      page: { key: 'page', name: 'page' },
      makeFields: place('一层'),
      // The colleague logs in while the current record loads. Opened with 一层, changed to 三层 and
      // now 二层 on the server, the field would be a conflict, so the hook has to stop at
      // `place.check()` before it compares them.
      latest: async () => {
        storage.saveLoginToken('another', '9042');
        return place('二层');
      },
      send,
    }),
  );
  await waitFor(() => expect(result.current.isReady).toBe(true));
  const { form } = result.current;
  await act(async () => {
    for (const field of form.fields) form.change(field, '三层');
  });
  await act(() => form.submit());
  expect([ask, tell, send].map(({ mock }) => mock.calls)).toEqual([[], [], []]);
});

test('what the user corrects after a submit without a reply is stored, and not called the change of another user', async () => {
  storage.saveLoginToken('own', '9001');
  const ask = jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementation((_title, _text, no) => no?.onPress?.());
  ask.mockClear();
  let stored: unknown = '一层';
  let arrives = true;
  // The value is read when this is called, not when the fields are made. The form therefore keeps
  // 一层 as its opening value, while `latest` gives what is stored by then.
  const fieldsNow = () => {
    const value = String(stored);
    return () => [plainText('place', { title: '部位', value })];
  };
  const { result } = renderHook(() =>
    useRecordForm({
      navigation: navigation as never,
      page: { key: 'page', name: 'page' },
      makeFields: fieldsNow(),
      latest: async () => fieldsNow(),
      send: async ({ place }) => {
        // The error follows in both cases, so the hook can't tell a submit that was stored from
        // one that was lost.
        if (arrives) stored = place;
        throw new Error('no reply');
      },
    }),
  );
  await waitFor(() => expect(result.current.isReady).toBe(true));
  const { form } = result.current;
  // The space at the end is not stored, so what was tried and what the server has differ by it.
  // The last text equals the opening value, but must still replace the 三层 stored before it.
  for (const text of ['二层 ', '二层 ', '三层', '一层']) {
    await act(async () => form.change(form.find('place') as never, text));
    // Each text is submitted twice: first it is lost, then it is stored without a reply. When 三层
    // is sent, the server has 二层, which is neither the opening value nor the new one, but one that
    // this form has tried.
    for (arrives of [false, true]) await act(() => form.submit());
    expect([stored, ask.mock.calls]).toEqual([text.trim(), []]);
  }
});

test('a form whose submit got no reply warns before it is discarded, and the lists then load again', async () => {
  storage.saveLoginToken('own', '9001');
  const ask = jest.spyOn(ActionModal, 'alert').mockImplementation();
  let leave: (event: object) => void = () => undefined;
  // Keeps the hook's `beforeRemove` listener, so that the test can play the user's attempt to
  // leave.
  const addListener = (event: string, listener: typeof leave) => {
    if (event === 'beforeRemove') leave = listener;
    return () => undefined;
  };
  // `isRecover` keeps the hook from offering an interrupted form, which would use the same
  // `ActionModal.alert` that is examined below.
  const { result, unmount } = renderHook(() =>
    useRecordForm({
      navigation: { ...navigation, addListener } as never,
      page: { key: 'page', name: 'page' },
      params: { isRecover: true },
      makeFields: () => [plainText('place', { title: '部位' })],
      send: async () => true,
    }),
  );
  await waitFor(() => expect(result.current.isReady).toBe(true));
  const { form } = result.current;
  await act(async () => form.change(form.find('place') as never, '三层'));
  endTry(`${form.submitKey}-bill`, false);
  leave({ data: { action: { type: 'GO_BACK' } }, preventDefault: () => undefined });
  expect(ask.mock.lastCall?.[1]).toContain('服务器可能已有该单据');
  const reload = jest.fn();
  // The listener has to be there before `unmount`, since the hook asks for the reload in the
  // cleanup of an effect.
  on(CHANGE_UNANSWERED, reload);
  unmount();
  expect(reload).toHaveBeenCalled();
});

test('an interrupted form gets nothing from the waiting form after which its record was begun', async () => {
  storage.saveLoginToken('own', '9001');
  const open = async (params: RecordFormParams) => {
    const { result, unmount } = renderHook(() =>
      useRecordForm({
        navigation: navigation as never,
        page: { key: 'page', name: 'page' },
        params,
        makeFields: () => ['place', 'note'].map((dataKey) => plainText(dataKey, { title: dataKey })),
        send: async () => true,
      }),
    );
    await waitFor(() => expect(result.current.isReady).toBe(true));
    return { form: result.current.form, unmount };
  };
  const reopened = { submitKey: 'k1', values: { place: '一层', note: '露筋' }, refusal: '整改期限已过' };
  // The user has submitted the waiting form, and continues with the next record.
  const next = await open({ isRecover: false, reopened });
  act(() => next.form.change(next.form.find('note') as never, '渗水'));
  // The change has to be stored before the page closes, or there would be no interrupted form to
  // open.
  await waitFor(async () => expect(await lastInterrupted()).toBeDefined());
  next.unmount();
  const { navigationData } = (await lastInterrupted()) ?? {};
  // The stored parameters still contain `reopened`. Only a `keptForm` other than `k1` tells the
  // hook that the input belongs to the next record; with none it would restore 一层 and the refusal.
  const { form } = await open({ ...navigationData, isRecover: true });
  expect([form.find('place')?.value, form.find('note')?.value, form.refusal]).toEqual([undefined, '渗水', undefined]);
});
