/*
 * Exercises the picking of people on a trial page that is pushed straight onto the client's
 * navigation, without going through a real task. The tests open the picker with one of the trial
 * page's buttons, search or browse in it, and then read the result back from the trial page as a
 * count or as buttons that remove a person. The second half covers failed and late replies of the
 * server, and a list that is too long to render whole.
 */
import type { Page } from '@playwright/test';
import { press } from './billSteps';
import { expect, test } from './fixtures';

const firms = '/pmbasic/projects/:projectId/coperationCorps/list';

/**
 * The exact match matters: '组织' would otherwise also find '组织展开', and '一人' would find '不分组一人'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const person = (page: Page, name: string) => page.getByRole('checkbox', { name });
const search = (page: Page, words: string) => page.getByRole('searchbox').fill(words);
const chosen = (page: Page, count: number) => expect(page.getByText(`已选 ${count} 人`)).toBeVisible();

const openTrial = async (page: Page) => {
  // The callback runs in the browser, so it cannot use variables of this file and reaches the
  // client's storage through the global object.
  await page.evaluate(() => {
    const { storage } = globalThis as unknown as { storage: { pushNext(navigation: null, name: string): void } };
    storage.pushNext(null, 'PeopleTrialPage');
  });
  await chosen(page, 0);
};

test('a person is selected with three presses, and stays selected while others are searched', async ({ as }) => {
  const page = await as('zhanggong');
  await openTrial(page);

  await button(page, '组织展开').click();
  await button(page, '建工一公司').click();
  await person(page, '李工').click();
  await button(page, '确定').click();
  await chosen(page, 1);

  await button(page, '组织').click();
  await expect(button(page, '删除 李工')).toBeVisible();
  await search(page, 'wangjian');
  await person(page, '王监').click();
  // The new words replace the old ones, so 王监 is no longer searched for but has to stay selected.
  // With 李工 from the first visit, the count ends at 1 + 2 = 3.
  await search(page, '0031');
  await person(page, '张检').click();
  await search(page, '没有这个人');
  await expect(page.getByText('未搜索到相关用户')).toBeVisible();
  await button(page, '确定').click();
  await chosen(page, 3);

  // The list of inspecting members contains one of the three.
  await button(page, '检查成员').click();
  await expect(person(page, '张检')).toBeChecked();
  await person(page, '孙检').click();
  await search(page, '张');
  // 张检 was already checked, so this press removes him. The count is 3 + 1 - 1 = 3 again, which is
  // why the names are checked as well.
  await person(page, '张检').click();
  await button(page, '确定').click();
  await chosen(page, 3);
  for (const name of ['孙检', '李工', '王监']) await expect(page.getByText(name)).toBeVisible();
});

test('a task can be delegated to one person, but never to the user', async ({ as }) => {
  const page = await as('zhanggong');
  await openTrial(page);

  await button(page, '不分组一人').click();
  await expect(page.getByRole('radio', { name: '赵工' })).toBeVisible();
  // A count of 0 also holds for a list that is still empty, so the line before waits for a person
  // who must be there.
  await expect(page.getByRole('radio', { name: '张工' })).toHaveCount(0);
  await search(page, '张');
  await expect(page.getByRole('radio')).toHaveCount(1);
  await search(page, '赵');
  // One press selects the person and closes the page.
  await page.getByRole('radio', { name: '赵工' }).click();
  await expect(button(page, '删除 建工一公司-赵工')).toBeVisible();

  await button(page, '一人').click();
  await page.getByRole('radio', { name: '李工' }).click();
  await expect(button(page, '删除 建工一公司-李工')).toBeVisible();
  // The second choice replaces the first, so the count is 1 and not 2.
  await chosen(page, 1);
});

test('people who could not be loaded can be requested again, and a late reply does not replace others', async ({
  as,
  server,
}) => {
  const page = await as('zhanggong');
  await openTrial(page);

  // Other pages also load the firms, so the fault stays.
  await server.fail(firms, { always: true });
  await button(page, '协作单位').click();
  await expect(page.getByText('加载失败')).toBeVisible();
  await server.clearFaults();
  await page.getByRole('button', { name: '加载失败' }).click();
  await expect(button(page, '监理公司')).toBeVisible();
  await button(page, '返回').last().click();

  // This fault is not set to stay, so the second request succeeds without clearing it.
  await server.fail('/admin/depts/all');
  await button(page, '组织').click();
  await expect(button(page, '项目协作单位人员')).toBeVisible();
  await page.getByRole('button', { name: '重新加载' }).click();
  await expect(button(page, '示例建设集团')).toBeVisible();
  await button(page, '返回').last().click();

  const inspectors = '/statistic/projectInspections/:projectId/members';
  await server.delay(inspectors, 1500);
  // The wait starts before the press and is awaited only after the firms are opened. The delayed
  // reply thus arrives while another list is shown, and the last check proves that the firms are
  // still there.
  const late = page.waitForResponse(/projectInspections\/2001\/members/);
  await button(page, '检查成员').click();
  await expect(page.getByRole('heading', { name: '人员' })).toBeVisible();
  await button(page, '返回').last().click();
  await button(page, '协作单位').click();
  await late;
  await expect(button(page, '监理公司')).toBeVisible();
});

test('five thousand people can be searched and selected with few rows in the page', async ({ as }) => {
  const page = await as('zhanggong');
  await openTrial(page);
  await button(page, '五千人').click();
  await expect(person(page, '赵伟伟 13900000000')).toBeVisible();
  // Only the rows near the visible part are rendered, so the number of checkboxes stays small
  // however long the list is.
  expect(await page.getByRole('checkbox').count()).toBeLessThan(60);

  await search(page, '13900004999');
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  await press(page, '全选');
  await search(page, '');
  // The first press selected the single match. This one has to extend the selection to the whole
  // list, not undo it.
  await press(page, '全选');
  await press(page, '确定');
  await chosen(page, 5001);
});
