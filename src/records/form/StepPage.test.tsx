/*
 * Renders StepView with made-up load and send functions and checks what becomes of an entered form
 * when its record, the network or the project changes. A typical test fills in the one text field,
 * presses the submit button and then looks for either an editable field or the read-only text of
 * an obsolete form. Stored forms and the offline flag are shared by the tests, hence the clearData
 * and setOfflineModal(false) calls at the end of some. Tests that need dialogs render through
 * renderOverlays instead of show.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { makeForm } from '#/forms/engine/useForm';
import { plainText } from '#/forms/plainFields';
import { emit, on, ownTopic } from '#/platform/events';
import { clearData, lastInterrupted, loadData, saveData } from '#/platform/storage/interruptedForm';
import { setOfflineModal } from '#/transport/network/connection';
import { RequestError } from '#/transport/request';
import { endTry } from '#/transport/tries';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { roundAfter } from './roundAfter';
import { type StepSettings, StepView } from './StepPage';
import type { RecordFormParams } from './useRecordForm';

const fields = () => [plainText('reason', { title: '整改情况' })];

/**
 * Pages that list this topic in reloadOn load their record again when it is emitted. Tests use it
 * to play the part of a change made elsewhere.
 */
const changed = ownTopic('changedRecords');

type Send = StepSettings<{ state: string }>['send'];

const page = (params: RecordFormParams = {}) => ({
  navigation: {
    addListener: () => () => undefined,
    dispatch: () => undefined,
    isFocused: () => true,
    getState: () => ({ routes: [{ key: 'step' }] }),
  } as never,
  route: { key: 'step', name: 'StepPage', params },
});

/**
 * Loads a record whose state never changes. Tests in which the state changes while the page is
 * open write their own load.
 */
const being = (state: string) => async () => ({ state });

/**
 * In these tests only 待整改 still needs the step: obsoleteState then returns undefined and the form
 * stays. Any other state is returned as it is and ends up in the notice.
 */
const show = (
  load: () => Promise<{ state: string }>,
  params: RecordFormParams = {},
  send: Send = async () => true,
  isShared = false,
) =>
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <StepView
        {...page(params)}
        load={load}
        obsoleteState={({ state }) => (state === '待整改' ? undefined : state)}
        fields={fields}
        send={send}
        isShared={isShared}
        reloadOn={[changed]}
        buttons={() => [{ text: '提交' }]}
      />
    </SafeAreaInsetsContext>,
  );

/**
 * Fills in a form without a page, to get the values that the storage or the queue would hold for a
 * user who had typed this text.
 */
const filledIn = () => {
  const form = makeForm(fields);
  form.change(form.fields[0] as never, '已修补');
  return form.toRecord();
};

const passed = '该单据已更新为“待复查”，无需再提交';

/**
 * The message is given twice, as the text of the error and inside the JSON body, where a server's
 * reply would carry it.
 */
const refusal = (status: number, message: string) =>
  new RequestError(message, { response: { status } as never, body: JSON.stringify({ message }) });

/**
 * No load returns a record in this state. The page has to derive it from the 404 with which load
 * fails.
 */
const deleted = '该单据已更新为“已删除”，无需再提交';

test.each([
  ['if another user has taken the step first, the page shows the new state', 409, passed, false],
  ['if the server refuses such a step with status 500, the page shows the new state, too,', 500, passed, false],
  ['if the record was deleted meanwhile, the page says so', 404, deleted, false],
  ['if a shared record was deleted meanwhile, the page says so', 404, deleted, true],
])('%s and still shows the entered text', async (_what, status, told, isShared) => {
  // Both load and the test use this variable, so a later change to it acts like another user's
  // change on the server.
  let state = '待整改';
  const load = async () => {
    if (state === '已删除') throw refusal(404, '记录不存在或已删除');
    return { state };
  };
  const send = () => Promise.reject(refusal(status, '无法提交'));
  await show(load, {}, send, isShared);
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  // Changed only after the text was entered, because the page must first open with an editable
  // form. For 404 the next load throws; for 409 and 500 it returns 待复查.
  state = status === 404 ? '已删除' : '待复查';
  await fireEvent.press(screen.getByText('提交'));
  // The test emits no topic here, so the new state can only appear if the refusal itself makes the
  // page load the record again.
  expect(await screen.findByText(told)).toBeTruthy();
  expect(screen.getByText('已修补')).toBeTruthy();
  expect(screen.queryByText('提交')).toBeNull();
});

