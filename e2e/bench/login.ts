import { brotliCompressSync } from 'node:zlib';
import type { Browser, BrowserContext } from '@playwright/test';
import { logIn } from '../fixtures';

const viewport = { width: 390, height: 844 };

const median = (values: number[]): number => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** Milliseconds from the start of the visit until the expected element exists. */
async function visit(context: BrowserContext, url: string, isThere: string): Promise<number> {
  const page = await context.newPage();
  // Passed as text, because the browser lacks the helpers that the compiler adds to a function.
  await page.addInitScript(`
    requestAnimationFrame(function look() {
      if (${isThere}) window.readyAt = performance.now();
      else requestAnimationFrame(look);
    });
  `);
  await page.goto(url);
  const time = (await (await page.waitForFunction('window.readyAt')).jsonValue()) as number;
  await page.close();
  return time;
}

/** The same with an empty cache. */
async function firstVisit(browser: Browser, url: string, isThere: string): Promise<number> {
  const context = await browser.newContext({ viewport });
  const time = await visit(context, url, isThere);
  await context.close();
  return time;
}

const emptyPage = ['/?page=EmptyPage', "document.querySelector('[data-testid=empty]')"] as const;

/** How many times longer the login page takes than a client that shows nothing. The two are visited in turn. */
export async function measureFirstVisit(browser: Browser, url: string, visits = 15): Promise<number> {
  const login: number[] = [];
  const empty: number[] = [];
  const [address, sign] = emptyPage;
  for (let count = 0; count < visits; count++) {
    login.push(await firstVisit(browser, url, "document.querySelector('input')"));
    empty.push(await firstVisit(browser, url + address, sign));
  }
  return median(login) / median(empty);
}

/** How many times longer the home page takes until its icons are there, for a user who is still logged in. */
export async function measureStart(browser: Browser, url: string, starts = 15): Promise<number> {
  const context = await browser.newContext({ viewport });
  const page = await context.newPage();
  await page.goto(url);
  await logIn(page, 'zhangjian');
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  await page.getByRole('button', { name: '质量检查' }).waitFor();
  await page.waitForLoadState('networkidle');
  await page.close();
  const home: number[] = [];
  const empty: number[] = [];
  const [address, sign] = emptyPage;
  const icon = "[...document.querySelectorAll('[role=button]')].some((one) => one.textContent === '质量检查')";
  for (let count = 0; count < starts; count++) {
    home.push(await visit(context, url, icon));
    empty.push(await visit(context, url + address, sign));
  }
  await context.close();
  return median(home) / median(empty);
}

/**
 * The longest time for which the login page is blocked while it opens, in milliseconds on a phone with a quarter of
 * this machine's speed. Other work on the machine can only make this time longer, so the shortest of several visits
 * counts.
 */
export async function measureLoginBlock(browser: Browser, url: string, visits = 7): Promise<number> {
  const longest: number[] = [];
  for (let count = 0; count < visits; count++) {
    const context = await browser.newContext({ viewport });
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await page.addInitScript(`
      window.longest = 0;
      new PerformanceObserver((list) => {
        for (const { duration } of list.getEntries()) longest = Math.max(longest, duration);
      }).observe({ type: 'longtask', buffered: true });
    `);
    await page.goto(url);
    await page.locator('input').first().waitFor();
    await page.waitForLoadState('networkidle');
    longest.push(await page.evaluate<number>('longest'));
    await context.close();
  }
  return Math.min(...longest);
}

/** Kilobytes of compressed script that a browser has loaded when the login page can be used. */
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
