import type { Page } from '@playwright/test';

/** Measures in each frame how many rows exist and how long the page is blocked. */
const watch = `
  window.list = { rowsMounted: 0, longestTask: 0 };
  requestAnimationFrame(function count() {
    const rows = document.querySelectorAll('[data-testid="row"]').length;
    list.rowsMounted = Math.max(list.rowsMounted, rows);
    requestAnimationFrame(count);
  });
  const channel = new MessageChannel();
  let last = performance.now();
  channel.port1.onmessage = () => {
    const now = performance.now();
    list.longestTask = Math.max(list.longestTask, now - last);
    last = now;
    channel.port2.postMessage(0);
  };
  channel.port2.postMessage(0);
`;

async function scroll(page: Page) {
  const row = page.getByTestId('row').first();
  await row.hover();
  for (const distance of [300, 900, -600]) {
    for (let turn = 0; turn < 40; turn++) {
      await page.mouse.wheel(0, distance);
      await page.waitForTimeout(16);
    }
  }
  for (const part of [0.5, 0.1, 0.9, 1, 0]) {
    await row.evaluate((element, to) => {
      let frame = element.parentElement;
      while (frame && frame.scrollHeight <= frame.clientHeight + 1000) frame = frame.parentElement;
      if (frame) frame.scrollTop = frame.scrollHeight * to;
    }, part);
    await page.waitForTimeout(150);
  }
}

/**
 * Scrolls the list of the page ListBenchPage like a finger and like a scroll bar. Returns the largest number of rows
 * that existed at the same time, and the longest time in milliseconds for which the page was blocked. Other work on the
 * machine can only make this time longer, so the shortest of several rounds counts.
 */
export async function measureList(page: Page, rounds = 3): Promise<{ rowsMounted: number; longestTask: number }> {
  await page.getByTestId('row').first().waitFor();
  await page.evaluate(watch);
  const longest: number[] = [];
  for (let round = 0; round < rounds; round++) {
    await page.evaluate('list.longestTask = 0');
    await scroll(page);
    longest.push(await page.evaluate<number>('list.longestTask'));
  }
  return { rowsMounted: await page.evaluate<number>('list.rowsMounted'), longestTask: Math.min(...longest) };
}