test('a step that is still being sent is not called outdated because its record has loaded again', async () => {
  let state = '待整改';
  // Replaced as soon as send is called. Until the test calls it, the request stays open.
  let finish = () => undefined as unknown;
  const load = jest.fn(async () => ({ state }));
  const send: Send = () =>
    new Promise((done) => {
      finish = () => done(true);
    });
  await show(load, {}, send);
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  await fireEvent.press(screen.getByText('提交'));
  state = '待复查';
  await act(async () => emit(changed));
  // Wait for the second load first. Otherwise the next check could pass merely because the new
  // state had not arrived yet.
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  expect(screen.queryByText(passed)).toBeNull();
  await act(async () => finish());
});

test('if another user has taken the step first, the pages below load the record again on return', async () => {
  const reload = jest.fn();
  // Stands for a page further down the stack. It listens before the step is shown, so the count
  // covers the whole time from opening to unmounting.
  const stop = on(changed, reload);
  const page = await show(being('待复查'));
  await screen.findByText(passed);
  await page.unmount();
  stop();
  expect(reload).toHaveBeenCalledTimes(1);
});

test('an interrupted form whose record needs no step any more is shown once and then removed', async () => {
  const formData = filledIn();
  await saveData({ pageData: { name: 'StepPage' }, navigationData: {}, formData, submitKey: 'k1' });
  const page = await show(being('待复查'), { isRecover: true, keptForm: 'k1' });
  expect(await screen.findByText(passed)).toBeTruthy();
  expect(await screen.findByText('已修补')).toBeTruthy();
  // The form is still stored while the page shows it and goes only on unmounting, so the user
  // doesn't lose the text before having seen it.
  expect(await loadData('k1')).not.toBeNull();
  await page.unmount();
  expect(await loadData('k1')).toBeNull();
});

// The stored form was begun when step 5 was the newest. Loading 5 again means the same round,
// while 7 means that the record has been through another one.
test.each([
  ['is continued in its own round', 5, true],
  ['is continued if the device does not know the newest step', 'unseen:', true],
  ['is not sent again after its record was sent back once more', 7, false],
])('an interrupted form %s', async (_what, id, isContinued) => {
  // The record as it was when the form was begun. Its round is compared with that of the record
  // loaded now.
  const about = { steps: [{ id: 5 }] };
  const navigationData = {};
  await saveData({ pageData: { name: 'StepPage' }, navigationData, formData: filledIn(), about, submitKey: 'k1' });
  renderOverlays(
    undefined,
    <StepView
      {...page({ isRecover: true, keptForm: 'k1' })}
      load={async () => ({ steps: [{ id }] })}
      roundOf={({ steps }) => roundAfter(steps)}
      fields={fields}
      send={async () => true}
      buttons={() => [{ text: '提交' }]}
    />,
  );
  // The display value belongs to an editable input, whereas findByText finds the read-only copy on
  // the page that replaces the form.
  if (isContinued) expect(await screen.findByDisplayValue('已修补')).toBeTruthy();
  else expect(await screen.findByText('已修补')).toBeTruthy();
  expect(!!screen.queryByText('提交')).toBe(isContinued);
  await clearData('k1');
});

/** The reply to this request was lost. */
const unanswered = (key: string) => {
  endTry(key, false);
  return false;
};

