/*
 * Walks through the enterprise pages for plans, buildings, reports, design and news. Each test
 * enters through the same helper, acts as a user would, and compares the screen with fixed sample
 * data or with figures requested from the server at that moment. Replies are delayed, replaced or
 * made to fail for chosen paths, to check races, errors and long lists. Such a setting has to be
 * in place before the action that sends the request.
 */
import type { Page } from '@playwright/test';
import type { InternalNode } from '../src/services/dashboards/internalPlans';
import { addPhoto, button, heading, notice, press } from './billSteps';
import { checkAccess, expect, type Server, test } from './fixtures';

/**
 * The signature of the fixture that opens a page for an account, written out so that the helper
 * below can take it as a parameter.
 */
type As = (account: string, project?: string) => Promise<Page>;

/** Opens the home page of the enterprise, starting from the project in which a member begins. */
const openEnterprise = async (as: As, account = 'zhoumin') => {
  const page = await as(account, '云栖湖一期');
  await button(page, '组织').click();
  await page.getByText('示例地产').last().click();
  await expect(heading(page, '计划跟踪')).toBeVisible();
  return page;
};

/**
 * Exact names matter here, because some labels are part of longer ones. The looser helper below
 * also accepts patterns, for buttons whose names carry figures or states.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const named = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const back = (page: Page) => button(page, '返回').last().click();
/**
 * A click toggles a checkbox. Naming an option that is already selected therefore removes it, and
 * some tests use this to swap one project for another.
 */
const pick = async (page: Page, ...names: string[]) => {
  for (const name of names) await page.getByRole('checkbox', { name, exact: true }).first().click();
};

/** Confirms the choice in a sheet or pane above the page. */
const confirm = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).click();

/**
 * Expected figures are read from the server itself, so the tests do not depend on how many sample
 * nodes fall into the current month.
 */
const ask = async <T>(server: Server, path: string) => (await (await server.as('zhoumin', '104'))(path)).json<T>();

test('a department sees the state of its nodes, explains a delay, and finishes a node', async ({ as, server }) => {
  test.slow();
  const page = await openEnterprise(as);
  // The name of the tile contains its figure, and removing everything except digits leaves the
  // number. This works as long as the tile shows a single number, since '3/25' would become 325.
  const count = async () => Number((await named(page, /^内控节点/).innerText()).replace(/\D/g, ''));
  // The figure loads after the page, so it is polled until it is plausible. Without this wait, the
  // value kept for the comparison at the end could be one from before loading.
  await expect.poll(count).toBeGreaterThan(20);
  const before = await count();
  await named(page, /^内控节点/).click();
  await expect(heading(page, '待办内控节点')).toBeVisible();
  await expect(page.getByText('云栖湖_一期_一标段')).toBeVisible();
  await checkAccess(page);

  // The wheel scrolls whatever lies under the pointer, so the pointer is first placed over the
  // list.
  await page.mouse.move(200, 500);
  // A locator is resolved anew at each use. This one finds the first unfinished node of the name,
  // whichever card that is at the time.
  const late = named(page, '任务完成 样板间验收').first();
  // Each round scrolls 500 pixels and looks for the button for 300 milliseconds, until it appears.
  await expect(async () => {
    await page.mouse.wheel(0, 500);
    await expect(late).toBeVisible({ timeout: 300 });
  }).toPass();
  await named(page, '未完成反馈 样板间验收').first().click();
  await expect(heading(page, '未完成任务反馈')).toBeVisible();
  await checkAccess(page);
  // Completing the empty form must be refused with a message, and the same is tried with the photo
  // form below.
  await press(page, '完成');
  await expect(page.getByText('请填写未完成原因').first()).toBeVisible();
  await page.getByRole('radio', { name: '受上游部门原因未完成' }).click();
  await page.getByRole('textbox', { name: '原因说明' }).fill('等待精装移交');
  await press(page, '完成');

  await named(page, '现场照片 样板间验收').first().click();
  await press(page, '完成');
  await expect(page.getByText('请填写描述信息或图片').first()).toBeVisible();
  await addPhoto(page, [90, 140, 90]);
  await press(page, '完成');
  await expect(heading(page, '待办内控节点')).toBeVisible();
  await named(page, /^样板间验收/)
    .first()
    .click();
  await expect(page.getByText('受上游部门原因未完成')).toBeVisible();
  await expect(page.getByText('等待精装移交')).toBeVisible();
  await expect(button(page, '查看照片')).toBeVisible();
  await checkAccess(page);
  await back(page);

  // The server refuses the first attempt to finish the node. The page must say so and keep the
  // button, since the second attempt, with the same steps, has to succeed.
  await server.fail('/plan/2301/plans/tasks/completed/:id', { status: 403, body: { code: 'ACTION_ACCESS_DENIED' } });
  await late.click();
  await expect(page.getByText('是否确定任务完成?')).toBeVisible();
  await press(page, '确定');
  await expect(notice(page, '权限不足')).toBeVisible();
  await late.click();
  await press(page, '确定');
  await expect(named(page, '任务完成 样板间验收')).toHaveCount(1);
  // The card of the finished node stays, so that no other node of this name takes its place.
  await expect(named(page, /^样板间验收.*(按时|逾期)完成/)).toBeVisible();
  await back(page);
  // Exactly one node was finished, so the tile must fall by one from the figure kept at the start.
  // The poll allows for the time it takes to load.
  await expect.poll(count).toBe(before - 1);
});

