import type { Browser } from '@playwright/test';
import { button, card } from '../billSteps';
import { logIn } from '../fixtures';
import { goOffline } from '../offlineSteps';
import { workOf } from './models';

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

interface FullDevice {
  /** The work from a tap on "质量检查" to the first bill, among 3,000 bills on the device compared with 30. */
  list: number;
  /** The same for the start of the client. */
  start: number;
}

/** Measures what many downloaded bills cost a user without a network. Each round starts the client again. */
export async function measureFullDevice(browser: Browser, url: string, rounds = 5): Promise<FullDevice> {
  const openWith = async (bills: number) => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    await page.goto(url);
    await logIn(page, 'zhangjian');
    await page.getByRole('button', { name: '滨江花园一期' }).click();
    await button(page, '质量检查').waitFor();
    await page.goto(`${url}/?page=FullDevicePage&bills=${bills}`);
    await page.getByText('full', { exact: true }).waitFor({ timeout: 120_000 });
    await page.goto(url);
    await goOffline(page);
    return { page, list: [] as number[], start: [] as number[] };
  };
  const devices = [await openWith(30), await openWith(3000)];
  for (let round = 0; round < rounds; round++) {
    for (const { page, list, start } of devices) {
      await page.goto('about:blank');
      start.push(await workOf(page, () => page.goto(url).then(() => button(page, '质量检查').waitFor())));
      // What the client does in the background after its start must not be measured.
      await page.waitForTimeout(2000);
      list.push(
        await workOf(page, () =>
          button(page, '质量检查')
            .click()
            .then(() => card(page).first().waitFor()),
        ),
      );
    }
  }
  if (process.env.DEBUG) console.log(devices.map(({ list, start }) => ({ list, start })));
  const [few, many] = devices.map(({ list, start }) => ({ list: Math.min(...list), start: Math.min(...start) }));
  for (const { page } of devices) await page.close();
  if (!few || !many) throw new Error('Nothing was measured.');
  return { list: many.list / few.list, start: many.start / few.start };
}