// Each row is a way for a submit to end without a confirmed success. The second reports its lost
// reply under a longer key than the form's own, and must still be matched to that form.
test.each<[string, (submitKey: string) => boolean]>([
  ['a form whose reply was lost', unanswered],
  [
    'a decision, which adds something to the key of its form, whose reply was lost',
    (key) => unanswered(`${key}-agree`),
  ],
  [
    'a refused decision',
    () => {
      throw refusal(409, '该任务已处理');
    },
  ],
  ['a refused step whose page has told the user why', () => false],
])('%s is not sent again after its record went through another round', async (_what, send) => {
  let id = 5;
  renderOverlays(
    undefined,
    <StepView
      {...page()}
      load={async () => ({ steps: [{ id }] })}
      roundOf={({ steps }) => roundAfter(steps)}
      fields={fields}
      send={async (_values, _detail, submitKey) => send(submitKey)}
      reloadOn={[changed]}
      buttons={() => [{ text: '提交' }]}
    />,
  );
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  await fireEvent.press(screen.getByText('提交'));
  // The newest step changes from 5 to 7 only after the press, so the form belongs to the old round
  // when the topic makes the page load again.
  id = 7;
  await act(async () => emit(changed));
  expect(await screen.findByText('已修补')).toBeTruthy();
  expect(screen.queryByText('提交')).toBeNull();
});

test.each([
  ['an interrupted form', true],
  ['a form whose record has loaded again meanwhile', false],
])('%s does not silently replace what another user has written', async (_what, isInterrupted) => {
  let reason = '未修补';
  const load = jest.fn(async () => ({ reason }));
  const send = jest.fn();
  // Answers the question at once through its third argument, the refusing button, so nothing may
  // be sent afterwards.
  const ask = jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementation((_title, _text, no) => no?.onPress?.());
  // The second row can get the same spy again. Without clearing, the question asked in the first
  // row would satisfy its check.
  ask.mockClear();
  const open = (params?: RecordFormParams) =>
    renderOverlays(
      undefined,
      <StepView
        {...page(params)}
        load={load}
        fields={(_form, record) => [plainText('reason', { title: '整改情况', value: record.reason })]}
        isShared
        send={send}
        reloadOn={[changed]}
        buttons={() => [{ text: '提交' }]}
      />,
    );
  let opened = await open();
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  // The form is stored some time after typing, and its key is known only from there.
  await waitFor(async () => expect(await lastInterrupted()).toBeDefined());
  const keptForm = (await lastInterrupted())?.submitKey;
  // The other user's text. Load reads the variable anew with each call, so the form was begun with
  // 未修补 and now meets 明日修补.
  reason = '明日修补';
  if (isInterrupted) {
    await opened.unmount();
    opened = await open({ isRecover: true, keptForm });
    await screen.findByDisplayValue('已修补');
  } else {
    await act(async () => emit(changed));
    await waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  }
  await fireEvent.press(screen.getByText('提交'));
  // The second argument is the text of the question. It has to name the field and the other user's
  // value, not the one entered here.
  await waitFor(() => expect(ask.mock.lastCall?.[1]).toBe('整改情况：明日修补'));
  expect(send).not.toHaveBeenCalled();
  await opened.unmount();
  await clearData(keptForm);
});

test('an interrupted form can be continued without a network', async () => {
  const opened = await show(being('待整改'));
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  await waitFor(async () => expect(await lastInterrupted()).toBeDefined());
  const keptForm = (await lastInterrupted())?.submitKey;
  await opened.unmount();
  // This error has no response, unlike those made by refusal: the server was not reached, so
  // nothing is known about the record's state.
  const restored = await show(() => Promise.reject(new RequestError('暂无网络')), { isRecover: true, keptForm });
  expect(await screen.findByDisplayValue('已修补')).toBeTruthy();
  await restored.unmount();
  await clearData(keptForm);
});

