import { chromium } from '@playwright/test';
import { startTestServer } from '../../server/testHelpers';
import { measureList } from './list';
import { measureFirstVisit, measureLoginBlock, measureLoginScript, measureStart } from './login';
import { measureLoading, measureModel } from './models';
import { measureFullDevice, measureOffline } from './offline';
import { measureOpening } from './open';

async function main() {
  const server = await startTestServer(process.env.BUILD_FOLDER);
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH,
    args: ['--disable-background-networking', '--no-first-run'],
  });

  const listPage = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await listPage.goto(`${server.phoneUrl}/?page=ListBenchPage`);
  const list = await measureList(listPage);
  await listPage.close();

  const offline = await measureOffline(browser, server.phoneUrl);
  const fullDevice = await measureFullDevice(browser, server.phoneUrl);

  const rows: [what: string, most: number, unit: string, measure: () => Promise<number>][] = [
    ['first visit, login page against an empty page', 1.1, ' times', () => measureFirstVisit(browser, server.phoneUrl)],
    ['start when logged in, home against an empty page', 1.25, ' times', () => measureStart(browser, server.phoneUrl)],
    ['login page silent on a slow phone', 200, ' ms', () => measureLoginBlock(browser, server.phoneUrl)],
    ['script before the login page can be used', 250, ' kB brotli', () => measureLoginScript(browser, server.phoneUrl)],
    ['script work from a tap on an icon to the first row', 300, ' ms', () => measureOpening(browser, server.phoneUrl)],
    ['rows in the page at a time, list of 5,000 records', 60, '', async () => list.rowsMounted],
    ['longest blocked moment while it scrolls', 50, ' ms', async () => list.longestTask],
    ['queueing the 1,000th offline form against the first', 2, ' times', async () => offline.forms],
    ['answering a stored request among 10,000 replies against 100', 2, ' times', async () => offline.replies],
    ['first rows of an offline list among 3,000 bills against 30', 1.5, ' times', async () => fullDevice.list],
    ['start with 3,000 bills on the device against 30', 1.2, ' times', async () => fullDevice.start],
    [
      'turning a model of 10,000 elements against the same boxes alone',
      1.2,
      ' times',
      () => measureModel(browser, server.phoneUrl),
    ],
    [
      'loading 2 million triangles that share no shape against the drawing library alone',
      1.35,
      ' times',
      () => measureLoading(browser, server.phoneUrl),
    ],
  ];

  let missed = 0;
  for (const [what, most, unit, measure] of rows) {
    const value = await measure();
    if (value > most) missed += 1;
    console.log(`${value > most ? 'MISSED' : 'ok    '} ${what}: ${value.toFixed(2)}${unit} (at most ${most})`);
  }
  await browser.close();
  await server.close();
  process.exit(missed ? 1 : 0);
}

void main();
