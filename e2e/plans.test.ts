import type { Page } from '@playwright/test';
import { addPhoto, button, heading, notice, press, row } from './billSteps';
import { checkAccess, expect, logIn, test } from './fixtures';

const openPlan = async (page: Page, way = '总计划') => {
  await button(page, '进度管理').click();
  await button(page, `${way} 总控计划`).click();
  await expect(heading(page, '总控计划')).toBeVisible();
};

const openNode = async (page: Page, name: string) => {
  await page.getByRole('button', { name }).first().click();
  await expect(page.getByText('基本信息')).toBeVisible();
};

test('a node is started, reported as late, and judged by its auditor', async ({ as, server }) => {
  test.slow();
  const page = await as('ligong', '滨江花园二期');
  await openPlan(page);
  await checkAccess(page);
  await openNode(page, '地下室顶板浇筑');
  await checkAccess(page);
  await button(page, '确认开始').click();
  await expect(page.getByRole('button', { name: /^开始时间/ })).toBeVisible();
  await addPhoto(page, [90, 140, 90]);
  await checkAccess(page);
  // The server stores the report, but the reply is lost. The client sends it again.
  await server.loseReply('/plan/2002/plans/latest/tasks/:id/trace', { always: true });
  await press(page, '提交');
  await expect(notice(page, '网络连接失败，请稍后重试')).toBeVisible();
  await server.clearFaults();
  await press(page, '提交');
  await expect(page.getByText('实际开始:', { exact: true })).toBeVisible();

  await button(page, '申请延期完成').click();
  await press(page, '完成');
  await expect(page.getByText('请选择未完成原因').first()).toBeVisible();
  await page.getByRole('checkbox', { name: '天气原因' }).click();
  await page.getByRole('textbox', { name: '请阐述原因' }).fill('连续降雨');
  await page.getByRole('textbox', { name: '整改措施' }).fill('增加班组');
  await page.getByRole('textbox', { name: '需协调任务' }).fill('协调泵车');
  await press(page, '完成');
  await expect(page.getByText('延期完成申请')).toBeVisible();
  await expect(page.getByText('天气原因')).toBeVisible();

  const auditor = await as('wangjian', '滨江花园二期');
  await openPlan(auditor);
  await openNode(auditor, '地下室顶板浇筑');
  await button(auditor, '退回').click();
  await press(auditor, '确定');
  await expect(auditor.getByText('评审意见，不能为空').first()).toBeVisible();
  await auditor.getByRole('textbox', { name: '审批意见' }).fill('请补充赶工计划');
  await press(auditor, '确定');
  await expect(auditor.getByText('请补充赶工计划')).toBeVisible();
  await expect(button(auditor, '退回')).toBeHidden();
});

test('a touch anywhere in a percentage selects it, so that typing replaces it', async ({ as }) => {
  const page = await as('ligong');
  await openPlan(page);
  await openNode(page, '一层墙柱施工');
  await button(page, '申请延期完成').click();
  const percent = page.getByRole('textbox', { name: /^进度完成百分比/ });
  for (const typed of ['60', '35']) {
    await percent.click({ position: { x: 5, y: 20 }, delay: 50 });
    await page.keyboard.type(typed);
    await expect(percent).toHaveValue(typed);
    await page.getByRole('textbox', { name: '整改措施' }).click();
  }
});

test('a finish that the auditor rejects is corrected with its photos, and then accepted', async ({ as }) => {
  test.slow();
  const page = await as('ligong');
  await openPlan(page);
  await openNode(page, '一层墙柱施工');
  await press(page, '确认完成');
  await addPhoto(page, [90, 140, 90]);
  await row(page, '审批流程').click();
  await page.getByText('节点审批').last().click();
  await press(page, '提交');
  await expect(page.getByText('审批中').first()).toBeVisible();

  const auditor = await as('wangjian');
  await button(auditor, '审批待办').click();
  await auditor.getByRole('button', { name: '一层墙柱施工 确认完成' }).click();
  await expect(auditor.getByRole('group', { name: '处理内容' }).getByText('实际完成:').first()).toBeVisible();
  await auditor.getByRole('textbox').fill('缺少隐蔽部位照片');
  await press(auditor, '不同意');
  await button(auditor, '不同意').last().click();
  await expect(heading(auditor, '审批待办')).toBeVisible();
  await expect(auditor.getByRole('button', { name: '一层墙柱施工 确认完成' })).toBeHidden();

  await button(page, '刷新').last().click();
  await expect(page.getByText('已驳回').last()).toBeVisible();
  await expect(page.getByText('缺少隐蔽部位照片')).toBeVisible();
  await page.getByRole('button', { name: /^修改/ }).click();
  await expect(page.getByRole('group', { name: '现场照片' }).getByRole('button', { name: '查看照片' })).toBeVisible();
  await press(page, '提交');
  await expect(page.getByText('审批中').first()).toBeVisible();

  await button(auditor, '刷新').last().click();
  await auditor.getByRole('button', { name: '一层墙柱施工 确认完成' }).click();
  await press(auditor, '同意');
  await button(auditor, '同意').last().click();
  await expect(heading(auditor, '审批待办')).toBeVisible();
  await expect(auditor.getByRole('button', { name: '一层墙柱施工 确认完成' })).toBeHidden();
  await button(page, '刷新').last().click();
  await expect(page.getByText('按时完成').last()).toBeVisible();
});

