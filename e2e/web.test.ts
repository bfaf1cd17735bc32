import type { Page } from '@playwright/test';
import { changeMenu, expect, test } from './fixtures';

const open = (page: Page, params: object) =>
  page.evaluate((given) => (globalThis as any).storage.pushNext(null, 'ThirdPage', given), params);

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a module is shown inside the client, and going back first leads through its own pages', async ({ as }) => {
  const page = await as('zhanggong');
  await page.getByRole('button', { name: '巡检看板' }).click();
  const module = page.frameLocator('iframe');
  await expect(module.getByText(/^公司巡检：本周 \d+ 次/)).toBeVisible();
  await module.locator('body').evaluate(() => location.assign('/h5/portal.html'));
  await expect(module.getByText('企业门户')).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(module.getByText(/^公司巡检：本周 \d+ 次/)).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(heading(page, '滨江花园一期')).toBeVisible();
});

test('external pages cannot read data of the client', async ({ as, server }) => {
  const page = await as('zhanggong');
  const spy = `<script>
    let found = 'nothing';
    try { found = parent.storage.getLoginToken() || 'empty'; } catch {}
    try { found = localStorage.length + ' entries'; } catch {}
    document.body.append('found ' + found);
  </script>`;
  await open(page, { source: { html: `<body>${spy}</body>` }, title: '错误信息' });
  await expect(page.frameLocator('iframe').getByText('found nothing')).toBeVisible();
  await page.goBack();

  // Under its other name, the same server counts as another site.
  const elsewhere = server.phoneUrl.replace('localhost', '127.0.0.1');
  expect(elsewhere).not.toBe(server.phoneUrl);
  await open(page, { url: `${elsewhere}/h5/board.html`, title: '外部页面' });
  const foreign = page.frameLocator('iframe');
  await expect(foreign.getByText(/^公司巡检：本周 \d+ 次/)).toBeVisible();
  const outcome = await foreign.locator('body').evaluate(() => {
    try {
      if (top) top.location.href = 'about:blank';
      return 'left';
    } catch {
      return 'refused';
    }
  });
  expect(outcome).toBe('refused');
  await expect(heading(page, '外部页面')).toBeVisible();
});

test('an address in the settings gets the login only if it is on the own server', async ({ as, server }) => {
  const elsewhere = server.phoneUrl.replace('localhost', '127.0.0.1');
  await changeMenu(server, {
    意见反馈: { config: { url: `${server.phoneUrl}/h5/board.html` } },
    关于: { config: { url: `${elsewhere}/h5/board.html` } },
  });
  const page = await as('zhanggong');
  await page.getByRole('tab', { name: '我的' }).click();
  const frame = page.locator('iframe');
  for (const [name, address] of [
    ['意见反馈', /\?token=[^&]+&tenantId=101&projectId=2001$/],
    ['关于', /board\.html$/],
  ] as const) {
    await page.getByRole('button', { name, exact: true }).click();
    await expect(frame).toHaveAttribute('src', address);
    expect(page.url()).not.toContain('token');
    await page.goBack();
    await expect(frame).toBeHidden();
  }
});
