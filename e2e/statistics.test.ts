import type { Page } from '@playwright/test';
import { button, card, heading } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

/** The charts of the tab that is shown; they stand in a page of their own. */
const charts = (page: Page) => page.locator('iframe:visible').contentFrame();
const chart = (page: Page, title: string) =>
  charts(page)
    .locator('section')
    .filter({ has: charts(page).getByRole('heading', { name: title }) });

const openStatistics = async (page: Page) => {
  await button(page, '统计分析').click();
  await expect(chart(page, '按时整改完成率')).toBeVisible();
};

test('a number of a chart leads to its bills, of all firms or of one', async ({ as }) => {
  const page = await as('wangjian');
  await openStatistics(page);
  await checkAccess(page);
  const titles = ['问题趋势', '问题状态分布', '问题等级分布', '责任单位分布', '按时整改完成率'];
  await expect(charts(page).getByRole('heading')).toHaveText(titles);
  await expect(chart(page, '问题状态分布').getByRole('img')).toHaveAccessibleName(/待复查的数据是8/);

  await chart(page, '问题状态分布').getByRole('button', { name: '已验收 4' }).click();
  await expect(heading(page, '质检问题1')).toBeVisible();
  await expect(card(page)).toHaveCount(4);
  await page.goBack();

  const firm = (title: string) => chart(page, title).getByRole('combobox', { name: '责任单位' });
  await firm('问题趋势').selectOption('建工一公司');
  await button(page, '近7天').click();
  await page.getByRole('radio', { name: '近30天' }).click();
  await expect(chart(page, '问题趋势').getByRole('button', { name: '展开全部 30 项' })).toBeVisible();
  await expect(firm('问题趋势')).toHaveValue('200');
  await expect(firm('问题状态分布')).toHaveValue('0');

  await page.getByRole('tab', { name: '安全' }).click();
  await expect(chart(page, '隐患类型分布').getByRole('button', { name: /^现场防护/ })).toBeVisible();
  await chart(page, '责任单位分布')
    .getByRole('button', { name: /^待整改/ })
    .click();
  await expect(card(page).first()).toContainText(/待整改|已超期/);
});
