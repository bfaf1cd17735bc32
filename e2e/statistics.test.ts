import type { Page } from '@playwright/test';
import { button, card, heading, notice, press } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

/** The charts of the current tab, which are in a page of their own. */
const charts = (page: Page) => page.locator('iframe:visible').contentFrame();
const chart = (page: Page, title: string) =>
  charts(page)
    .locator('section')
    .filter({ has: charts(page).getByRole('heading', { name: title }) });

const openStatistics = async (page: Page) => {
  await button(page, '统计分析').click();
  await expect(chart(page, '按时整改完成率')).toBeVisible();
};

test('a number in a chart opens its bills, for all firms or for one', async ({ as }) => {
  const page = await as('wangjian');
  await openStatistics(page);
  await checkAccess(page);
  const titles = ['问题趋势', '问题状态分布', '问题等级分布', '责任单位分布', '按时整改完成率'];
  await expect(charts(page).getByRole('heading')).toHaveText(titles);
  const accepted = chart(page, '问题状态分布').getByRole('button', { name: /^已验收/ });
  const count = Number((await accepted.innerText()).replace(/\D/g, ''));
  await expect(chart(page, '问题状态分布').getByRole('img')).toHaveAccessibleName(
    new RegExp(`已验收的数据是${count}\\D`),
  );

  // The second half of a double tap does nothing.
  await accepted.dblclick();
  await expect(heading(page, '质检问题1')).toBeVisible();
  await expect(card(page)).toHaveCount(count);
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

test('charts accept two dates in any order, can fill the screen, and are saved as pictures', async ({ as, server }) => {
  const page = await as('zhanggong');
  await server.fail('/quality/2001/stats/flawTrend');
  await button(page, '统计分析').click();
  await expect(notice(page, '获取问题趋势失败')).toBeVisible();

  await button(page, '近7天').click();
  const today = new Date();
  const month = [today.getFullYear(), String(today.getMonth() + 1).padStart(2, '0')];
  for (const [end, day] of [
    ['开始日期', today.getDate() > 1 ? today.getDate() : 2],
    ['结束日期', 1],
  ]) {
    await page.getByRole('button', { name: String(end) }).click();
    // A sheet ignores presses for a moment after it has opened.
    await page.waitForTimeout(400);
    await page
      .getByRole('dialog')
      .last()
      .getByRole('button', { name: new RegExp(`^${day}(日|$)`) })
      .click();
    await button(page, '确定').click();
  }
  await page.keyboard.press('Escape');
  await expect(
    page.getByRole('button', { name: new RegExp(`^${month.join('')}\\d\\d - ${month.join('')}01$`) }),
  ).toBeVisible();
  await expect(chart(page, '问题趋势')).toContainText(`${month.join('-')}-01 至 ${month.join('-')}`);

  // If the numbers of a firm cannot be loaded, the chart must not show its name above those of all firms.
  await server.fail('/quality/2001/stats/flawStatusDistribution');
  const firm = chart(page, '问题状态分布').getByRole('combobox', { name: '责任单位' });
  await firm.selectOption('建工一公司');
  await expect(notice(page, '获取问题状态分布图失败')).toBeVisible();
  await expect(firm).toHaveValue('0');

  await chart(page, '问题状态分布').getByRole('button', { name: '全屏' }).dblclick();
  await expect(charts(page).getByRole('heading')).toHaveText(['问题状态分布']);
  await charts(page).getByRole('button', { name: '关闭', exact: true }).click();
  await chart(page, '问题状态分布').getByRole('button', { name: '分享' }).click();
  const download = page.waitForEvent('download');
  await button(page, '保存至相册').click();
  expect((await download).suggestedFilename()).toMatch(/^看板统计分析\d+\.png$/);
  await expect(notice(page, '已保存至相册')).toBeVisible();
});

test('charts follow a filter that was chosen without a network as soon as the network is back', async ({ as }) => {
  const page = await as('zhanggong');
  await openStatistics(page);
  await page.context().setOffline(true);
  await button(page, '近7天').click();
  await page.getByRole('radio', { name: '近30天' }).click();
  await expect(notice(page, '获取')).toBeVisible();
  await page.context().setOffline(false);
  await expect(chart(page, '问题趋势').getByRole('button', { name: '展开全部 30 项' })).toBeVisible();
});

test('a floor is reported when it is completed, by users with the right', async ({ as, server }) => {
  const page = await as('zhangjian');
  await server.fail('/statistic/2001/imageProgress');
  await button(page, '楼栋形象进度').click();
  await page.getByRole('button', { name: '加载失败' }).click();
  await expect(page.getByText('（18/27）')).toBeVisible();
  await checkAccess(page);
  await page.context().setOffline(true);
  await button(page, '刷新').click();
  await expect(page.getByText('暂无网络，请稍后重试')).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByText('暂无网络，请稍后重试')).toBeHidden();
  await button(page, '进度填报').first().click();
  await expect(heading(page, '一标段进度填报')).toBeVisible();
  await checkAccess(page);
  await expect(button(page, '18层')).toBeDisabled();
  await server.fail('/statistic/2001/imageProgress/completed', { body: {} });
  await button(page, '19层').click();
  await press(page, '确定');
  await expect(notice(page, '操作失败！')).toBeVisible();
  await button(page, '19层').click();
  await press(page, '确定');
  await expect(button(page, '19层')).toBeDisabled();
  await page.goBack();
  await expect(page.getByText('（19/27）')).toBeVisible();
  await button(page, '查看完成时间').click();
  await expect(page.getByText('19层')).toBeVisible();
  await expect(page.getByText(/^完成时间:\d{4}-\d\d-\d\d$/)).toHaveCount(19);
  await checkAccess(page);

  await page.goBack();
  await page.goBack();
  await button(page, '形象进度').click();
  await expect(page.getByText('19F', { exact: true })).toBeVisible();

  const reviewer = await as('wangjian');
  await button(reviewer, '楼栋形象进度').click();
  await expect(reviewer.getByText('（19/27）')).toBeVisible();
  await expect(button(reviewer, '进度填报')).toBeHidden();
});

test('the design statistics follow the selected phase', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '设计统计').click();
  await expect(charts(page).getByRole('heading', { name: '问题专业分布' })).toBeVisible();
  const total = charts(page).getByText(/^共\d+个/);
  const ofAllPhases = await total.innerText();
  await button(page, '全部阶段').click();
  await page.getByRole('radio', { name: '施工图' }).click();
  await expect(total).not.toHaveText(ofAllPhases);
  await button(page, '全部版本').click();
  await expect(page.getByRole('radio', { name: '施工图第1版' })).toBeVisible();
});
