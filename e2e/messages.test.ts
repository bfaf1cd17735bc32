/*
 * Checks that messages lead to their records and back, that reading them updates the unread marks,
 * and that a link from outside can open a record of another tenant. The second test takes its
 * texts and their order from the server's own demo data and looks up the expected heading in
 * targets, so both have to be extended together.
 */
import { messages } from '../server/data/messages';
import { moduleNews } from '../server/data/moduleNews';
import { checkAccess, expect, test } from './fixtures';

test('messages open their records and lead back, and are marked as read one by one or all at once', async ({
  as,
  server,
}) => {
  const page = await as('zhanggong');
  await page.getByRole('button', { name: '消息' }).click();
  await expect(page.getByRole('heading', { name: '消息中心' })).toBeVisible();
  const unread = page.getByRole('img', { name: '未读' });
  await expect(unread).toHaveCount(2);
  await checkAccess(page);
  await page.getByRole('button', { name: '请尽快整改' }).first().click();
  await expect(page.getByRole('heading', { name: '问题整改' })).toBeVisible();
  await page.goBack();
  // Opening the first message has marked it as read, so one of the two marks is left, and the
  // number on the tab agrees.
  await expect(unread).toHaveCount(1);
  await expect(page.getByRole('tab', { name: /^系统消息\s*1$/ })).toBeVisible();

  await page.getByRole('button', { name: '周例会改在周四上午九点' }).first().click();
  await expect(page.getByRole('heading', { name: '消息详情' })).toBeVisible();
  await page.goBack();

  // The first attempt meets this fault and must leave the remaining mark in place. The second one
  // succeeds and clears it.
  await server.fail('/message/messages/allRead', { status: 500 });
  await page.getByRole('button', { name: '全部已读' }).click();
  await expect(page.getByText('测试故障')).toBeVisible();
  await expect(unread).toHaveCount(1);
  await page.getByRole('button', { name: '全部已读' }).click();
  await expect(page.getByText('操作成功')).toBeVisible();
  await expect(unread).toHaveCount(0);
});

/** The heading of the page that each message opens. */
const targets: Record<string, string | RegExp> = {
  安全隐患待整改: '安全整改',
  实测数据待复测: '检查单',
  质量巡检待整改: '质量巡检详情',
  安全巡检待复查: '安全巡检详情',
  今日巡视未完成: '定点巡视',
  月检问题待整改: '检查问题',
  季检问题待整改: '检查问题',
  样板待自评: '样板详情',
  施工日志待审批: /施工日志$/,
  节点即将开始: '节点详情',
  材设进场已验收: '材设进场记录',
  材料待验收: '钢筋-螺纹钢',
  停止点待检查: /见证点检查表$/,
  危险源清单待提交: '二季度危险源辨识',
  形象进度已填报: '形象进度详情',
  远程巡检即将开始: '远程巡检待办',
  二期节点即将开始: '节点详情',
};

test('the messages of all modules open their records, even in another project', async ({ as }) => {
  test.slow();
  // A demo message without a heading in targets, or a heading without a message, fails here at
  // once and not somewhere in the long loop. toSorted copies the lists, so their own order stays
  // as it is.
  expect(Object.keys(targets).toSorted()).toEqual(moduleNews.map(({ text }) => text).toSorted());
  const page = await as('zhanggong');
  await page.getByRole('button', { name: '消息' }).click();
  const center = page.getByRole('heading', { name: '消息中心' });
  // The wheel scrolls whatever lies under the pointer, so the pointer is moved over the list
  // first.
  await page.mouse.move(200, 400);
  const shown = messages(Date.now()).map(({ content }) => JSON.parse(content).messageContent);
  // The messages are visited in the order in which the server lists them. The loop can then keep
  // scrolling downwards and never has to look for a message further up.
  const inOrder = moduleNews.toSorted((a, b) => shown.indexOf(a.text) - shown.indexOf(b.text));
  for (const { text } of inOrder) {
    const message = page.getByRole('button', { name: text }).first();
    // Each round scrolls by 400 pixels if the message is not visible yet and then waits up to half
    // a second for it.
    await expect(async () => {
      if (!(await message.isVisible())) await page.mouse.wheel(0, 400);
      await expect(message).toBeVisible({ timeout: 500 });
    }).toPass();
    await message.click();
    await expect(page.getByRole('heading', { name: targets[text], level: 1 })).toBeVisible();
    // The heading alone could stand above a record that failed to load; in that case there would
    // be a button for reloading.
    await expect(page.getByRole('button', { name: '重新加载' })).toBeHidden();
    await page.goBack();
    await expect(center).toBeVisible();
  }
  await page.goBack();
  await expect(page.getByRole('heading', { name: '滨江花园一期' })).toBeVisible();
});

test('a link to a record of another tenant opens it there', async ({ as, server }) => {
  const page = await as('wangwu');
  const item = { type: 'ConstructionLogDetailPage', moduleCode: 'Tellan_Construction_Log_For_Mobile', id: 300 };
  // The record travels as JSON inside one parameter, and URLSearchParams escapes its quotes and
  // braces.
  const where = { t: '102', p: '2101', c: await server.login('wangwu'), o: JSON.stringify(item) };
  await page.goto(`/?sso=token&${new URLSearchParams(where)}`);
  await expect(page.getByRole('heading', { name: /施工日志$/ })).toBeVisible();
  await page.goBack();
  // That tenant has the newer home page.
  await expect(page.getByRole('heading', { name: 'Hi，王五' })).toBeVisible();
});
