/*
 * Sets up projects through the screens of the app and checks that the result can be used for real
 * work. The small helpers each cover one screen change and wait for the heading or row that proves
 * it, so a test can chain them without pauses. The long first test builds its data in order: firms
 * before their members, buildings before the section, and all of these before the first quality
 * problem. The other two cover a tenant without projects and the editing of an existing project.
 */
import type { Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import {
  addPhoto,
  button,
  card,
  chooseCheckpoint,
  choosePerson,
  heading,
  notice,
  openBill,
  openBills,
  press,
  rectify,
  row,
} from './billSteps';
import { checkAccess, expect, logIn, test } from './fixtures';

const refusal = (page: Page, text: string) => page.getByRole('alert').getByText(text).first();

/**
 * Names match as part of a label, so a key must fit exactly one text box on the screen, or
 * Playwright refuses to fill it.
 */
const fill = async (page: Page, values: Record<string, string>) => {
  for (const [name, text] of Object.entries(values)) await page.getByRole('textbox', { name }).fill(text);
};

/**
 * No confirmation is pressed, so selecting the radio button has to close the choice and return to
 * the form by itself.
 */
const choose = async (page: Page, field: string, option: string) => {
  await row(page, field).click();
  await page.getByRole('radio', { name: option }).click();
};

/**
 * The heading is awaited first, otherwise the access check could run on the screen that is just
 * being left.
 */
const arrive = async (page: Page, title: string) => {
  await expect(heading(page, title)).toBeVisible();
  await checkAccess(page);
};

/**
 * Works for rows whose label is also the heading of the screen behind them.
 */
const open = async (page: Page, title: string) => {
  await row(page, title).click();
  await arrive(page, title);
};

/**
 * The title is that of the screen to return to, not of the one being left.
 */
const goBack = async (page: Page, title: string) => {
  await button(page, '返回').click();
  await expect(heading(page, title)).toBeVisible();
};

const openProjects = async (page: Page) => {
  await button(page, '项目').click();
  await button(page, '项目中心').click();
  await expect(heading(page, '项目列表')).toBeVisible();
};

/**
 * Meets two refusals on the way to a stored project: first with an empty form, then with the name
 * "二", whose single character is below the minimum of 2. What appears after the last save is left
 * to the caller, because it differs: the project list in one test, the new project itself in
 * another.
 */
const createProject = async (page: Page, name: string) => {
  await button(page, '创建项目').click();
  await arrive(page, '项目基本信息');
  await press(page, '保存');
  await expect(refusal(page, '请先编辑必填字段，再保存！')).toBeVisible();
  await fill(page, { 分期编码: 'P2', 分期名称: '二', 项目名称: '云杉里' });
  await choose(page, '项目业态', '住宅');
  await choose(page, '区域', '上海');
  await choose(page, '所属组织', '示例置业');
  await press(page, '保存');
  await expect(refusal(page, '分期名称长度需要在2和20之间！')).toBeVisible();
  await fill(page, { 分期名称: name });
  await press(page, '保存');
};

/**
 * Expects the list of firms to be open and ends there too, so calls can follow one another. The
 * last check waits until the firm is listed with its role.
 */
const addFirm = async (page: Page, firm: string, part: string) => {
  await button(page, '新建').click();
  await expect(heading(page, '选择合作单位')).toBeVisible();
  await row(page, firm).click();
  await page.getByRole('radio', { name: part }).click();
  await expect(row(page, `${firm} ${part}`)).toBeVisible();
};

/**
 * Expects the list of members by firm, and returns to it. Cutting the first digit turns
 * 13900000001 into 3900000001, which has ten digits instead of eleven and must be refused. The
 * corrected number then replaces it, while the account and the name stay as entered.
 */
const addMember = async (page: Page, firm: string, account: string, name: string, phone: string) => {
  await row(page, firm).click();
  await button(page, '新建').click();
  await fill(page, { 账号: account, 手机: phone.slice(1), 姓名: name });
  await press(page, '完成');
  await expect(refusal(page, '请填写正确格式的手机号')).toBeVisible();
  await fill(page, { 手机: phone });
  await row(page, '岗位名称').click();
  await row(page, '工程师').click();
  await press(page, '完成');
  await expect(row(page, name)).toBeVisible();
  await goBack(page, '项目成员');
};

test('one person sets up a new project, and work starts in it', async ({ as, ownPage, server }) => {
  test.slow();
  const page = await as('chenxi', '云杉里');
  await openProjects(page);
  await createProject(page, '云杉里二期');
  await button(page, '编辑 云杉里二期').click();
  await arrive(page, '项目设置');

  await open(page, '协作单位');
  await addFirm(page, '云杉建工', '施工单位');
  await addFirm(page, '云杉监理', '监理单位');
  // A department of the builder has only one possible role.
  await button(page, '新建').click();
  await row(page, '工程管理部').click();
  // The locator has no name on purpose: Playwright refuses to click if it matches several
  // elements, so this line also proves that a single role is offered.
  await page.getByRole('radio').click();
  await expect(page.getByRole('main').getByText('工程管理部')).toBeVisible();
  await expect(page.getByText('暂无内部协作单位')).toBeHidden();
  await goBack(page, '项目设置');

  // Members are added below a firm, so the firms from the step before must already exist.
  await open(page, '项目成员');
  await addMember(page, '云杉建工', 'shenjian', '沈建', '13900000001');
  await addMember(page, '云杉监理', 'qianjian', '钱监', '13900000002');
  await expect(row(page, '云杉监理 已有成员1人')).toBeVisible();
  await goBack(page, '项目设置');

  await open(page, '楼栋楼层');
  await button(page, '创建楼栋').click();
  await fill(page, { 楼栋编码: '01', 楼栋名称: '1号楼' });
  await press(page, '保存');
  await press(page, '快速创建楼层');
  // Twelve floors above ground and three below make the 15 that the row of the building shows
  // further down.
  await fill(page, { 地上楼层: '12', 地下楼层: '3' });
  // A reply without floors does not prove that there are any.
  await server.fail('/pmbasic/projects/:projectId/buildings/:buildingId/floors/batch', { status: 200, body: {} });
  await press(page, '确定');
  await expect(notice(page, '保存失败')).toBeVisible();
  // The fault was used up by the first attempt. The dialog is still open with its numbers, so
  // pressing again is enough.
  await press(page, '确定');
  await expect(row(page, '地下3层')).toBeVisible();
  await goBack(page, '楼栋楼层');
  await expect(row(page, '1号楼 已创建15个楼层')).toBeVisible();
  await button(page, '新建').click();
  await fill(page, { 楼栋编码: '02', 楼栋名称: '2号楼' });
  await press(page, '保存');
  await press(page, '稍后再创建');
  await expect(row(page, '2号楼 已创建0个楼层')).toBeVisible();
  await goBack(page, '项目设置');

  await open(page, '标段划分');
  await button(page, '创建标段').click();
  await fill(page, { 标段名称: '一标段', 标段简称: '一标' });
  await row(page, '对应楼栋').click();
  await page.getByRole('checkbox', { name: '1号楼' }).click();
  await press(page, '确定');
  await press(page, '保存');
  await expect(row(page, '一标段 1号楼')).toBeVisible();
  // A building belongs to one section only.
  await button(page, '新建').click();
  await row(page, '对应楼栋').click();
  // Seeing 2号楼 proves that the choice has loaded. Without it, the check that 1号楼 is hidden would
  // pass on an empty list.
  await expect(page.getByRole('checkbox', { name: '2号楼' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: '1号楼' })).toBeHidden();
  // Leaves the choice first and then the form, so this second section is never saved.
  await goBack(page, '标段详情');
  await press(page, '取消');
  await goBack(page, '项目设置');
  await goBack(page, '项目列表');

  await row(page, '云杉里二期').click();
  await expect(heading(page, '云杉里二期')).toBeVisible();
  await button(page, '质量检查').click();
  await button(page, '新建').click();
  await addPhoto(page, [90, 120, 60]);
  // There is only one place, so it is selected by itself.
  await chooseCheckpoint(page);
  await page.getByLabel('现场情况描述').fill('新项目露筋');
  // These are the firms and the members created above, so the choice also proves that the setup
  // reached the quality forms.
  await choosePerson(page, '责任人', '云杉建工', '沈建');
  await choosePerson(page, '复查人', '云杉监理', '钱监');
  await press(page, '提交');
  await expect(card(page, '新项目露筋')).toBeVisible();

  // The new members see only this project, and do their part in it.
  const [builder, supervisor] = [await ownPage(), await ownPage()];
  // The order matters: the builder has to rectify the problem before the supervisor opens it, or
  // the review would not be offered yet.
  for (const [colleague, account] of [
    [builder, 'shenjian'],
    [supervisor, 'qianjian'],
  ] as const) {
    await colleague.goto('/');
    await logIn(colleague, account);
    await openBills(colleague);
    await openBill(colleague, '新项目露筋');
    if (colleague === builder) await rectify(colleague, '已修补');
  }
  await expect(button(supervisor, '复查')).toBeVisible();
});

test('a tenant without any project can create the first one on the phone', async ({ ownPage, server }) => {
  const ask = await server.as('chenxi', '103');
  // Removes the project directly on the server before the login, so the client starts with an
  // empty tenant.
  await ask('/pmbasic/projects/2201', { method: 'DELETE' });
  const page = await ownPage();
  await page.goto('/');
  await logIn(page, 'chenxi');
  await createProject(page, '云杉里一期');
  // It is the only project, so it opens without a choice.
  await expect(heading(page, '云杉里一期')).toBeVisible();
});

test('a project keeps data that failed to load, gets a picture, and is only deleted from another project', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('chenxi', '云杉里');
  await openProjects(page);
  await button(page, '编辑 云杉里').click();
  await expect(heading(page, '项目设置')).toBeVisible();
  // This project is the one currently open, which is why deleting it is refused.
  await button(page, '删除').click();
  await expect(page.getByText('请先切换至其他项目')).toBeVisible();
  await button(page, '关闭').click();

  await row(page, '项目成员').click();
  await page.getByRole('searchbox').fill('陈曦');
  // The same person belongs to two firms, and the search must show one row for each of them.
  for (const firm of ['工程管理部', '示例置业'])
    await expect(row(page, `陈曦 项目经理 13800003003 ${firm}`)).toBeVisible();
  await goBack(page, '项目设置');

  await row(page, '云杉里').click();
  await arrive(page, '项目详情');
  // Set only after the detail screen has loaded, so the fault hits the request of the edit form.
  await server.fail('/pmbasic/projects/:projectId');
  await button(page, '编辑 更多信息').click();
  await expect(page.getByText('测试故障')).toBeVisible();
  // Without the loaded data, saving could overwrite stored values with empty fields, so the button
  // must not be there.
  await expect(button(page, '保存')).toBeHidden();
  await page.getByRole('button', { name: '重新加载' }).click();
  await fill(page, { 负责人: '陈曦' });
  await press(page, '保存');
  await expect(notice(page, '修改成功')).toBeVisible();
  // Only the person in charge was entered. The area, the address and the region must come through
  // the save unchanged.
  for (const text of ['陈曦', '86000㎡', '滨江路22号', '上海']) await expect(page.getByText(text)).toBeVisible();

  await row(page, '云杉里').click();
  await press(page, '更换图片');
  // The wait has to start before the click that opens the file dialog, or the event could be
  // missed. It is therefore awaited only afterwards.
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: '从相册选择' }).click();
  await (await dialog).setFiles([{ name: '效果.png', mimeType: 'image/png', buffer: sitePhoto([60, 120, 200]) }]);
  await press(page, '放大');
  await press(page, '确定');
  await expect(notice(page, '设置成功')).toBeVisible();
  await expect(heading(page, '项目详情')).toBeVisible();
});
