import { checkAccess, expect, test } from './fixtures';

test('messages lead to what they are about and back, and are read one by one or all at once', async ({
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
  await expect(unread).toHaveCount(1);

  await page.getByRole('button', { name: '周例会改在周四上午九点' }).first().click();
  await expect(page.getByRole('heading', { name: '消息详情' })).toBeVisible();
  await page.goBack();

  await server.fail('/message/messages/allRead', { status: 500 });
  await page.getByRole('button', { name: '全部已读' }).click();
  await expect(page.getByText('测试故障')).toBeVisible();
  await expect(unread).toHaveCount(1);
  await page.getByRole('button', { name: '全部已读' }).click();
  await expect(page.getByText('操作成功')).toBeVisible();
  await expect(unread).toHaveCount(0);
});
