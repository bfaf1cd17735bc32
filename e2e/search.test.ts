import { expect, test } from './fixtures';

test('one search covers all features, names those that failed, and opens everything that was found', async ({
  as,
  server,
}) => {
  const page = await as('zhanggong');
  await page.getByRole('button', { name: '综合搜索' }).click();
  await server.fail('/safety/2001/safetyInventory/fuzzyMatchResults', { status: 500 });
  const field = page.getByPlaceholder('请输入构件名称/质检项/材设名称');
  await field.fill(' 1号楼 ');
  await field.press('Enter');
  await expect(page.getByRole('heading', { name: '质检问题' })).toBeVisible();
  await expect(page.getByRole('heading', { name: '安全隐患' })).toBeVisible();
  for (const name of ['公司巡检', '定点巡视', '停止点见证点']) {
    await expect(page.getByRole('heading', { name })).toBeVisible();
  }
  await page.getByRole('button', { name: '重新加载' }).click();
  await expect(page.getByRole('button', { name: '重新加载' })).toBeHidden();
  await page.getByRole('button', { name: '查看更多' }).first().click();
  await expect(page.getByPlaceholder('请输入构件名称/质检项', { exact: true })).toHaveValue('1号楼');
  await page.goBack();

  await field.fill('基坑');
  await field.press('Enter');
  await page.getByRole('button', { name: '查看更多' }).click();
  await expect(page.getByPlaceholder('定点巡视')).toHaveValue('基坑');
  await expect(page.getByText('巡视点名称: 基坑东侧').nth(3)).toBeVisible();
  await page.goBack();

  await field.fill('没有这样的东西');
  await field.press('Enter');
  await expect(page.getByText('很抱歉，没有找到相关的内容')).toBeVisible();
});
