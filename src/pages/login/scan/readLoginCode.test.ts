/*
 * Checks which login codes are accepted, how their parts are assigned, and which message a refused
 * code gives.
 */
import { readLoginCode } from './readLoginCode';

/**
 * The time is passed in, so the results don't depend on the clock. A code stamped with exactly
 * this time is still valid, and one millisecond less has expired.
 */
const now = 1_800_000_000_000;

test('a login code contains the session, the project and the meeting', () => {
  expect(readLoginCode(`qrn://login?${now}&a.b-c=&101&2001&31&77&2001_77&from=door&more`, now)).toEqual({
    token: 'a.b-c=',
    tenantId: '101',
    projectId: '2001',
    meeting: {
      timestamp: String(now),
      tenantId: '101',
      projectId: '2001',
      creatorId: '31',
      taskId: '77',
      roomId: '2001_77',
      params: 'from=door',
    },
  });
  // An extra & after the question mark is allowed, and missing parameters become an empty string.
  expect(readLoginCode(`qrn://login?&${now}&t&101&2001&31&77&9`, now).meeting.params).toBe('');
});

// The third code has the letter O in its tenant, where only digits match.
test.each([
  ['https://example.com', '二维码无效！'],
  [`QRN://login?${now}&t&101&2001&31&77&9`, '二维码无效！'],
  [`qrn://login?${now}&t&1O1&2001&31&77&9`, '二维码无效！'],
  [`qrn://login?${now}&&101&2001&31&77&9`, '二维码无效！'],
  [`qrn://login?${now - 1}&t&101&2001&31&77&9`, '无效二维码, 二维码已经过期'],
  [`other://login?${now - 1}&t&101&2001&31&77&9`, '无效二维码, 二维码Invalid,二维码已经过期'],
  [`qrn://login?${now}&t&101&&31&77&`, '无效二维码, 项目信息为空,会议信息为空'],
])('the code %s is refused: %s', (text, reason) => {
  // With a string, toThrow accepts any message that contains it.
  expect(() => readLoginCode(text, now)).toThrow(reason);
});
