import type { Browser, CDPSession } from '@playwright/test';
import { logIn } from '../fixtures';

/** Milliseconds that the page has spent on scripts so far. */
async function scriptTime(session: CDPSession): Promise<number> {
  const { metrics } = await session.send('Performance.getMetrics');
  const seconds = metrics.find(({ name }) => name === 'ScriptDuration')?.value;
  if (seconds === undefined) throw new Error('The browser does not count script time.');
  return seconds * 1000;
}

/**
 * Milliseconds of script from a tap on "质量检查" until the first bill is there. The code of the feature is loaded each
 * time. Other work on the machine can only make this time longer, so the shortest of several rounds counts.
 */
export async function measureOpening(browser: Browser, url: string, rounds = 5): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  await page.goto(url);
  await logIn(page, 'zhangjian');
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  const icon = page.getByRole('button', { name: '质量检查' });
  await icon.waitFor();
  const session = await context.newCDPSession(page);
  await session.send('Performance.enable');

  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    await page.reload();
    await icon.waitFor();
    // The home page's own requests must not be measured.
    await page.waitForLoadState('networkidle');
    const before = await scriptTime(session);
    await icon.click();
    // The names of cards contain what was found, such as "6层墙面空鼓". A plain selector takes the page almost no time.
    await page.locator('[role="button"][aria-label*="层"]').first().waitFor();
    times.push((await scriptTime(session)) - before);
  }
  await context.close();
  return Math.min(...times);
}
