import { button, press } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

interface Task {
  subject: string;
  steps: { stepDetails: { id: number; processorName: string }[] }[];
}

interface Client {
  storage: { pushNext(navigation: null, name: string, params: object): void };
}

test('a task is created from its template only once, even if the reply is lost', async ({ as, server }) => {
  const page = await as('zhanggong');
  await page.evaluate(() => {
    const { storage } = globalThis as unknown as Client;
    const templateItem = { id: 41, groupId: 31, subject: '图纸会审' };
    storage.pushNext(null, 'TaskCreatePage', { templateItem, taskType: 'record', taskParams: { item: { id: 7 } } });
  });
  await expect(page.getByRole('heading', { name: '发起任务' })).toBeVisible();
  await page.getByRole('textbox', { name: '请输入简短附言' }).fill('请于周五前完成');
  await page.getByRole('button', { name: '期限（天） 增加' }).first().click();
  await checkAccess(page);
  await server.loseReply('/task/2001/tasks/submit');
  await page.getByRole('button', { name: '发送' }).click();
  await expect(page.getByText('发起成功')).toBeVisible();

  const ask = await server.as('wangjian');
  const { content } = (await ask('/task/2001/tasks/relativewithme')).json<{
    content: { subject: string; steps: object[] }[];
  }>();
  const made = content.filter(({ subject }) => subject === '图纸会审');
  expect(made).toMatchObject([
    { subject: '图纸会审', opinion: '请于周五前完成', startorName: '张工', targetId: 7, state: 'PROCESSING' },
  ]);
  expect(made[0]?.steps).toMatchObject([{ period: 3, processorNames: '王监' }, { period: 3 }]);
});

test('the person for whom a task waits approves it, and sees the opinions of the others', async ({ as, server }) => {
  const reviewer = await as('wangjian');
  await reviewer.getByRole('button', { name: '审批待办' }).click();
  await reviewer.getByRole('button', { name: '复查三层梁底露筋' }).click();
  await expect(reviewer.getByText('当前步骤:')).toBeVisible();
  await expect(reviewer.getByText('请核对后处理')).toBeVisible();
  await checkAccess(reviewer);
  await reviewer.getByRole('button', { name: '意见' }).click();
  await expect(reviewer.getByText('附言不能为空！')).toBeVisible();
  await reviewer.getByRole('textbox').fill('已核对');
  await server.loseReply('/task/2001/tasks/advancenew/:id');
  await press(reviewer, '确认完成');
  await expect(reviewer.getByText('后 ，状态无法恢复，请谨慎操作！')).toBeVisible();
  await reviewer.getByRole('button', { name: '确认完成' }).last().click();
  await expect(reviewer.getByRole('heading', { name: '审批待办' })).toBeVisible();
  await expect(reviewer.getByText('复查三层梁底露筋')).toBeHidden();

  const inspector = await as('zhangjian');
  await inspector.getByRole('button', { name: '审批待办' }).click();
  await inspector.getByRole('button', { name: '复查三层梁底露筋' }).click();
  await expect(inspector.getByText('已核对')).toBeVisible();
});

test('a task that was completed on another device shows this, and offers no more actions', async ({ as, server }) => {
  const reviewer = await as('wangjian');
  await button(reviewer, '审批待办').click();
  await reviewer.getByRole('button', { name: '复查三层梁底露筋' }).click();
  await reviewer.getByRole('textbox').fill('已核对');

  const elsewhere = await server.as('wangjian');
  const { content } = (await elsewhere('/task/2001/tasks/processingbyme')).json<{ content: Task[] }>();
  const steps = content.find(({ subject }) => subject === '复查三层梁底露筋')?.steps ?? [];
  const own = steps.flatMap(({ stepDetails }) => stepDetails).find(({ processorName }) => processorName === '王监');
  const body = { stepDetailProps: { state: 'ENDED' } };
  await elsewhere(`/task/2001/tasks/advancenew/${own?.id}`, { method: 'PUT', body });

  await press(reviewer, '确认完成');
  await reviewer.getByRole('dialog').getByText('确认完成', { exact: true }).click();
  await expect(reviewer.getByText('无需再提交')).toBeVisible();
  await expect(reviewer.getByText('基本信息')).toBeVisible();
  await expect(button(reviewer, '确认完成')).toBeHidden();
});

test('a drawing is sent with a task, which opens it again', async ({ as }) => {
  test.slow();
  const page = await as('zhanggong');
  await button(page, '施工图纸').first().click();
  await page.getByRole('button', { name: 'V2.0' }).click();
  await button(page, '一层平面图.dwg').first().click();
  await button(page, '更多').last().click();
  await page.getByRole('menuitem', { name: '创建任务' }).click();
  await expect(page.getByText('请选择任务模板')).toBeVisible();
  await button(page, '工程管理').click();
  await expect(page.getByRole('tab', { name: '请选择模板' })).toBeVisible();
  await expect(button(page, '方案交底')).toBeDisabled();
  await button(page, '图纸会审').click();
  await expect(page.getByRole('link', { name: '一层平面图.dwg' })).toBeVisible();
  await button(page, '发送').click();
  await expect(page.getByText('发起成功')).toBeVisible();

  const reviewer = await as('wangjian');
  await button(reviewer, '审批待办').click();
  await reviewer.getByRole('button', { name: '图纸会审' }).click();
  await reviewer.getByRole('link', { name: '一层平面图.dwg' }).click();
  await expect(reviewer.getByRole('heading', { name: '一层平面图.dwg' })).toBeVisible();
});

test('hazards, patrols and points that wait for the user are in one list', async ({ as }) => {
  const page = await as('ligong');
  await button(page, '安全巡检待办').click();
  await expect(page.getByRole('button', { name: '整改' }).first()).toBeVisible();
  await checkAccess(page);
  const records: [card: string, heading: string][] = [
    ['临边无防护栏杆', '安全整改'],
    ['梁底保护层不足', '质量巡检详情'],
    ['巡视点名称: 基坑东侧', '定点巡视'],
  ];
  await page.getByText('临边无防护栏杆').first().hover();
  for (const [card, heading] of records) {
    const record = page.getByText(card).first();
    await expect(async () => {
      if (!(await record.isVisible())) await page.mouse.wheel(0, 400);
      await expect(record).toBeVisible({ timeout: 500 });
    }).toPass();
    await record.click();
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
    await page.goBack();
  }
});