test('the monthly plan shows the due nodes, and the reports on them are judged and reviewed', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('ligong');
  await openPlan(page, '月计划');
  // Each floor follows the one below after a week.
  const now = new Date();
  const later = new Date(now.getFullYear(), now.getMonth() + 1, 15);
  const daysUntil = Math.round((later.getTime() - new Date().setHours(0, 0, 0, 0)) / 86_400_000);
  const floor = page.getByRole('button', { name: `${Math.floor((daysUntil - 5) / 7) + 2}层结构施工` }).first();
  await expect(page.getByRole('button', { name: '二层梁板浇筑' }).first()).toBeVisible();
  await expect(floor).toBeHidden();
  await row(page, '月计划').last().click();
  await page.getByRole('radio', { name: `${later.getMonth() + 1}月`, exact: true }).click();
  await expect(floor).toBeVisible();
  await row(page, '月计划').last().click();
  await page.getByRole('radio', { name: `${now.getMonth() + 1}月`, exact: true }).click();
  await page.getByRole('tab', { name: '筛选' }).click();
  await page.getByRole('checkbox', { name: '二级节点' }).click();
  await page.getByRole('checkbox', { name: '进行中' }).click();
  await button(page, '确定').click();
  await expect(page.getByRole('button', { name: '外架搭设' })).toBeHidden();
  await button(page, '预计延期完成 二层梁板浇筑').click();
  await press(page, '确定');
  await expect(page.getByText('需协调任务描述，不能为空')).toBeVisible();
  await page.getByRole('textbox', { name: '需协调任务' }).fill('增加塔吊');
  await press(page, '确定');
  await expect(button(page, '预计延期完成 二层梁板浇筑')).toBeHidden();

  const auditor = await as('wangjian');
  await openPlan(auditor);
  await press(auditor, '确认 二层梁板浇筑');
  await expect(auditor.getByText(/增加塔吊/)).toBeVisible();
  await auditor.getByRole('textbox', { name: '审批意见' }).fill('同意');
  await press(auditor, '确定');
  await expect(button(auditor, '确认 二层梁板浇筑')).toBeHidden();

  const manager = await as('zhanggong');
  await openPlan(manager);
  // The reports are shown even if their reviews cannot be loaded.
  await server.fail('/plan/2001/plans/v2/latest/tasks/:id/review');
  await openNode(manager, '二层梁板浇筑');
  await expect(manager.getByText('增加塔吊')).toBeVisible();
  await manager.getByText('重新加载').click();
  await expect(manager.getByText('重新加载')).toBeHidden();
  await press(manager, '复核 确认开始');
  await press(manager, '完成');
  await expect(manager.getByText('请选择复核结果').first()).toBeVisible();
  await manager.getByRole('radio', { name: '不属实' }).click();
  await press(manager, '完成');
  await expect(manager.getByText('实际开始复核')).toBeVisible();
});

test('tenants with the older page of a node enter the day on which it starts', async ({ as }) => {
  const page = await as('chenxi', '云杉里');
  await openPlan(page);
  await openNode(page, '地下室顶板浇筑');
  await button(page, '确认开始').click();
  await press(page, '确定');
  await expect(page.getByText('实际开始时间:', { exact: true })).toBeVisible();
  await expect(button(page, '确认开始')).toBeHidden();
});

test('a request to deal with a node is answered by the responsible person', async ({ ownPage, server }) => {
  test.slow();
  const open = async (account: string) => {
    const page = await ownPage();
    await page.goto(server.webUrl);
    await logIn(page, account);
    await page.getByRole('button', { name: '滨江花园一期' }).click();
    await openPlan(page);
    return page;
  };
  const manager = await open('zhanggong');
  await press(manager, '督办 三层砌体');
  await press(manager, '提交');
  await expect(manager.getByText('现场照片、现场情况描述、责任人,字段必须填写')).toBeVisible();
  await addPhoto(manager, [90, 140, 90]);
  await manager.getByRole('textbox', { name: '现场情况描述' }).fill('砌体进度滞后');
  await row(manager, '整改责任人').click();
  await manager.getByPlaceholder('请输入用户名称或者手机号码').fill('李工');
  await manager.getByRole('radio', { name: '李工' }).click();
  await press(manager, '提交');
  await expect(heading(manager, '督办检查')).toBeHidden();

  const page = await open('ligong');
  await page.getByRole('tab', { name: '督办' }).click();
  await press(page, '回复 三层砌体');
  await expect(page.getByText('砌体进度滞后').last()).toBeVisible();
  await addPhoto(page, [90, 140, 90]);
  await page.getByRole('textbox', { name: '进度整改措施描述' }).fill('已增加两个班组');
  await press(page, '提交');
  await expect(button(page, '回复 三层砌体')).toBeHidden();

  await manager.getByRole('tab', { name: '督办' }).click();
  await expect(manager.getByText(/已回复/).first()).toBeVisible();
  await manager
    .getByRole('button', { name: /^三层砌体/ })
    .last()
    .click();
  await expect(manager.getByText('已增加两个班组')).toBeVisible();
});
