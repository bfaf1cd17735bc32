import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { askPage } from './openPage';
import { PageView } from './PageView';

test('a double tap opens a picker once and gets one answer', async () => {
  jest.useFakeTimers();
  const dispatch = jest.fn();
  storage.screens = { CheckListPage: (() => null) as never };
  const host = { run: jest.fn(), reload: jest.fn(), goBack: () => false, navigation: { dispatch } as never };
  const view = new PageView(host, 'https://own.example', 'p1');
  const heard: unknown[] = [];
  const press = () => {
    const hear = (answer: unknown) => heard.push(answer);
    askPage(view, 'CheckListPage', (answer) => ({ answer })).then(hear, hear);
  };
  press();
  press();
  expect(dispatch).toHaveBeenCalledTimes(1);
  dispatch.mock.lastCall[0].payload.params.answer('三层');
  view.onReturn();
  await jest.runAllTimersAsync();
  expect(heard).toEqual(['三层']);

  // After the user has come back, the same request opens the page again.
  press();
  expect(dispatch).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});