test('a contractor finds a building, shows it and finishes one of its nodes', async ({ as }) => {
  test.slow();
  const page = await openEnterprise(as);
  await button(page, '在建项目').click();
  await button(page, '云栖湖').click();
  await button(page, '一期').click();
  await checkAccess(page);
  await button(page, '内控信息 一标段').click();
  await expect(heading(page, '内控节点列表')).toBeVisible();
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 500);
    // The list of the segment has to offer a change of the completion date, but the button may lie
    // further down, so it is searched for by scrolling as in the first test.
    await expect(named(page, /^修改完成时间/).first()).toBeVisible({ timeout: 300 });
  }).toPass();
  await back(page);
  await button(page, '楼栋信息 一标段').click();
  await button(page, '1号楼').click();
  await expect(page.getByText('桩基开工一级节点')).toBeVisible();
  await checkAccess(page);
  await button(page, '查看节点信息').click();
  await expect(page.getByRole('status').getByText('120')).toBeVisible();
  await checkAccess(page);

  // The pattern is anchored at the start of the name. The button that finishes the node has the
  // same words at its end and so does not match.
  const roof = named(page, /^主体封顶/);
  await roof.scrollIntoViewIfNeeded();
  await roof.click();
  await button(page, '现场图片').click();
  await page.getByRole('textbox', { name: '描述信息' }).fill('屋面已浇筑');
  await addPhoto(page, [90, 90, 140]);
  await press(page, '完成');
  await expect(page.getByText('屋面已浇筑')).toBeVisible();
  // Once the description and photo are saved, the node no longer offers to add them.
  await expect(button(page, '现场图片')).toBeHidden();
  // The node is finished from its own page here, and the next one straight from its card in the
  // list. Both ways ask for a confirmation.
  await press(page, '任务完成');
  await confirm(page);
  await expect(heading(page, '楼栋节点列表')).toBeVisible();
  // The card stays and shows the result.
  await expect(roof.getByText(/^(按时|逾期)完成$/)).toBeVisible();
  await expect(button(page, '任务完成 主体封顶')).toBeHidden();
  await press(page, '任务完成 砌体完成');
  await confirm(page);
  await expect(button(page, '任务完成 砌体完成')).toBeHidden();
});

test('two users update a node: the first photo is kept, and overwriting a text needs a confirmation', async ({
  as,
}) => {
  const openRoof = async () => {
    const page = await openEnterprise(as);
    for (const name of ['在建项目', '云栖湖', '一期', '楼栋信息 一标段', '1号楼', '查看节点信息']) {
      await button(page, name).click();
    }
    await named(page, /^主体封顶/).click();
    return page;
  };
  const text = (page: Page) => page.getByRole('textbox', { name: '描述信息' });
  // The pages are opened one after the other, and both show the node before either has changed it.
  const [first, second] = [await openRoof(), await openRoof()];
  for (const page of [first, second]) await button(page, '现场图片').click();
  // The second form must be open before the first is saved. Otherwise it would load the new text,
  // and there would be no conflict to ask about.
  await expect(text(second)).toBeVisible();
  await text(first).fill('屋面已浇筑');
  await addPhoto(first, [90, 90, 140]);
  await press(first, '完成');
  await expect(first.getByText('屋面已浇筑')).toBeVisible();

  // The second user enters a text but no photo. Overwriting must replace the text and leave the
  // first user's photo in place.
  await text(second).fill('防水完成');
  await press(second, '完成');
  const question = second.getByRole('dialog', { name: '该记录已被他人修改，是否覆盖？' });
  await expect(question).toContainText('描述信息：屋面已浇筑');
  await question.getByRole('button', { name: '覆盖' }).click();
  await expect(second.getByText('防水完成')).toBeVisible();
  await expect(button(second, '查看照片')).toBeVisible();

  // The page of the first user is older than that.
  await press(first, '任务完成');
  await confirm(first);
  await expect(heading(first, '楼栋节点列表')).toBeVisible();
  await named(first, /^主体封顶/).click();
  await expect(first.getByText('防水完成')).toBeVisible();
});

