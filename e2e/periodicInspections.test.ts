/*
 * Takes problems found in inspections through their steps, with several users logged in side by
 * side, each on a page of their own. An inspector records a problem, the contractor rectifies it
 * (整改), the supervisor reviews it (复查) and the inspector confirms it (问题确认); after a rejection the
 * examiner also has to approve it (复核). The helpers start a step from a problem's card, fill in
 * the form and wait until it closes, so that the next user finds the step stored. The last tests
 * cover a draft that outlives a logout, and a web module that starts a problem.
 */
import type { Page } from '@playwright/test';
import { addPhoto, button, card, heading, notice, press, refusal, row } from './billSteps';
import { checkAccess, expect, keeps, logIn, test } from './fixtures';

const openInspection = async (page: Page, tile: string, name: string | RegExp) => {
  await button(page, tile).click();
  await expect(heading(page, `${tile}问题清单`)).toBeVisible();
  // Several inspections can match the name or pattern, and a click on more than one match would
  // fail, so the first is taken.
  await page.getByRole('button', { name }).first().click();
  await expect(page.getByRole('tab', { name: '待整改' })).toBeVisible();
};

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

const say = (page: Page, text: string) => page.getByLabel('现场情况描述').fill(text);

/** The form closes when the server has stored it. */
const closes = (page: Page) => expect(page.getByLabel('现场情况描述')).toBeHidden();

/**
 * Submits the open form, which asks for confirmation first. Returning only after the form has
 * closed lets another user's page reload at once and find the new state.
 */
const submit = async (page: Page) => {
  await press(page, '提交');
  await dialog(page, '是否确认提交？').getByRole('button', { name: '确定' }).click();
  await closes(page);
};

const confirm = async (page: Page) => {
  await press(page, '合格');
  // The button in the dialog has the same name as the one on the form, so it is looked up inside
  // the dialog.
  await dialog(page, '是否确认合格？').getByRole('button', { name: '合格' }).click();
  await closes(page);
};

/** The steps that a card offers. */
const steps = (page: Page, description: string) =>
  page.getByRole('button', { name: new RegExp(`^\\+ .* ${description}$`) });

/** Loads the list again, because another user has changed it, and starts the step that the newest card offers. */
const take = async (page: Page, step: string, description: string) => {
  await page.getByRole('button', { name: '刷新' }).last().click();
  // After a rejection, more than one card can carry the same description, so the first match is
  // used.
  await button(page, `+ ${step} ${description}`).first().click();
  await expect(page.getByRole('group', { name: '处理内容' })).toContainText(description);
};

const rectify = async (page: Page, description: string) => {
  await take(page, '整改', description);
  await say(page, '已剔凿修补');
  await submit(page);
};

/**
 * Reviews a rectification. With isGood set to false the problem goes back to the contractor, who
 * must rectify it again before the next review.
 */
const review = async (page: Page, description: string, isGood = true) => {
  await take(page, '复查', description);
  await say(page, isGood ? '复查合格' : '仍有露筋');
  if (!isGood) {
    // The switch starts at "good", so one press marks the review as failed. Only then does the
    // form show the deadline for the next rectification.
    await page.getByRole('switch', { name: '复查合格' }).click();
    await expect(row(page, '整改期限')).toBeVisible();
  }
  await submit(page);
};

/**
 * Ends a step that is decided with 合格 instead of 提交, which are 问题确认 and 复核 here.
 */
const settle = async (page: Page, step: string, description: string) => {
  await take(page, step, description);
  await say(page, '同意关闭');
  await confirm(page);
};

