import { expect, test } from './fixtures';

const archive = '/app-md/download/demo_1.0.3.zip';

test('a web module kept on the device opens again in a cellar without a network', async ({ as, server }) => {
  const page = await as('zhanggong');
  const entry = page.getByRole('button', { name: '安全手册', exact: true });
  const handbook = page.frameLocator('iframe[title="安全手册"]');

  await server.fail(archive, { status: 404, always: true });
  await entry.click();
  await expect(page.getByText('打开离线模块失败!')).toBeVisible();
  await expect(page.getByText('下载失败, statusCode: 404')).toBeVisible();
  await server.clearFaults();

  // A press so soon after another counts as its echo.
  await page.waitForTimeout(1000);
  await entry.click();
  await expect(handbook.getByRole('heading', { name: '脚手架' })).toBeVisible();
  await handbook.getByRole('searchbox').fill('电缆');
  await expect(handbook.getByRole('heading', { level: 2 })).toHaveText(['临时用电']);
  await page.getByRole('button', { name: '返回' }).click();

  await page.context().setOffline(true);
  await entry.click();
  await expect(handbook.getByRole('heading', { name: '脚手架' })).toBeVisible();
});
