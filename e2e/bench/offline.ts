import type { Browser } from '@playwright/test';

interface OfflineRatios {
  /** Queueing the 1,000th form against the first. */
  forms: number;
  /** Answering a stored request among 10,000 replies against 100. */
  replies: number;
}

/** Fills the offline store of a browser of its own. */
export async function measureOffline(browser: Browser, url: string): Promise<OfflineRatios> {
  const page = await browser.newPage();
  await page.goto(`${url}/?page=OfflineBenchPage`);
  const result = await page.getByTestId('measured').textContent({ timeout: 300_000 });
  await page.close();
  return JSON.parse(result ?? '');
}
