/*
 * Runs `failOnDeadLine` on simulated exchanges under fake timers, with a mock in place of the test
 * of the server. Each row fixes the outcome and how often the server was tested.
 */
import { isServerResponding } from '#/platform/network';
import { failOnDeadLine } from './deadLine';

jest.mock('#/platform/network', () => ({
  isServerResponding: jest.fn(),
  noteResponse: jest.fn(),
  noteTraffic: jest.fn(),
}));
const others = jest.mocked(isServerResponding);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Simulates a request that ends after `time`, or when it is stopped. */
const exchange = (time: number, signsAt: readonly number[] = []) => {
  let stop: () => void = () => undefined;
  const run = (alive: () => void) =>
    new Promise<string>((resolve, reject) => {
      for (const at of signsAt) setTimeout(alive, at);
      setTimeout(() => resolve('answer'), time);
      stop = () => reject(new Error('stopped'));
    });
  // Turning a failure into text here gives the rejection a handler before the timers advance.
  return failOnDeadLine(run, () => stop()).catch((error) => `${error.OffNetWork} ${error.message}`);
};

// The waits last 3, 6, 12 and 24 seconds, so an exchange of 50 seconds causes tests at 3, 9, 21
// and 45 seconds. Signs every 2 seconds restart the first wait before it runs out.
test.each([
  ['a quick reply causes no test of the server', exchange.bind(null, 2000), false, 'answer', 0],
  ['a dead line counts as no network', exchange.bind(null, 50_000), false, 'true 暂无网络，请稍后重试', 1],
  ['a slow server that answers other requests is not cut off', exchange.bind(null, 50_000), true, 'answer', 4],
  [
    'a server that keeps sending is not cut off',
    exchange.bind(null, 9000, [2000, 4000, 6000, 8000]),
    false,
    'answer',
    0,
  ],
])('%s', async (_, begin, answersOthers, outcome, questions) => {
  others.mockReset().mockResolvedValue(answersOthers);
  const ended = begin();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await ended).toBe(outcome);
  expect(others).toHaveBeenCalledTimes(questions);
});
