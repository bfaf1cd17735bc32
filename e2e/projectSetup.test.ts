import type { Page } from '@playwright/test';
import { button, heading, press, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

const fill = async (page: Page, values: Record<string, string>) => {
  for (const [name, text] of Object.entries(values)) await page.getByRole('textbox', { name }).fill(text);
};

const choose = async (page: Page, field: string, option: string) => {
  await row(page, field).click();
  await page.getByRole('radio', { name: option }).click();
};

test('one person sets a project up from nothing, and work can begin in it', async ({ loggedIn }) => {
  test.slow();
  const page = await loggedIn('chenxi', '云杉里');
  await button(page, '云杉里').first().click();
  await expect(heading(page, '项目列表')).toBeVisible();
  await button(page, '创建项目').click();
  await expect(heading(page, '项目基本信息')).toBeVisible();
  await checkAccess(page);
  await press(page, '保存');
  await expect(page.getByRole('alert').getByText('请先编辑必填字段，再保存！').first()).toBeVisible();
  await fill(page, { 分期编码: 'P2', 分期名称: '二', 项目名称: '云杉里' });
  await choose(page, '项目业态', '住宅');
  await choose(page, '区域', '上海');
  await choose(page, '所属组织', '示例置业');
  await press(page, '保存');
  await expect(page.getByText('分期名称长度需要在2和20之间！')).toBeVisible();
  await fill(page, { 分期名称: '云杉里二期' });
  await press(page, '保存');
  await expect(heading(page, '项目列表')).toBeVisible();

  await button(page, '编辑 云杉里二期').click();
  await expect(heading(page, '项目中心')).toBeVisible();
  await checkAccess(page);
});