test('buildings are found by their properties, even among five thousand', async ({ as, server }) => {
  const page = await openEnterprise(as);
  // The names run from 0号楼 to 4999号楼. Since pick compares whole names, 3号楼 does not also match
  // 13号楼.
  const buildings = Array.from({ length: 5000 }, (_, id) => ({ id, name: `${id}号楼` }));
  const stages = [{ name: '一期', segments: [{ name: '一标段', buildings }] }];
  await button(page, '楼栋检索').click();
  await checkAccess(page);
  await named(page, /^业态/).click();
  await pick(page, '住宅');
  await confirm(page);
  await expect(button(page, '删除 住宅')).toBeVisible();
  // With status 200 and a body, the helper for failures supplies a successful reply of the test's
  // own, here the large project.
  await server.fail('/rostavin-statistics/statistics/building/tree', {
    status: 200,
    body: [{ projectName: '大盘', stages }],
  });
  await named(page, /^楼栋/).click();
  for (const name of ['大盘', '一期', '一标段']) await button(page, name).click();
  await pick(page, '3号楼');
  const rows = page.getByRole('checkbox');
  // Far fewer checkboxes than buildings may be in the document, at the top of the list and again
  // at its end. A list that drew all 5000 rows would fail both checks.
  expect(await rows.count()).toBeLessThan(60);
  await page.mouse.move(200, 500);
  // One turn of a million pixels reaches the end of 5000 rows as long as a row takes no more than
  // 200 pixels.
  await page.mouse.wheel(0, 1_000_000);
  await expect(page.getByRole('checkbox', { name: '4999号楼' })).toBeVisible();
  expect(await rows.count()).toBeLessThan(60);
  await press(page, '确定');
  // The chosen building is listed with its project in front. It is removed again because it exists
  // only in the replaced reply, and the search then runs on the type of use alone.
  await button(page, '删除 大盘_3号楼').click();
  await press(page, '确定');
  await expect(page.getByText('当前节点:').first()).toBeVisible();
  await checkAccess(page);
  await back(page);
  // No sample building has that many floors, so the search must end with the message for an empty
  // result.
  await page.getByRole('textbox', { name: '地上层 起始楼层' }).fill('99');
  await press(page, '确定');
  await expect(page.getByText('很抱歉，没有找到相关的内容')).toBeVisible();
});

