import { expect, logIn, test } from './fixtures';

test.use({ viewport: { width: 1280, height: 800 } });

test('the web edition leads from the login to a bill and to the logout', async ({ page, server }) => {
  await page.goto(server.webUrl);
  await logIn(page, 'zhangjian');
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  await page.getByRole('button', { name: '质量检查' }).click();
  await expect(page.getByRole('heading', { name: '质检问题' })).toBeVisible();
  await page.getByText('待整改').first().click();
  await expect(page.getByRole('heading', { name: '问题整改' })).toBeVisible();

  await page.goBack();
  await page.getByRole('button', { name: '新建', exact: true }).click();
  await page.getByRole('button', { name: '添加照片' }).click();
  // A browser takes photos through its own file dialog.
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem').first().click();
  await dialog;

  await page.reload();
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('退出登录').click();
  await page.getByRole('button', { name: '退出', exact: true }).click();
  await expect(page.getByPlaceholder('请输入账户名')).toHaveValue('zhangjian');
  await expect(page.getByPlaceholder('请输入密码')).toHaveValue('');
});
