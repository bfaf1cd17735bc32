/*
 * Plays the life of patrol records through the client, with a separate page for each person
 * involved. A record is created on a form that opens the choice for the next missing field by
 * itself, then passes between inspector, responsible person and reviewer, whose buttons appear and
 * vanish with its state. Since all of them share one server, each step relies on the one before
 * it, and a page left open has to reopen the record to see another person's change. Records are
 * found again by their description, so each test writes texts of its own or uses one that exists
 * beforehand.
 */
import type { Page } from '@playwright/test';
import { addPhoto, button, heading, notice, press, row } from './billSteps';
import { checkAccess, expect, keeps, logIn, test } from './fixtures';
import { confirm, findNetwork, longTimeout, loseNetwork } from './offlineSteps';

const openPatrols = async (page: Page) => {
  await button(page, '公司巡检').click();
  await expect(heading(page, '公司巡检')).toBeVisible();
  await checkAccess(page);
};

const create = async (page: Page, kind: string) => {
  await button(page, '新建').click();
  await page.getByRole('menuitem', { name: kind }).click();
  await expect(heading(page, kind)).toBeVisible();
  await checkAccess(page);
};

/**
 * For a field whose choice is not open yet. Where the form opens the next choice by itself, the
 * tests click the option directly.
 */
const choose = async (page: Page, field: string, option: string) => {
  await row(page, field).click();
  await page.getByRole('radio', { name: option }).click();
};

/** Selects a place in the open panel. */
const choosePlace = async (page: Page, building: string) => {
  await page.getByRole('radio', { name: building }).click();
  await press(page, '确定');
};

const refusal = (page: Page) => page.getByRole('dialog', { name: '数据校验失败' });

/** Checks which missing fields the refusal names, and returns to the form. */
const expectMissing = async (page: Page, ...titles: string[]) => {
  // Each title is searched as part of the text, so punctuation can be included to check more:
  // 图片，标段 requires the two to be neighbours, and a final 。 requires the field to end the list.
  for (const title of titles) await expect(refusal(page)).toContainText(title);
  await refusal(page).getByRole('button', { name: '确定' }).click();
};

/**
 * The two dots stand for the kind, so 质量巡检, 安全巡检 and 其他巡检 all match. The description becomes part
 * of a regular expression and must not contain special characters.
 */
const card = (page: Page, description: string) =>
  page.getByRole('button', { name: new RegExp(`^..巡检 .*${description}`) });

/**
 * The title depends on the kind of patrol, so callers must pass it for anything but a quality
 * patrol.
 */
const openPatrol = async (page: Page, description: string, title = '质量巡检详情') => {
  await card(page, description).click();
  await expect(heading(page, title)).toBeVisible();
  await checkAccess(page);
};

/** Finds a text on the opened page, because the list below it still exists. */
const seen = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).first();

/**
 * Only texts that consist entirely of one of these words count, so descriptions that mention them
 * are ignored. The list runs from the newest step to the oldest.
 */
const steps = (page: Page) => page.getByRole('list', { name: '处理记录' }).getByText(/^(检查|整改|复查)$/);

