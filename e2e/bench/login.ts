import { brotliCompressSync } from 'node:zlib';
import type { Browser } from '@playwright/test';

const median = (values: number[]): number => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** Milliseconds from the visit with an empty cache until the page draws what is waited for. */
async function firstVisit(browser: Browser, url: string, selector: string): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  // As text, since the browser lacks what the compiler adds to a function.
  await page.addInitScript(`
    requestAnimationFrame(function look() {
      if (document.querySelector(${JSON.stringify(selector)})) window.readyAt = performance.now();
      else requestAnimationFrame(look);
    });
  `);
  await page.goto(url);
  const time = (await (await page.waitForFunction('window.readyAt')).jsonValue()) as number;
  await context.close();
  return time;
}

/** How much longer the login page takes than a client that shows nothing, each visited in turn. */
export async function measureFirstVisit(browser: Browser, url: string, visits = 15): Promise<number> {
  const login: number[] = [];
  const empty: number[] = [];
  for (let visit = 0; visit < visits; visit++) {
    login.push(await firstVisit(browser, url, 'input'));
    empty.push(await firstVisit(browser, `${url}/?page=EmptyPage`, '[data-testid="empty"]'));
  }
  return median(login) / median(empty);
}

/** Kilobytes of script, as sent, that a browser has fetched once the login page can be used. */
export async function measureLoginScript(browser: Browser, url: string): Promise<number> {
  const page = await browser.newPage();
  const scripts: Promise<Buffer>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.body());
  });
  await page.goto(url);
  await page.locator('input').first().waitFor();
  const bodies = await Promise.all(scripts);
  await page.close();
  return bodies.reduce((sum, body) => sum + brotliCompressSync(body).length, 0) / 1000;
}