test('the figures of departments and teams match the nodes behind them', async ({ as, server }) => {
  test.slow();
  const page = await openEnterprise(as);
  await tab(page, '内控计划').click();
  const today = new Date();
  // Built from the local parts of the date, because toISOString would give the day in UTC, which
  // can differ around midnight. The month counts from 0, hence the 1 that is added.
  const day = (date: Date) =>
    [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');
  // The period runs from the first of this month to tomorrow. On the last day of a month the
  // constructor rolls over: 31 January plus one day gives 1 February.
  const period = `startTime=${day(new Date(today.getFullYear(), today.getMonth(), 1))}&endTime=${day(
    new Date(today.getFullYear(), today.getMonth(), today.getDate() + 1),
  )}`;
  // The size asks for up to 999 nodes in one reply, because the tests compare the length of the
  // list with the figure on the page.
  const nodes = async (filter: string) =>
    (await ask<{ content: InternalNode[] }>(server, `/plan/statistic/planTasks/taskNodeInfo?size=999&${filter}`))
      .content;

  const department = named(page, /^工程管理部 完成率/);
  await department.click();
  await checkAccess(page);
  const shown = async (label: string) => Number((await page.getByText(label).last().innerText()).replace(/\D/g, ''));
  const counted = await nodes(`responsibleDepts=501&${period}`);
  // The number is looked for in the parent element of the label, since the same digits may occur
  // elsewhere on the page.
  await expect(page.getByText('计划节点数').locator('..').getByText(String(counted.length))).toBeVisible();
  // Nodes count as finished on time only in the state FINISHED; the total above includes every
  // state.
  expect(await shown('按时完成数')).toBe(counted.filter(({ state }) => state === 'FINISHED').length);

  // The reply for the first project arrives after the one for the second.
  await server.delay('/plan/statistic/planTasks/deptStatistics', 2500);
  await button(page, '项目').click();
  await pick(page, '云栖湖');
  await confirm(page);
  await button(page, '项目').click();
  // The first project is still selected, so naming it again removes it, and just the second one
  // remains.
  await pick(page, '云栖湖', '澄江府');
  await confirm(page);
  await expect(page.getByText('暂无数据')).toBeVisible();
  // By the end of this wait, the late reply for the first project has had time to arrive. The page
  // must still show the empty result of the second, not the figures of a project that is no longer
  // selected.
  await page.waitForTimeout(2500);
  await expect(page.getByText('暂无数据')).toBeVisible();

  await button(page, '项目').click();
  // The same swap in the other direction: the second project is removed and the first is selected
  // again.
  await pick(page, '澄江府', '云栖湖');
  await confirm(page);
  await button(page, '工程管理部').click();
  await expect(heading(page, '工程管理部')).toBeVisible();
  // The query is written by hand, so the Chinese project name has to be encoded. If no node
  // matched, the pattern below would become '^undefined' and the test would fail.
  const first = (await nodes(`responsibleDepts=501&projectNames=${encodeURIComponent('云栖湖')}&${period}`))[0];
  await expect(named(page, new RegExp(`^${first?.name}`)).first()).toBeVisible();
  await back(page);

  await tab(page, '项目团队完成率').click();
  await named(page, /^云栖湖/).click();
  await named(page, /^工程经理 完成率/).click();
  // The label also occurs on the page opened earlier, so the last one is used, and the total is
  // checked against the server's list for the same role and project.
  await expect(
    page
      .getByText('计划节点数')
      .last()
      .locator('..')
      .getByText(String((await nodes(`roleId=72&projectIds=2301&${period}`)).length)),
  ).toBeVisible();
  await back(page);

  await tab(page, '管理报表').click();
  await expect(page.getByText('请先设置过滤条件再查看管理报表')).toBeVisible();
  await button(page, '部门').click();
  await pick(page, '营销部');
  await confirm(page);
  await expect(named(page, /^(开盘准备|预售许可证|样板房开放)/).first()).toBeVisible();
  // A press on the visible part of a filter at the edge scrolls the whole filter into view, with the selected option.
  const states = button(page, '状态');
  const { x = 0, y = 0 } = (await states.boundingBox()) ?? {};
  await expect(states).not.toBeInViewport({ ratio: 1 });
  // The mouse is used directly because a locator's click would first scroll the filter into view
  // by itself and so hide what is tested. Ten pixels from its corner lies in the part that is
  // visible.
  await page.mouse.click(x + 10, y + 10);
  await pick(page, '进行中');
  await confirm(page);
  await expect(states).toBeInViewport({ ratio: 1 });
});

test('in a weekly stage report, a department reports once, a photo is replaced, the garage is filled in', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await openEnterprise(as);
  await button(page, '运营分析').click();
  await expect(page.getByText('请先选择分期')).toBeVisible();
  await checkAccess(page);
  await button(page, '分期').click();
  // Choosing the stage takes effect at once here, without a confirmation.
  await pick(page, '一期');
  for (const title of ['内控计划进展情况', '工程施工进展情况', '职能部门成果完成情况']) {
    await expect(heading(page, title)).toBeVisible();
  }
  // Planned work is not shown as done.
  await expect(button(page, '一标段(建工一公司)')).toHaveCount(2);
  await button(page, '一标段(建工一公司)').last().click();
  await expect(page.getByText(/进行中\s+计划完成日期：/).first()).toBeVisible();
  await button(page, '填报 工程管理部').click();
  await expect(page.getByText('部门：工程管理部')).toBeVisible();
  await checkAccess(page);
  // Spaces alone must count as empty.
  await page.getByRole('textbox', { name: '本周完成内容' }).fill('   ');
  await press(page, '填报');
  await expect(page.getByText('填报内容不能为空').first()).toBeVisible();
  await page.getByRole('textbox', { name: '本周完成内容' }).fill('完成三层验收');
  await server.loseReply('/rostavin-statistics/weekly/report/project/2301/responsible/depts/501');
  // Browsers repeat a request by themselves only on a connection that was used before. Otherwise the user presses
  // again.
  await expect(async () => {
    // The button is gone once the report has been accepted, so it is pressed only while it is
    // visible. Each round then gives the finished report five seconds to appear.
    if (await button(page, '填报').isVisible()) await press(page, '填报');
    await expect(button(page, '工程管理部')).toBeVisible({ timeout: 5000 });
  }).toPass();
  // A report that has been accepted must not be offered for filling in again, even though its
  // reply was disturbed.
  await expect(button(page, '填报 工程管理部')).toBeHidden();
  await button(page, '工程管理部').click();
  await expect(page.getByText('完成三层验收')).toBeVisible();

  // All reports are about the same stage.
  await tab(page, '车库').click();
  // The stage was chosen on the first tab, and this tab must show its garage without asking again.
  await expect(page.getByText('顶板施工')).toBeVisible();
  await press(page, '填报');
  await checkAccess(page);
  await page.getByRole('textbox', { name: '请输入施工状态' }).first().fill('顶板完成');
  // One area is changed and another removed before a single save. Afterwards the new state must be
  // visible and the text of the removed area gone.
  await button(page, '删除 B区').click();
  await press(page, '保存');
  await expect(page.getByText('顶板完成')).toBeVisible();
  await expect(page.getByText('底板防水')).toBeHidden();

  await tab(page, '运营统计').click();
  // The reply is a list, and its first item supplies both the percentage and the state that the
  // page must show. The period is the current year, up to the first day of the next.
  const [item] = await ask<{ projectState: string; completedRatio: number }[]>(
    server,
    `/rostavin-statistics/statistics/project/2301/operation?startTime=${new Date().getFullYear()}-01-01&endTime=${new Date().getFullYear() + 1}-01-01`,
  );
  await expect(page.getByText(`${item?.completedRatio}%`)).toBeVisible();
  // The reply for another stage arrives when that stage is no longer selected.
  await server.delay('/rostavin-statistics/statistics/project/2302/operation', 2500);
  // The other stage is selected and left again before its delayed reply arrives. After the wait,
  // the percentage of the first stage must still be there.
  await button(page, '云栖湖-一期').last().click();
  await pick(page, '二期');
  await button(page, '云栖湖-二期').last().click();
  await pick(page, '一期');
  await page.waitForTimeout(2500);
  await expect(page.getByText(`${item?.completedRatio}%`)).toBeVisible();
  await named(page, new RegExp(`^${item?.projectState}`)).click();
  await expect(page.getByText('1号楼')).toBeVisible();
  await checkAccess(page);
});

