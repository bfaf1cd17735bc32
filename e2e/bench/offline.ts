import type { Browser } from '@playwright/test';

interface OfflineRatios {
  /** The time to queue the 1,000th form, compared with the first one. */
  forms: number;
  /** The time to answer a stored request among 10,000 replies, compared with 100 replies. */
  replies: number;
}

/** Measures the offline store in a browser page of its own. */
export async function measureOffline(browser: Browser, url: string): Promise<OfflineRatios> {
  const page = await browser.newPage();
  await page.goto(`${url}/?page=OfflineBenchPage`);
  const result = await page.getByTestId('measured').textContent({ timeout: 300_000 });
  await page.close();
  return JSON.parse(result ?? '');
}