test('a problem of a monthly inspection goes through all its steps after it is submitted', async ({ as, server }) => {
  // Triples the time limit, because several users log in and work one after the other.
  test.slow();
  const found = '二层梁底露筋';
  const inspector = await as('zhangjian');
  await server.fail('/admin/depts/memberslist', { status: 500, always: true });
  await button(inspector, '月检').click();
  await expect(heading(inspector, '月检问题清单')).toBeVisible();
  await checkAccess(inspector);
  const newest = await inspector.getByRole('button', { name: /^\d+年\d+月月检 ?new/ }).textContent();
  // The button's text is the inspection's name followed by a "new" mark, so the part before "new"
  // is the plain name. It is used below to find the same inspection on other pages.
  const name = newest?.split('new')[0]?.trim() ?? '';
  await button(inspector, `+检查问题 ${name}`).click();
  await expect(heading(inspector, '新增检查问题')).toBeVisible();
  await checkAccess(inspector);
  // An empty form names its missing fields together. The responsible unit is not among them yet,
  // because it is asked for only once its type is chosen.
  await press(inspector, '提交');
  for (const text of ['请选择问题类型!', '请选择责任单位类型!', '请选择检查项!', '请填写现场情况描述!']) {
    await expect(refusal(inspector, text)).toBeVisible();
  }
  // The fields are pressed in the wrong order on purpose: the unit type needs a category, and the
  // check item needs a unit type.
  await row(inspector, '责任单位类型').click();
  await expect(inspector.getByText('请先选择问题类别')).toBeVisible();
  await row(inspector, '问题类别').click();
  await inspector.getByRole('radio', { name: '质量' }).click();
  await row(inspector, '检查项').click();
  await expect(inspector.getByText('请先选择责任单位')).toBeVisible();
  await row(inspector, '责任单位类型').click();
  await inspector.getByRole('radio', { name: '施工单位' }).click();
  await press(inspector, '提交');
  await expect(refusal(inspector, '请选择责任单位!')).toBeVisible();
  // The text is used as a pattern. The lookahead keeps it from matching 责任单位类型, which begins with
  // the same words.
  await row(inspector, '责任单位(?!类型)').click();
  await inspector.getByRole('radio', { name: '建工一公司' }).click();
  await row(inspector, '检查项').click();
  await expect(heading(inspector, '检查项目')).toBeVisible();
  await button(inspector, '保护层厚度').click();
  await say(inspector, found);
  await addPhoto(inspector, [120, 90, 60]);
  // The members cannot be loaded, so no one is suggested. The inspector then confirms the problem.
  await expect(row(inspector, '确认人')).toContainText('请选择');
  await submit(inspector);

  // Before it is submitted, the problem offers no steps.
  await inspector.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  const contractor = await as('ligong');
  await openInspection(contractor, '月检', new RegExp(`^${name}`));
  // The card has to be there before the steps are counted, since a list that is still loading
  // would also show none.
  await expect(card(contractor, found)).toContainText('待整改');
  await expect(steps(contractor, found)).toHaveCount(0);
  // This submits the inspection's problems of one category, not a single form, so the category is
  // asked for before the confirmation.
  await button(inspector, '提交').click();
  await inspector.getByRole('radio', { name: '质量' }).click();
  await dialog(inspector, '是否确认提交？').getByRole('button', { name: '确定' }).click();
  await expect(notice(inspector, '提交成功')).toBeVisible();

  await take(contractor, '整改', found);
  await press(contractor, '提交');
  await expect(refusal(contractor, '请填写现场描述情况！')).toBeVisible();
  await say(contractor, '已剔凿修补');
  await submit(contractor);
  const supervisor = await as('wangjian');
  await openInspection(supervisor, '月检', new RegExp(`^${name}`));
  // The failed review sends the problem round once more: rectify, review again, and only then can
  // the inspector confirm it.
  await review(supervisor, found, false);
  await rectify(contractor, found);
  await review(supervisor, found);
  // The step is written out instead of using settle, to see that 合格 is refused while the
  // description is empty.
  await take(inspector, '问题确认', found);
  await press(inspector, '合格');
  await expect(refusal(inspector, '请填写现场描述情况！')).toBeVisible();
  await say(inspector, '同意关闭');
  await confirm(inspector);
  await expect(card(inspector, found)).toContainText('已关闭');
  await expect(steps(inspector, found)).toHaveCount(0);
});

test('a closed problem that is rejected goes through its steps again, back to the person who rejected it', async ({
  as,
}) => {
  test.slow();
  const found = '1号楼4层电梯井口防护缺失';
  // Matches a monthly inspection whose name is followed by the responsible person and not by the
  // "new" mark, so one that has been submitted already.
  const committed = /^\d+年\d+月月检 ?责任人/;
  const examiner = await as('zhanggong');
  await openInspection(examiner, '月检', committed);
  await take(examiner, '驳回', found);
  await press(examiner, '提交');
  await expect(refusal(examiner, '请填写驳回描述')).toBeVisible();
  await say(examiner, '防护松动');
  // A rejection is sent without a confirming dialog, so the submit helper would wait here in vain.
  await press(examiner, '提交');
  await closes(examiner);
  await expect(card(examiner, found).filter({ hasText: '已驳回' }).first()).toBeVisible();

  const [contractor, supervisor, inspector] = [await as('ligong'), await as('wangjian'), await as('zhangjian')];
  for (const page of [contractor, supervisor, inspector]) await openInspection(page, '月检', committed);
  await rectify(contractor, found);
  await review(supervisor, found);
  await settle(inspector, '问题确认', found);
  // In the first test the inspector's confirmation closed the problem. After a rejection it goes
  // on to the examiner who rejected it.
  await settle(examiner, '复核', found);
  await card(examiner, found).filter({ hasText: '已关闭' }).first().click();
  await expect(heading(examiner, '检查问题')).toBeVisible();
  await expect(examiner.getByRole('list', { name: '处理记录' })).toContainText('复核人');
  await checkAccess(examiner);
  // The records shown first belong to the new round. The reason for the rejection is in those of
  // the original one.
  await row(examiner, '原流程信息').click();
  await expect(examiner.getByRole('list', { name: '处理记录' })).toContainText('防护松动');
});

