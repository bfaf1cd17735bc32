import { button, press, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

test('how far a floor is gets reported, and taken back by whoever did', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '形象进度').click();
  await expect(page.getByRole('button', { name: '已封顶' }).first()).toBeVisible();
  await checkAccess(page);
  await button(page, '新建').click();
  await press(page, '提交');
  await expect(page.getByText('进度描述，进度状态，检查项，楼栋楼层。')).toBeVisible();
  await page.getByRole('dialog').getByRole('button').last().click();
  await page.getByRole('textbox', { name: '进度描述' }).fill('模板已拆除');
  await row(page, '进度状态').click();
  await page.getByText('进行中', { exact: true }).last().click();
  await row(page, '检查项').click();
  await button(page, '底板浇筑').click();
  await row(page, '楼栋楼层').click();
  await button(page, '2层').first().click();
  await press(page, '提交');
  await page.getByRole('button', { name: '模板已拆除' }).click();
  await expect(page.getByText('1号楼_2层')).toBeVisible();
  await button(page, '删除').click();
  await button(page, '删除').last().click();
  await expect(page.getByRole('button', { name: '已封顶' }).first()).toBeVisible();
  await expect(page.getByText('模板已拆除')).toBeHidden();
});
