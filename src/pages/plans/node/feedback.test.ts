/*
 * Checks that feedback given as JSON text comes back parsed, without its null fields.
 */
import { feedbackOf } from './feedback';

test('feedback as text has no nulls, which would break the page that shows its reasons', () => {
  expect(feedbackOf('{"delayReason":null,"attachments":null,"percent":60}')).toEqual({ percent: 60 });
});
