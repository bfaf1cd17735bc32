/*
 * Queues tasks before a run, after its end, and from inside the final report, where only the loop
 * in `runAll` still picks them up.
 */
import { Runner } from './Runner';

test('tasks that are added when a run ends are run, too, and their end is reported', async () => {
  const waiting = ['first', 'second'];
  const done: string[] = [];
  const runner = new Runner<string>({
    next: () => waiting.shift(),
    run: async (task) => done.push(task) > 0,
  });
  const end = () => new Promise<void>((heard) => void runner.run((_ok, message) => message && heard()));
  await end();
  waiting.push('third');
  await end();
  await new Promise<void>((heard) => {
    void runner.run((_ok, message) => {
      if (!message) return;
      // `end` cleared the reports before this call, so the new one stays for the next pass.
      waiting.push('fourth');
      void runner.run((_again, last) => last && heard());
    });
  });
  expect(done).toEqual(['first', 'second', 'third', 'fourth']);
});
