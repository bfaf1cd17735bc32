/*
 * Checks that neither the stored data nor a late reply of one user reaches the next. The reply is
 * dropped because its thunk began under the first user.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { updateModuleData, updateModuleDataLoading } from '#/core/state';
import { beginLoad } from '#/services/moduleData/loads';
import { createAppStore } from './store';

test('a late reply to one user does not appear in the lists of the next one', async () => {
  const store = createAppStore();
  const list = () => store.getState().moduleDataReducer.data.list;
  const load = (reply: Promise<string>) =>
    store.dispatch(async (dispatch) => {
      const isCurrent = dispatch(beginLoad('list', 'records'));
      const records = await reply;
      if (isCurrent()) dispatch(updateModuleData('list', records));
    });
  storage.saveLoginToken('own', '9001');
  await load(Promise.resolve('his'));
  expect(list()).toBe('his');
  const late = load(new Promise((done) => setTimeout(done, 50, 'his')));
  storage.saveLoginToken('next', '9042');
  await late;
  // watchUser compares users only when an action passes, so this dispatch is what clears the first
  // user's 'his'.
  store.dispatch(updateModuleDataLoading('another list'));
  expect(list()).toBeUndefined();
});
