/*
 * Checks that `sendBill` returns undefined and still announces changed records when submitting
 * fails.
 */
import '#/platform/testing/browserStorage';
import { on } from '#/platform/events';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { sendBill } from './sendBill';

test('the lists reload after a new bill without a reply, because the server may have created it', async () => {
  const reload = jest.fn();
  on(RECORDS_CHANGED, reload);
  const submit = async () => {
    throw new Error('no reply');
  };
  // Without `sendsIssues`, `sendBill` never calls `feature.config()`, so the stub can omit it.
  const feature = { key: 'quality', requests: { submit } } as never;
  expect(await sendBill(feature, { description: '露筋' } as never, { submitKey: 'key' })).toBeUndefined();
  expect(reload).toHaveBeenCalled();
});