test('a finding of a patrol is recorded, rectified, sent back and closed', async ({ as, server }) => {
  // Three people work one after the other.
  test.slow();
  const inspector = await as('zhangjian');
  await openPatrols(inspector);
  await create(inspector, '质量巡检');
  // Submitting the empty form first shows every required field at once.
  await press(inspector, '提交');
  await expectMissing(inspector, '以下数据必须按要求填写：', '图片，标段', '部位', '检查项', '问题描述', '整改信息');

  await addPhoto(inspector, [160, 90, 60]);
  // The choice for the next missing field opens by itself.
  await inspector.getByRole('radio', { name: '一标段' }).click();
  // The panel for the place is already open here, because choosing the section opened it. The same
  // happens with 检查项 next, which is left without a choice.
  await choosePlace(inspector, '1号楼');
  await expect(heading(inspector, '检查项')).toBeVisible();
  await button(inspector, '返回').click();
  // A place belongs to its section, so it is cleared with it and does not come back. If the user changes a choice,
  // nothing opens by itself.
  await choose(inspector, '标段', '二标段');
  await choose(inspector, '标段', '一标段');
  // After the section was changed by hand, the panel has to be opened by hand, too.
  await row(inspector, '部位').click();
  await choosePlace(inspector, '1号楼');
  await button(inspector, '选择检查项').click();
  await inspector.getByText('主体结构').click();
  await inspector.getByText('钢筋保护层').click();
  // The checkpoint fills in its standard, the section its people.
  await expect(inspector.getByLabel('问题描述')).toHaveValue('梁底露筋');
  await expect(inspector.getByLabel('整改要求')).toHaveValue('凿除后修补');
  await expect(row(inspector, '责任人')).toContainText('李工');
  await expect(row(inspector, '检查单位')).toContainText('业主工程部');
  // Replaces the text that came with the checkpoint. All later steps find the record by this
  // description.
  await inspector.getByLabel('问题描述').fill('二层临边缺护栏');
  await press(inspector, '提交');
  await expect(notice(inspector, '提交成功')).toBeVisible();
  await card(inspector, '二层临边缺护栏').getByText('单据详情').click();
  await expect(heading(inspector, '质量巡检详情')).toBeVisible();
  const sent = (await server.requests()).find(
    ({ path }) => path === '/statistic/2001/projectInspections/qualityInspections',
  );
  // The user picked names, but the server must receive ids. The severity was never touched, so
  // GENERAL is what the form starts with, and the people and the company follow from the section.
  expect(JSON.parse(sent?.body ?? '')).toMatchObject({
    segmentId: 1,
    buildingId: 11,
    qualityCheckpointId: 101,
    description: '二层临边缺护栏',
    flawLevel: 'GENERAL',
    responsibleUserId: 41,
    constructionCompanyId: 200,
    reviewers: [{ userId: 51, userName: '王监' }],
    files: [{ objectId: expect.any(String) }],
  });

  // The pages of all three people stay open, as the record returns to each of them later.
  const responsible = await as('ligong');
  await openPatrols(responsible);
  await openPatrol(responsible, '二层临边缺护栏');
  for (const text of ['待整改', '基本信息', '一标段', '1号楼', '钢筋保护层', '凿除后修补']) {
    await expect(seen(responsible, text)).toBeVisible();
  }
  await button(responsible, '整改').click();
  await expect(heading(responsible, '整改回复')).toBeVisible();
  await checkAccess(responsible);
  await press(responsible, '提交');
  await expectMissing(responsible, '整改情况描述。');
  await responsible.getByLabel('整改情况描述').fill('护栏已补齐');
  await press(responsible, '提交');
  await expect(notice(responsible, '提交成功')).toBeVisible();
  // The page below is updated, too.
  await expect(seen(responsible, '待复查')).toBeVisible();
  // The newest step comes first: the answer stands above the check that created the record.
  await expect(steps(responsible)).toHaveText(['整改', '检查']);
  await expect(button(responsible, '整改')).toBeHidden();

  const reviewer = await as('wangjian');
  await openPatrols(reviewer);
  await openPatrol(reviewer, '二层临边缺护栏');
  await button(reviewer, '复查').click();
  await expect(heading(reviewer, '问题复查')).toBeVisible();
  await reviewer.getByLabel('复查情况描述').fill('仍有缺口');
  // With this switch the review sends the record back instead of closing it, and then a new
  // deadline is required.
  await reviewer.getByRole('switch', { name: '需要整改' }).click();
  await press(reviewer, '问题退回');
  await expectMissing(reviewer, '整改期限');
  await button(reviewer, '整改期限 增加').click();
  await press(reviewer, '问题退回');
  await expect(notice(reviewer, '提交成功')).toBeVisible();
  await expect(seen(reviewer, '待整改')).toBeVisible();

  // This page still shows the state from before the review. Opening the record again brings the
  // new one, and with it the button 整改.
  await button(responsible, '返回').click();
  await openPatrol(responsible, '二层临边缺护栏');
  await button(responsible, '整改').click();
  await responsible.getByLabel('整改情况描述').fill('已加固');
  await press(responsible, '提交');
  await expect(notice(responsible, '提交成功')).toBeVisible();

  await button(reviewer, '返回').click();
  await openPatrol(reviewer, '二层临边缺护栏');
  await button(reviewer, '复查').click();
  await reviewer.getByLabel('复查情况描述').fill('合格');
  await press(reviewer, '问题关闭');
  await expect(notice(reviewer, '提交成功')).toBeVisible();
  await expect(seen(reviewer, '已关闭')).toBeVisible();
  // Two full rounds, read from the end: check, rectification, review that sent it back,
  // rectification, review that closed it.
  await expect(steps(reviewer)).toHaveText(['复查', '整改', '复查', '整改', '检查']);
  await expect(button(reviewer, '复查')).toBeHidden();
});