test('design and news have their own tabs, and each figure loads separately', async ({ as, server }) => {
  const page = await openEnterprise(as);
  // One figure fails to load while its neighbours appear normally. Pressing its reload button must
  // then fetch that figure without a second failure.
  await server.fail('/pellov-business/contractPlanning/statistics/cost');
  await tab(page, '设计看板').click();
  await expect(page.getByText('128.50')).toBeVisible();
  await named(page, /重新加载$/).click();
  await expect(page.getByText('12.50')).toBeVisible();
  await button(page, '云栖湖').click();
  await expect(page.getByText('一期设计计划')).toBeVisible();
  await tab(page, '设计单位').click();
  await expect(page.getByText('乙设计院')).toBeVisible();

  await tab(page, '资讯').click();
  const warnings = named(page, /【设备离线预警信息】因"停电"，1号塔吊、2号升降机暂时离线/);
  await warnings.click();
  await expect(page.getByText('离线原因：').first()).toBeVisible();
  // The moving text stays in one line.
  const heights = await warnings.locator('div').evaluateAll((parts) => parts.map(({ scrollHeight }) => scrollHeight));
  expect(Math.max(...heights)).toBeLessThan(60);
});

test('a user who may only read is offered no actions', async ({ as }) => {
  const page = await openEnterprise(as, 'heqiang');
  await named(page, /^内控节点/).click();
  await expect(page.getByText('暂无数据')).toBeVisible();
  await back(page);
  await named(page, /^楼栋节点/).click();
  // The nodes must be visible before the missing button is checked. On a page that is still
  // loading, the button would be absent for everybody.
  await expect(named(page, /^主体封顶|^十层结构完成/).first()).toBeVisible();
  await expect(named(page, /^任务完成/)).toBeHidden();
});

test('a message about a plan opens the list of open nodes, with all its actions', async ({ as }) => {
  const page = await as('zhoumin', '云栖湖一期');
  await button(page, '消息').click();
  await named(page, '样板间验收已逾期').first().click();
  await expect(heading(page, '待办内控节点')).toBeVisible();
  await expect(named(page, /^任务完成/).first()).toBeVisible();
  // Going back must return to the list of messages, from which the second message is opened. That
  // one concerns a building, so it leads to a different list.
  await page.goBack();
  await named(page, '1号楼主体封顶已到期').first().click();
  await expect(heading(page, '待办楼栋节点')).toBeVisible();
  await expect(named(page, /^任务完成/).first()).toBeVisible();
});
