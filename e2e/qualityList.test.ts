import type { Page } from '@playwright/test';
import { card } from './billSteps';
import { expect, test } from './fixtures';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/** A problem is named after its place, such as "6层墙面空鼓". */
const cards = (page: Page) => card(page, /\d+层/);
/** The buttons on a card are named after the action and the bill. */
const onCard = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name} `) });

async function openBills(page: Page) {
  await button(page, '质量检查').click();
  await expect(heading(page, '质检问题')).toBeVisible();
}

test('drafts are deleted and submitted from their list, and the counts are updated', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openBills(page);
  const drafts = tab(page, '待提交');
  await drafts.click();
  await expect(drafts).toContainText('30');
  await expect(cards(page).first()).toContainText('6层线管弯曲半径过小');

  await onCard(page, '删除').first().click();
  await page.getByRole('dialog', { name: '是否确认删除？' }).getByText('删除', { exact: true }).click();
  await expect(page.getByText('删除成功')).toBeVisible();
  await expect(drafts).toContainText('29');
  await expect(cards(page).first()).toContainText('6层地砖空鼓');

  const submit = async () => {
    await onCard(page, '提交').first().click();
    const question = page.getByRole('dialog', { name: '是否提交该单据？' });
    await expect(question).toContainText('6层地砖空鼓');
    await question.getByRole('button', { name: '提交' }).click();
  };
  await server.fail('/quality/:projectId/qualityInspection/:id/commit');
  await submit();
  await expect(page.getByText('测试故障')).toBeVisible();
  await expect(cards(page).first()).toContainText('6层地砖空鼓');
  await submit();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(drafts).toContainText('28');
  await tab(page, '全部').click();
  await expect(cards(page).first()).toContainText('6层地砖空鼓');
});

test('each user finds their own open bills, and starts the next step from the card', async ({ as }) => {
  for (const [account, step, other] of [
    ['ligong', '整改', '复查'],
    ['wangjian', '复查', '整改'],
  ] as const) {
    const page = await as(account);
    await openBills(page);
    await tab(page, '待处理').click();
    await expect(onCard(page, step).first()).toBeVisible();
    await expect(onCard(page, other)).toHaveCount(0);
    await expect(button(page, '新建')).toHaveCount(0);
    await onCard(page, step).first().click();
    await expect(heading(page, step)).toBeVisible();
  }
});

test('hundreds of bills can be filtered, searched and scrolled', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openBills(page);
  await tab(page, '筛选').click();
  await page.getByRole('checkbox', { name: '已超期' }).click();
  await page.getByRole('checkbox', { name: '近7天' }).click();
  await button(page, '确定').click();
  const shown = cards(page).filter({ visible: true });
  await expect(shown.first()).toContainText('已超期');
  await expect(shown.filter({ hasNotText: '已超期' })).toHaveCount(0);

  // The list that was opened first starts again with its first page.
  const before = (await server.requests()).length;
  await tab(page, '全部').click();
  await cards(page).first().hover();
  // Each page has ten bills. Scrolling loads all pages up to the last one, and none of them twice.
  await expect(async () => {
    await page.mouse.wheel(0, 100_000);
    const asked = (await server.requests())
      .slice(before)
      .filter(({ path, query }) => path.endsWith('/qualityInventory/all') && !query.qcState);
    expect(asked.map(({ query }) => Number(query.page))).toEqual(Array.from({ length: 30 }, (_, index) => index));
  }).toPass({ intervals: [50] });

  await button(page, '搜索').click();
  const field = page.getByRole('searchbox');
  await field.fill('没有这样的问题');
  await field.press('Enter');
  await expect(page.getByText('很抱歉，没有找到相关的内容')).toBeVisible();
  await field.fill('空鼓');
  await field.press('Enter');
  await expect(page.getByRole('button', { name: /墙面空鼓/ }).first()).toBeVisible();
});

test('a checkpoint leads to its standard, its bills and a new bill', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page);
  await tab(page, '质检项目').click();
  await page.getByRole('searchbox').fill('绑扎');
  await button(page, '查看规范').click();
  await expect(heading(page, '钢筋绑扎')).toBeVisible();
  await expect(page.getByText('隐患程度：')).toBeVisible();
  await page.goBack();

  await page.getByRole('button', { name: /^钢筋绑扎/ }).click();
  await expect(cards(page).first()).toBeVisible();
  await button(page, '新建').last().click();
  await expect(heading(page, '新建质检问题')).toBeVisible();
  await expect(page.getByRole('button', { name: /^质检项目/ })).toContainText('钢筋绑扎');
  // The new bill starts with the values of the standard.
  await expect(page.getByRole('button', { name: /^隐患程度/ })).toContainText('较大');
});