test('a hazard of a patrol can be saved as a draft, survives a restart, and shows everything filled in', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('zhangjian');
  await openPatrols(page);
  await create(page, '安全巡检');
  await choose(page, '标段', '一标段');
  // Each choice opens the one for the next missing field, even in the second half of a row.
  for (const name of ['施工现场', '现场防护']) await page.getByRole('radio', { name }).click();
  // These items are checkboxes, so choosing one does not close the panel as a radio button does.
  // It needs 确定.
  await page.getByRole('checkbox', { name: '临边防护' }).click();
  await button(page, '确定').click();
  await expect(page.getByLabel('问题描述')).toHaveValue('临边无防护栏杆');
  await page.getByLabel('问题描述').fill('四层临边无栏杆');
  // A draft may be incomplete: saving works without a photo, while submitting the same record
  // below is refused for it.
  await press(page, '保存');
  await expect(notice(page, '保存成功')).toBeVisible();

  // The creator continues the draft.
  await card(page, '四层临边无栏杆').click();
  await expect(heading(page, '编辑安全巡检')).toBeVisible();
  await expect(row(page, '隐患类型')).toContainText('现场防护');
  await expect(row(page, '责任人')).toContainText('李工');
  await press(page, '提交');
  // The full stop shows that the photo is the last field missing, so the other required values
  // survived in the draft.
  await expectMissing(page, '图片。');
  await addPhoto(page, [90, 120, 150]);
  await choose(page, '部位', '2号楼');
  await button(page, '确定').click();
  await choose(page, '隐患程度', '较大');
  await row(page, '抄送人').click();
  await page.getByPlaceholder('请输入用户名称或者手机号码').fill('王五');
  await page.keyboard.press('Enter');
  await page.getByRole('checkbox', { name: '王五' }).click();
  await button(page, '确定').click();
  await page.getByLabel('整改要求').fill('今日装好');
  // Waits until the last text typed is stored. A reload before that could lose it and make the
  // test fail at random.
  await expect.poll(() => keeps(page, '今日装好')).toBe(true);

  await page.reload();
  await page.getByText('恢复', { exact: true }).click();
  await expect(heading(page, '编辑安全巡检')).toBeVisible();
  // The photo must come back with the restored form, not only the texts.
  await expect(button(page, '查看照片')).toBeVisible();
  // Only the sending of a record fails, reading is not affected. The server's reason has to appear
  // in the notice, and the second attempt succeeds with the form as it was, without filling it in
  // again.
  await server.fail('/statistic/:projectId/projectInspections/:inspectionType', {
    method: 'POST',
    status: 400,
    body: { message: '该标段已停工' },
  });
  await press(page, '提交');
  await expect(notice(page, '提交失败! 该标段已停工')).toBeVisible();
  await press(page, '提交');
  await expect(notice(page, '提交成功')).toBeVisible();

  await openPatrols(page);
  // Draft, refused attempt and final submission must end as a single record.
  await expect(card(page, '四层临边无栏杆')).toHaveCount(1);
  await openPatrol(page, '四层临边无栏杆', '安全巡检详情');
  // Mixes values chosen before the draft was saved, values added before the restart, and the unit
  // that the user never entered.
  const filledIn = ['待整改', '一标段', '施工现场', '2号楼', '现场防护', '临边防护', '今日装好', '较大', '业主工程部'];
  for (const text of filledIn) await expect(seen(page, text)).toBeVisible();
  await expect(page.getByText('王五')).toBeVisible();
});

