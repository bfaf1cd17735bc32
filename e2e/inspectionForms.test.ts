import type { Page } from '@playwright/test';
import { button, heading, notice, press } from './billSteps';
import { checkAccess, expect, keeps, test } from './fixtures';

const openForms = async (page: Page) => {
  await button(page, '停止点见证点').click();
  await page.getByRole('button', { name: '地下室防水层（涂料）见证点检查表' }).click();
  await expect(page.getByText('1号楼_地下一层')).toBeVisible();
  await checkAccess(page);
};

const tick = async (page: Page, ...items: string[]) => {
  for (const name of items) await page.getByRole('checkbox', { name }).click();
};

test('places are added for checking, one after the other', async ({ as, server }) => {
  test.slow();
  const page = await as('zhangjian');
  await openForms(page);
  await button(page, '+添加检查部位').click();
  await expect(heading(page, '新建检查部位')).toBeVisible();
  await expect(page.getByLabel('单体')).toBeFocused();
  await checkAccess(page);
  await press(page, '保存');
  await expect(notice(page, '请先填写单体信息及部位信息')).toBeVisible();
  await page.getByLabel('单体').fill('3号楼');
  await page.getByLabel('部位').fill('地下二层');
  await server.fail('/statistic/:projectId/inspectionForms', { method: 'POST', status: 500 });
  await press(page, '保存并继续新建');
  await expect(page.getByLabel('单体')).toHaveValue('3号楼');
  await press(page, '保存并继续新建');
  await expect(page.getByLabel('单体')).toHaveValue('');
  await page.getByLabel('单体').fill('5号楼');
  await button(page, '返回').click();
  const question = page.getByRole('dialog', { name: '是否确认退出当前页面？' });
  await expect(question).toContainText('您还未保存当前数据！');
  await question.getByRole('button', { name: '取消' }).click();
  await page.getByLabel('部位').fill('屋面');
  await press(page, '保存');
  await expect(page.getByText('3号楼_地下二层')).toBeVisible();
  await expect(page.getByText('5号楼_屋面')).toBeVisible();

  await button(page, '编辑 5号楼_屋面').click();
  await expect(heading(page, '编辑检查部位')).toBeVisible();
  // After the place is deleted, its unsaved change is dropped.
  await page.getByLabel('部位').fill('屋面东侧');
  await button(page, '删除').click();
  await button(page, '删除').last().click();
  await expect(notice(page, '删除成功')).toBeVisible();
  await expect(heading(page, '编辑检查部位')).toBeHidden();
  await expect(page.getByText('5号楼_屋面')).toBeHidden();
  await expect(page.getByText('3号楼_地下二层')).toBeVisible();

  const colleague = await server.as('zhanggong');
  const body = { typeId: 71, segmentId: 1, segmentName: '一标段', building: '6号楼', position: '夹层' };
  await colleague('/statistic/2001/inspectionForms', { method: 'POST', body });
  await button(page, '刷新').click();
  await expect(page.getByText('6号楼_夹层')).toBeVisible();

  await button(page, '编辑 3号楼_地下二层').click();
  await server.expire('zhangjian');
  await button(page, '删除').click();
  await button(page, '删除').last().click();
  await expect(page.getByText('登录已失效，请重新登录')).toBeVisible();
  expect(await notice(page, '删除成功').isVisible()).toBe(false);
});

test('the procedures of a place are checked in order until it is closed', async ({ as, server }) => {
  test.slow();
  const page = await as('zhangjian');
  await openForms(page);
  await button(page, '检查 1号楼_地下一层').click();
  await expect(heading(page, '工序1 基层处理')).toBeVisible();
  await checkAccess(page);
  await press(page, '提交');
  await expect(notice(page, '请先填写 检查内容,检查记录')).toBeVisible();
  // Items that were checked before are not offered again.
  await expect(page.getByRole('checkbox', { name: '基层平整' })).toBeHidden();
  await tick(page, '基层干燥');
  await page.getByLabel('检查记录').fill('干燥');
  await server.fail('/statistic/:projectId/inspectionForms/:id/records', { status: 502 });
  await press(page, '提交');
  await expect(page.getByLabel('检查记录')).toHaveValue('干燥');
  await press(page, '提交');
  await expect(page.getByText('提交成功，完成本次检查')).toBeVisible();

  await button(page, '继续检查').click();
  await button(page, '检查历史').click();
  await expect(page.getByText(/^(干燥|平整)$/)).toHaveText(['干燥', '平整']);
  await button(page, '返回').click();
  await tick(page, '阴阳角抹圆', '杂物清理');
  await page.getByLabel('检查记录').fill('已清理');
  await press(page, '提交');
  await expect(page.getByText('提交成功，已完成本道工序检查')).toBeVisible();
  await button(page, '继续检查').click();
  await expect(heading(page, '工序2 涂料施工')).toBeVisible();
  await tick(page, '涂刷均匀', '厚度符合设计');
  await page.getByLabel('检查记录').fill('均匀');
  await press(page, '提交');
  await button(page, '继续检查').click();
  await tick(page, '保护层完整');
  await page.getByLabel('检查记录').fill('完整');
  await press(page, '提交');
  await expect(page.getByText('提交成功，已完所有工序检查')).toBeVisible();
  await expect(button(page, '继续检查')).toBeHidden();

  await button(page, '单据详情').click();
  await expect(page.getByText('已关闭').last()).toBeVisible();
  await page.getByRole('button', { name: '工序1 基层处理' }).click();
  await expect(page.getByText('干燥', { exact: true })).toHaveCount(1);
  await page.goBack();
  await expect(button(page, '检查 1号楼_地下一层')).toBeHidden();
});