test.each([
  ['can be opened again offline, although the copy on the device counts it as sent', true, '整改情况'],
  ['is replaced by the new state of its record', false, passed],
])('a form that waits in the queue %s', async (_name, isOffline, expected) => {
  setOfflineModal(isOffline);
  // A queued form brings its own values and the record as it was when filled in. There is no
  // keptForm, so the obsolete page has to take the text from here.
  const reopened = { submitKey: 'k2', values: filledIn(), about: { state: '待整改' } };
  await show(being('待复查'), { isRecover: true, reopened });
  expect(isOffline ? await screen.findByLabelText(expected) : await screen.findByText(expected)).toBeTruthy();
  if (!isOffline) expect(screen.getByText('已修补')).toBeTruthy();
  // The flag belongs to the module and would otherwise keep later tests offline.
  setOfflineModal(false);
});

test('a form that stays open after a submit gets a new key and is no longer stored', async () => {
  const keys: string[] = [];
  // The first try fails and the later ones succeed. They return a function instead of true, and
  // the form stays open for another press.
  await show(being('待整改'), {}, async (_values, _detail, submitKey) => {
    keys.push(submitKey);
    if (keys.length === 1) throw new RequestError('网络连接失败');
    return () => undefined;
  });
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  for (let count = 1; count <= 3; count += 1) {
    await fireEvent.press(screen.getByText('提交'));
    await waitFor(() => expect(keys).toHaveLength(count));
    // Presses in quick succession count as one, so wait.
    await new Promise((pass) => setTimeout(pass, 650));
  }
  // A failed try keeps its key, so the second press repeats the first submit. The second succeeds,
  // and the third press therefore counts as a new one.
  expect(keys[1]).toBe(keys[0]);
  expect(keys[2]).not.toBe(keys[1]);
  await waitFor(async () => expect(await lastInterrupted()).toBeUndefined());
});

test('the submitted verdict is that of the confirmed question, even if another button was pressed since', async () => {
  const send = jest.fn(async (_values: object) => false);
  // A button that asks first and adds its own value of qualified to what is submitted.
  const verdict = (text: string, qualified: boolean) => ({
    text,
    question: { title: text, text: '', confirm: `确认${text}` },
    sets: { qualified },
  });
  renderOverlays(
    undefined,
    <StepView
      {...page()}
      load={async () => ({})}
      fields={fields}
      send={send}
      buttons={() => [verdict('验收不合格', false), verdict('验收合格', true)]}
    />,
  );
  // The third press comes right after the confirmation and opens a question that nobody answers.
  // Its qualified: false must not reach the submit already under way.
  for (const name of ['验收合格', '确认验收合格', '验收不合格']) {
    fireEvent.press(await screen.findByRole('button', { name }));
  }
  await waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.calls[0]?.[0]).toMatchObject({ qualified: true });
});

test('a step without text fields is submitted without asking why nothing was entered', async () => {
  const send = jest.fn(async () => false);
  // The only field draws nothing, so there is no text the user could have left out.
  renderOverlays(
    undefined,
    <StepView
      {...page()}
      load={async () => ({})}
      fields={() => [{ dataKey: '', render: () => null }]}
      send={send}
      buttons={() => [{ text: '已阅', tone: 'main' }]}
    />,
  );
  fireEvent.press(await screen.findByRole('button', { name: '已阅' }));
  await waitFor(() => expect(send).toHaveBeenCalled());
});

test('a form is sent only while its own project is open', async () => {
  storage.saveLoginToken('token', '1');
  storage.saveProject('2001', '滨江花园一期');
  const send = jest.fn(async () => true);
  // Keeps the first load from switching the project: the form has to be opened and filled in under
  // the project it belongs to.
  let isSending = false;
  const load = async () => {
    // A notification switches the project while the record is loaded again.
    if (isSending) storage.saveProject('2002', '云溪谷');
    return { state: '待整改' };
  };
  const told = jest.spyOn(Toast, 'info');
  // The form is shared, and its submit loads the record again before sending. That is the moment
  // at which load switches the project.
  await show(load, {}, send, true);
  await fireEvent.changeText(await screen.findByLabelText('整改情况'), '已修补');
  isSending = true;
  await fireEvent.press(screen.getByText('提交'));
  await waitFor(() => expect(told).toHaveBeenCalledWith('项目已切换，请回到原项目后重新提交', 2));
  expect(send).not.toHaveBeenCalled();
});
