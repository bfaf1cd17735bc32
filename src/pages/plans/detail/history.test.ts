/*
 * Checks that reportToJudge finds the report awaiting a verdict when a progress report, a start or
 * a rejection follows it.
 */
import '#/platform/testing/browserStorage';
import { reportToJudge } from './history';

test.each([
  ['预计延期完成', '进度填报'],
  ['申请延期', '确认开始'],
  ['预计按期完成', '中期退回'],
])('an auditor sees the report to judge, also after another one: %s, %s', (judged, later) => {
  // The ids are the positions in the array, so 1 is the judged report. The one at 0 would match
  // too, which proves that the newest match wins.
  const traces = ['预计延期完成', judged, later].map((operateType, id) => ({ id, operateType }));
  expect(reportToJudge(traces)).toMatchObject({ id: 1 });
});
