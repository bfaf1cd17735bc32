import type { Page } from '@playwright/test';
import { codeCamera, holdUp } from './codes';
import { expect, logIn, test } from './fixtures';
import config from './playwright.config';

const { launchOptions } = config.use ?? {};
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions?.args ?? []), ...codeCamera] } });

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('the web page of an edition logs in through the client', async ({ page }) => {
  await page.goto('/?page=EditionTrialPage&edition=webLogin');
  const form = page.locator('iframe').contentFrame();
  await form.getByLabel('账户名').fill('zhanggong');
  await form.getByLabel('密码').fill('demo1234');
  await form.getByRole('button', { name: '登 录' }).click();
  await expect(page.getByText('请阅读并同意隐私政策')).toBeVisible();

  await form.getByLabel('我已仔细阅读并同意').check();
  await form.getByLabel('密码').fill('demo12345');
  await form.getByRole('button', { name: '登 录' }).click();
  await expect(page.getByText('账号或密码错误')).toBeVisible();
  await expect(form.getByLabel('账户名')).toHaveValue('zhanggong');

  await form.getByLabel('密码').fill('demo1234');
  await form.getByRole('button', { name: '登 录' }).click();
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  await expect(heading(page, '滨江花园一期')).toBeVisible();
});

test('a QR code logs in the user whom it names, until it expires', async ({ ownPage, server }) => {
  const code = (token: string, validFor = 60_000) =>
    `qrn://login?${Date.now() + validFor}&${token}&101&2001&31&77&2001_77&`;
  const show = async (text: string) => {
    holdUp(text);
    const page = await ownPage();
    await page.goto('/?page=EditionTrialPage&edition=codeLogin');
    return page;
  };
  const token = await server.login('zhangjian');
  const refused: [string, string][] = [
    ['https://example.com', '二维码无效！'],
    [code(token, -1000), '无效二维码, 二维码已经过期'],
    [code('somebody'), '登录失败'],
  ];
  for (const [text, reason] of refused) {
    const page = await show(text);
    // A busy machine needs some time to find a code in a picture.
    await expect(page.getByText(reason)).toBeVisible({ timeout: 30_000 });
    await expect(page.getByText('将二维码放入框内，即可自动扫描登录')).toBeVisible();
    await page.close();
  }
  const page = await show(code(token));
  await expect(heading(page, '滨江花园一期')).toBeVisible({ timeout: 30_000 });
  await page.close();

  // After the end of a login, the code that is still in front of the camera no longer works.
  await server.expire('zhangjian');
  await expect((await show(code(token))).getByText('登录失败')).toBeVisible({ timeout: 30_000 });
});

test('a module that is stored on the device can be the whole home page', async ({ page, server }) => {
  const archive = '/app-md/download/demo_1.0.3.zip';
  await server.fail(archive, { status: 404, always: true });
  await page.goto('/?page=EditionTrialPage&edition=webHome');
  await logIn(page, 'zhanggong');
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  await expect(heading(page, '工作任务')).toBeVisible();
  const retry = page.getByRole('button', { name: /重新加载/ });
  await expect(retry).toBeVisible();
  await server.clearFaults();
  await retry.click();
  const handbook = page.locator('iframe').contentFrame();
  await expect(handbook.getByRole('heading', { name: '脚手架' })).toBeVisible();

  await page.getByRole('button', { name: '更多' }).click();
  await page.getByRole('menuitem', { name: '设置' }).click();
  await expect(page.getByRole('button', { name: '退出登录' })).toBeVisible();
});
