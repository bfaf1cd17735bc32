/*
 * Checks that a person doesn't outlast a change of the firm, that a deadline may be today but not
 * yesterday, and that a review is held up by its own unsaved readings only. The forms are built
 * with the functions that the result page uses, for bill 7 with a failed verdict. Entered values
 * outlast a form, so they are cleared before each test.
 */
import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import { dayFromToday } from '#/core/days';
import { storage } from '#/core/session';
import { makeForm } from '#/forms/engine/useForm';
import type { MeasurementInfo } from '#/services/measurement';
import { Toast } from '#/widgets/overlay/Toast';
import { keepReadings, readingsKey } from '../bill/keptReadings';
import { openWithResult } from './openResult';
import { lastResponsible, rectifyFields } from './rectifyFields';
import { clearEnteredValues, useStoreValues, withEnteredValues } from './settledResult';

const open = (bill: Partial<MeasurementInfo> = {}) =>
  makeForm((made) => withEnteredValues(7, false, rectifyFields(made, bill as MeasurementInfo)));

beforeEach(() => {
  storage.saveProject('2001', '滨江花园一期');
  clearEnteredValues();
});

test("after another firm was chosen, a reopened result doesn't contain the person of the former firm", async () => {
  lastResponsible.set({ constructionCompanyId: 200, responsibleUserId: 41, responsibleUserName: '李工' });
  const form = open();
  expect(form.loadData().values).toMatchObject({ constructionCompanyId: 200, responsibleUserId: 41 });
  // The hook has to run before the changes below, since it stores them for the next form.
  await renderHook(() => useStoreValues(form, 7, false));
  form.setValue('person', undefined);
  form.change(form.find('unit') as never, { id: 201, name: '建工二公司' }, true);

  // The second form stands for the reopened page. Person 41 is still remembered with firm 200 and
  // would come back if only the new firm were restored.
  const { values } = open().loadData();
  expect(values).toMatchObject({ constructionCompanyId: 201 });
  expect(values).not.toHaveProperty('responsibleUserId');
});

test.each([
  ['yesterday', -1, true],
  ['today', 0, false],
])('a deadline of %s', (_name, days, isRefused) => {
  const { valids } = open({ lastRectificationDate: dayFromToday(days).getTime() }).loadData();
  expect(valids.includes('整改期限不能早于当前日期！')).toBe(isRefused);
});

test('a review is only held up by its own unsaved readings, not by those of the first measurement', async () => {
  const push = jest.spyOn(storage, 'pushNext').mockImplementation(() => undefined);
  const open = () => openWithResult('MeasurementReviewResultPage', 5, [{ itemId: 1, isOk: true }]);
  // Without the third argument, the key belongs to the first measurement, so the page opens and
  // the count is 1. The later key belongs to the review, and the count stays at 1.
  await keepReadings(readingsKey(5, 1), {});
  await open();
  expect(push).toHaveBeenCalledTimes(1);
  await keepReadings(readingsKey(5, 1, true), {});
  await open();
  expect(push).toHaveBeenCalledTimes(1);
  Toast.hide();
});