test('an inspector keeps the text if a colleague has checked the same meanwhile', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openForms(page);
  await button(page, '检查 1号楼_地下一层').click();
  await tick(page, '基层干燥');
  await page.getByLabel('检查记录').fill('表面干燥');

  const colleague = await server.as('zhanggong');
  const path = '/statistic/2001/inspectionForms/7201';
  const { procedureItems, ...due } = (await colleague(`${path}/currentProcedure`)).json<{
    procedureItems: { itemName: string; isChecked: boolean }[];
  }>();
  const left = procedureItems.filter(({ isChecked }) => !isChecked);
  const record = {
    ...due,
    description: '合格',
    checkDate: Date.now(),
    checkUsers: [{ userId: 3001, userName: '张工' }],
  };
  await colleague(`${path}/records`, { method: 'POST', body: { ...record, checkedProcedureItems: left } });

  await press(page, '提交');
  await expect(notice(page, '该工序已完成检查，请刷新后重试')).toBeVisible();
  await expect(page.getByText('该单据已更新为“工序2 涂料施工”，无需再提交')).toBeVisible();
  await expect(page.getByText('表面干燥')).toBeVisible();
  await button(page, '返回').last().click();
  await button(page, '检查 1号楼_地下一层').click();
  await expect(heading(page, '工序2 涂料施工')).toBeVisible();
  await tick(page, '涂刷均匀');
  await page.getByLabel('检查记录').fill('无漏涂');
  await press(page, '提交');
  await expect(page.getByText('提交成功，完成本次检查')).toBeVisible();
});

test('a check that was stored without a reply is kept beside the next one', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openForms(page);
  await button(page, '检查 1号楼_地下一层').click();
  await tick(page, '基层干燥');
  await page.getByLabel('检查记录').fill('干燥');
  const records = '/statistic/:projectId/inspectionForms/:id/records';
  await server.loseReply(records, { method: 'POST', always: true });
  await press(page, '提交');
  await expect(notice(page, '网络连接失败，请稍后重试')).toBeVisible();
  await server.clearFaults();
  // After a restart, the form is restored and offers only the items that the server does not have yet.
  await expect.poll(() => keeps(page, '干燥')).toBe(true);
  await page.reload();
  await page.getByText('恢复', { exact: true }).click();
  await expect(page.getByLabel('检查记录')).toHaveValue('干燥');
  await expect(page.getByRole('checkbox', { name: '基层干燥' })).toBeHidden();
  await tick(page, '阴阳角抹圆');
  await press(page, '提交');
  await expect(page.getByText('提交成功，完成本次检查')).toBeVisible();
  const ask = await server.as('zhangjian');
  const due = (await ask('/statistic/2001/inspectionForms/7201/currentProcedure')).json<{
    procedureItems: { itemName: string; isChecked: boolean }[];
  }>();
  expect(due.procedureItems.filter(({ isChecked }) => !isChecked)).toMatchObject([{ itemName: '杂物清理' }]);
});

test('a user who may only read can step through the procedures', async ({ as }) => {
  const page = await as('ligong');
  await openForms(page);
  await expect(button(page, '+添加检查部位')).toBeHidden();
  await expect(button(page, '检查 1号楼_地下一层')).toBeHidden();
  await page.getByRole('button', { name: '1号楼_地下一层' }).click();
  await expect(page.getByText('检查中').last()).toBeVisible();
  await expect(button(page, '检查 工序1 基层处理')).toBeHidden();
  await page.getByRole('button', { name: /^工序1/ }).click();
  await button(page, '下一步').click();
  await button(page, '返回顶部').click();
  await expect(button(page, '下一步')).toBeVisible();
});
