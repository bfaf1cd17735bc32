import { checkAccess, expect, test } from './fixtures';

interface Client {
  storage: { pushNext(navigation: null, name: string, params: object): void };
}

test('a task is made from its template once, also where the reply is lost', async ({ as, server }) => {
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
  const { content } = (await ask('/task/2001/tasks/relativewithme')).json<{ content: { steps: object[] }[] }>();
  expect(content).toMatchObject([
    { subject: '图纸会审', opinion: '请于周五前完成', startorName: '张工', targetId: 7, state: 'PROCESSING' },
  ]);
  expect(content[0]?.steps).toMatchObject([{ period: 3, processorNames: '王监' }, { period: 3 }]);
});