test('a quarterly inspection has no categories, and its closed problems are not examined', async ({ as }) => {
  test.slow();
  const inspector = await as('zhangjian');
  await button(inspector, '季检').click();
  await inspector.getByRole('button', { name: /^\+检查问题/ }).click();
  await expect(row(inspector, '问题类别')).toBeHidden();
  await row(inspector, '责任单位类型').click();
  await inspector.getByRole('radio', { name: '项目公司' }).click();
  // There is only one unit of this type, so there is no choice.
  await expect(row(inspector, '责任单位(?!类型)')).toBeHidden();
  await row(inspector, '检查项').click();
  await button(inspector, '图纸会审').click();
  await say(inspector, '会审记录缺签字');

  // The inspector confirms the problem, unless another person is selected.
  await expect(row(inspector, '确认人')).toContainText('张检');
  await row(inspector, '确认人').click();
  await expect(heading(inspector, '选择确认人')).toBeVisible();
  await checkAccess(inspector);
  await inspector.getByRole('searchbox').fill('没有此人');
  await expect(inspector.getByText('暂无搜索结果')).toBeVisible();
  // Clearing the search brings back the departments, through which the person is then found.
  await inspector.getByRole('searchbox').fill('');
  await button(inspector, '示例建设集团').click();
  await inspector.getByRole('radio', { name: /张工/ }).click();
  await expect(row(inspector, '确认人')).toContainText('张工');
  await row(inspector, '确认人').click();
  await expect(inspector.getByText('最近使用')).toBeVisible();
  const last = inspector.getByRole('radio', { name: '张工' });
  await expect(last).toBeChecked();
  // Pressing the person who is already checked still finishes the choice and returns to the form.
  await last.click();
  await submit(inspector);
  await inspector.getByRole('button', { name: /季检 ?new/ }).click();
  await expect(card(inspector, '会审记录缺签字')).toContainText('待整改');

  const examiner = await as('zhanggong');
  await openInspection(examiner, '季检', /季检 ?责任人/);
  await expect(card(examiner, '1号楼4层电梯井口防护缺失')).toContainText('已关闭');
  // The same examiner could reject a closed problem of a monthly inspection, but here its card
  // offers no step.
  await expect(steps(examiner, '1号楼4层电梯井口防护缺失')).toHaveCount(0);
});

test('an unfinished rectification is still there after the next login', async ({ loggedIn }) => {
  const found = '1号楼1层剪力墙保护层厚度不足';
  const page = await loggedIn('ligong');
  await openInspection(page, '月检', /^\d+年\d+月月检 ?责任人/);
  await take(page, '整改', found);
  await say(page, '已剔凿，待浇筑');
  // The draft is stored some time after the typing, so a reload before that would lose it.
  await expect.poll(() => keeps(page, '已剔凿，待浇筑')).toBe(true);
  await page.reload();
  await expect(page.getByText('恢复提示')).toBeVisible();
  // Escape closes the question without discarding the draft, which is offered again after the next
  // login.
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: '我的' }).click();
  await press(page, '退出登录');
  await press(page, '退出');
  await logIn(page, 'ligong');
  // The rights of the inspections are not loaded yet.
  await page.getByText('恢复', { exact: true }).click();
  await expect(page.getByLabel('现场情况描述')).toHaveValue('已剔凿，待浇筑');
  await submit(page);
});

test('a web module starts a problem, and is informed when it is recorded', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '桥接演示').click();
  const module = page.locator('iframe').last().contentFrame();
  await expect(module.getByRole('status')).toHaveText(/^已连接客户端/);
  await module.getByLabel('方法').fill('createSeasonProblem');
  const config = { traceId: 6051, description: '来自模块的问题', files: [{ objectId: 'ob-1', name: '现场.png' }] };
  // The parameters are sent as JSON text with the problem under "config". Its description and
  // photo must appear in the form that opens.
  await module.getByLabel('参数').fill(JSON.stringify({ config }));
  await module.getByRole('button', { name: '调用' }).click();
  await expect(page.getByLabel('现场情况描述')).toHaveValue('来自模块的问题');
  await expect(button(page, '查看照片')).toBeVisible();
  await row(page, '责任单位类型').click();
  await page.getByRole('radio', { name: '项目公司' }).click();
  await row(page, '检查项').click();
  await button(page, '图纸会审').click();
  await submit(page);
  // The module's call is answered with the id of the stored problem, so the result is checked
  // after the form was submitted.
  await expect(module.getByRole('list', { name: '结果' }).getByRole('listitem').first()).toContainText('"id"');
});
