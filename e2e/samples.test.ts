import type { Page } from '@playwright/test';
import { addPhoto, button, chooseCheckpoint, choosePerson, choosePlace, heading, press } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

const name = '卫生间防水样板';

const openSamples = async (page: Page) => {
  await button(page, '样板管理').click();
  await expect(heading(page, '样板管理')).toBeVisible();
  await checkAccess(page);
};

test('a sample is evaluated by its contractor, reviewed, and finally accepted', async ({ as }) => {
  test.slow();
  const contractor = await as('ligong');
  await openSamples(contractor);
  await button(contractor, `+ 施工自评 ${name}`).first().click();
  await expect(heading(contractor, '样板施工自评')).toBeVisible();
  await press(contractor, '提交');
  await expect(contractor.getByRole('alert').getByText('请填写自评描述！')).toBeVisible();
  await contractor.getByLabel('自评描述').fill('已按方案完成');
  await addPhoto(contractor, [120, 150, 90]);
  await press(contractor, '提交');
  const question = contractor.getByRole('dialog', { name: '是否确认提交？' });
  await expect(question).toContainText('一旦提交将无法修改！');
  await question.getByRole('button', { name: '提交' }).click();
  await expect(heading(contractor, '操作成功')).toBeVisible();
  await expect(contractor.getByText('施工自评提交成功')).toBeVisible();
  await checkAccess(contractor);
  await button(contractor, '查看详情').click();
  await expect(contractor.getByText('已按方案完成')).toBeVisible();
  await checkAccess(contractor);

  // A reviewer saves an unfinished evaluation and continues it on another device, whose list is older.
  const [first, reviewer] = [await as('wangjian'), await as('wangjian')];
  for (const page of [first, reviewer]) await openSamples(page);
  await button(first, `+ 点评验收 ${name}`).first().click();
  await first.getByLabel('点评意见描述').fill('阴角需加强');
  await press(first, '保存');
  await expect(first.getByText('样板点评验收保存成功')).toBeVisible();
  await button(reviewer, `+ 点评验收 ${name}`).first().click();
  await expect(heading(reviewer, '样板点评验收')).toBeVisible();
  await expect(reviewer.getByLabel('点评意见描述')).toHaveValue('阴角需加强');
  await press(reviewer, '点评通过');
  await expect(reviewer.getByText('请验收内容确认！')).toBeVisible();
  await reviewer.getByRole('switch', { name: '验收内容确认' }).click();
  await reviewer.getByLabel('点评意见描述').fill('');
  await press(reviewer, '点评通过');
  await expect(reviewer.getByText('请填写验收意见描述！')).toBeVisible();
  await reviewer.getByLabel('点评意见描述').fill('节点清楚');
  await press(reviewer, '点评通过');
  await reviewer.getByRole('dialog', { name: '是否确认点评通过？' }).getByRole('button', { name: '确认' }).click();
  await expect(reviewer.getByText('样板点评通过')).toBeVisible();
});

test('one quality bill follows from an evaluation, even if linking them fails at first', async ({ as, server }) => {
  const owner = await as('zhangjian');
  await openSamples(owner);
  await owner.getByRole('tab', { name: '待处理' }).click();
  await button(owner, `+ 最终验收 ${name}`).first().click();
  await owner.getByLabel('验收意见描述').fill('同意推广');
  await press(owner, '保存');
  await expect(owner.getByText('样板最终验收保存成功')).toBeVisible();
  await press(owner, '查看详情');
  await press(owner, '+ 最终验收');
  await owner.getByRole('switch', { name: '验收内容确认' }).click();
  await expect(owner.getByLabel('验收意见描述')).toHaveValue('同意推广');
  await press(owner, '验收通过');
  await owner.getByRole('dialog', { name: '是否确认点评通过？' }).getByRole('button', { name: '确认' }).click();
  await expect(owner.getByText('样板最终验收合格')).toBeVisible();

  // The first request fails on the server. The reply to the second one is lost, and the browser repeats it by itself.
  const relation = '/quality/:projectId/sampleProject/acceptances/:id/qualityRelation';
  await server.fail(relation, { status: 500 });
  await server.loseReply(relation);
  await press(owner, '+ 质量整改');
  await expect(heading(owner, '新建质检问题')).toBeVisible();
  await choosePlace(owner);
  await chooseCheckpoint(owner);
  await owner.getByLabel('现场情况描述').fill('样板阴角开裂');
  await choosePerson(owner, '责任人', '建工一公司', '李工');
  await choosePerson(owner, '复查人', '监理公司', '王监');
  await press(owner, '提交');
  // The bill exists, so the page that offered to create one after the evaluation no longer does.
  await expect(heading(owner, '样板详情')).toBeVisible();
  await owner.goBack();
  await expect(owner.getByText('样板最终验收保存成功')).toBeVisible();
  await expect(button(owner, '+ 质量整改')).toBeHidden();

  // The client repeats the request at its next start.
  await owner.reload();
  await openSamples(owner);
  await owner.getByRole('tab', { name: '全部' }).click();
  await owner.getByText(name).first().click();
  await owner.getByText('样板阴角开裂').click();
  await expect(heading(owner, '问题整改')).toBeVisible();
});
