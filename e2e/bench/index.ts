import { chromium } from '@playwright/test';
import { startTestServer } from '../../server/testHelpers';
import { measureFirstVisit, measureLoginScript } from './login';

async function main() {
  const server = await startTestServer(process.env.BUILD_FOLDER);
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH,
    args: ['--disable-background-networking', '--no-first-run'],
  });

  const rows: [what: string, most: number, unit: string, measure: () => Promise<number>][] = [
    ['first visit, login page against an empty page', 1.1, ' times', () => measureFirstVisit(browser, server.phoneUrl)],
    ['script before the login page can be used', 300, ' kB brotli', () => measureLoginScript(browser, server.phoneUrl)],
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