test('the next record of a round starts with the place of the last one, and the filter finds them', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('zhangjian');
  await openPatrols(page);
  await create(page, '其他巡检');
  await choose(page, '标段', '二标段');
  // The choice of 检查项 is open already, because the section was the last field missing before it.
  await page.getByRole('radio', { name: '文明施工' }).click();
  await page.getByLabel('问题描述').fill('裸土未覆盖');
  await button(page, '整改期限 增加').click();
  await press(page, '提交并创建下一个');
  await expect(notice(page, '提交成功')).toBeVisible();
  await expect(page.getByLabel('问题描述')).toHaveValue('');
  // Section and people are carried over to the next record, while the description and the deadline
  // start afresh.
  await expect(row(page, '标段')).toContainText('二标段');
  await expect(row(page, '责任人')).toContainText('李工');
  // Severity and deadline have to be chosen again, and are sent as chosen.
  await expect(row(page, '隐患程度')).toContainText('一般');
  // With the section already filled in, no choice opens by itself, so this one is opened through
  // its row.
  await choose(page, '检查项', '文明施工');
  await page.getByLabel('问题描述').fill('道路积水');
  await button(page, '整改期限 增加').click();
  // The network is lost during this record, which is sent when it returns.
  await loseNetwork(page);
  await press(page, '提交并创建下一个');
  // Without a network the client asks before it keeps the form. Here the answer replaces the
  // default of confirm, which would look for 确认.
  await confirm(page, '暂无网络，是否存入待同步单据？', '存入');
  await expect(notice(page, '已存入待同步单据，有网络后自动提交')).toBeVisible();
  await expect(page.getByLabel('问题描述')).toHaveValue('');
  // Nothing is pressed after this: the waiting form must be sent by the client itself.
  await findNetwork(page);
  const ask = await server.as('zhangjian');
  // Asks the server anew on each poll. The expected array has one element, so the poll passes only
  // if the record arrived exactly once, with a deadline.
  const found = async () => {
    const { content } = (await ask('/statistic/2001/projectInspections?size=50')).json<{
      content: { description: string }[];
    }>();
    return content.filter(({ description }) => description === '道路积水');
  };
  await expect
    .poll(found, longTimeout)
    .toMatchObject([{ flawLevel: 'GENERAL', lastRectificationDate: expect.any(Number) }]);

  // Even a single changed field is enough for the client to ask before the form is left.
  await page.getByLabel('问题描述').fill('半句');
  await button(page, '返回').click();
  await expect(page.getByRole('dialog', { name: '是否放弃新建单据？' })).toBeVisible();
  await button(page, '放弃新建').click();

  const filter = page.getByRole('tab', { name: '筛选' });
  await filter.click();
  await button(page, '关闭').click();
  // Closing the panel without a choice must not leave the filter marked as active.
  await expect(filter).toHaveAttribute('aria-selected', 'false');
  await filter.click();
  // Conditions of different groups apply together: kind, state and relation to the user.
  for (const name of ['其他巡检', '待整改', '与我相关']) await page.getByRole('checkbox', { name }).click();
  await button(page, '确定').click();
  await expect(card(page, '裸土未覆盖')).toBeVisible();
  // Pages below the current one may keep such texts, so only visible ones are counted.
  await expect(page.getByText('质量巡检').filter({ visible: true })).toHaveCount(0);

  await card(page, '裸土未覆盖').click();
  await press(page, '删除');
  const question = page.getByRole('dialog', { name: '是否确认删除？' });
  await expect(question).toContainText('删除当前数据后，数据不可恢复哦！');
  await question.getByRole('button', { name: '删除' }).click();
  await expect(notice(page, '删除成功')).toBeVisible();
  await expect(heading(page, '公司巡检')).toBeVisible();
  await expect(card(page, '裸土未覆盖')).toBeHidden();
});

test('a responsible person delegates the rectification, and the colleague does it', async ({ as, browser, server }) => {
  test.slow();
  const responsible = await as('ligong');
  await openPatrols(responsible);
  // This record exists on the server beforehand and is not created by the test.
  await openPatrol(responsible, '梁底保护层不足，1号点位');
  await button(responsible, '整改').click();
  await press(responsible, '任务分派');
  await expect(heading(responsible, '任务分派')).toBeVisible();
  await button(responsible, '项目协作单位人员').click();
  await button(responsible, '建工一公司').click();
  await responsible.getByText('王五').click();
  await button(responsible, '分派').click();
  await expect(notice(responsible, '提交成功')).toBeVisible();
  await expect(seen(responsible, '王五')).toBeVisible();
  // Delegating hands the task over completely: the person who delegated it can no longer answer.
  await expect(button(responsible, '整改')).toBeHidden();

  // The colleague goes through the real login and chooses company and project by hand, where the
  // other users get a prepared page from the fixture.
  const colleague = await browser.newPage({ baseURL: server.phoneUrl });
  await colleague.goto('/');
  await logIn(colleague, 'wangwu');
  await button(colleague, '示例建设集团').click();
  await colleague.getByRole('button', { name: '滨江花园一期' }).click();
  await openPatrols(colleague);
  await openPatrol(colleague, '梁底保护层不足，1号点位');
  await button(colleague, '整改').click();
  await colleague.getByLabel('整改情况描述').fill('护栏已补齐');
  await press(colleague, '提交');
  // The answer of the delegate counts like that of the responsible person and moves the record on
  // to its review.
  await expect(seen(colleague, '待复查')).toBeVisible();
});
