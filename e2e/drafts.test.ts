import type { Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import { expect, keeps, logIn, test } from './fixtures';

const path = '/trial/2001/samples/1';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const remark = (page: Page) => page.getByLabel('验收意见');
const restore = (page: Page) => page.getByText('恢复', { exact: true }).click();

/** Opens a form. Any page with a form would do. */
const openForm = async (page: Page) => {
  await page.evaluate(() => {
    const { storage } = globalThis as unknown as { storage: { pushNext(navigation: null, name: string): void } };
    storage.pushNext(null, 'StepTrialPage');
  });
  await expect(remark(page)).toBeVisible();
};

const addPhoto = async (page: Page) => {
  await button(page, '添加照片').click();
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: '相册', exact: true }).click();
  await (await dialog).setFiles([{ name: '梁底.png', mimeType: 'image/png', buffer: sitePhoto([160, 90, 60]) }]);
};

test('two tabs each fill in a form, and neither replaces the draft of the other', async ({ as, server }) => {
  await server.fail(path, { status: 200, body: { id: 1 }, always: true });
  const one = await as('zhangjian');
  await openForm(one);
  await remark(one).fill('一层合格');
  await expect.poll(() => keeps(one, '一层合格')).toBe(true);

  const other = await one.context().newPage();
  await other.goto('/');
  await expect(other.getByRole('tab', { name: '我的' })).toBeVisible();
  await openForm(other);
  await remark(other).fill('二层合格');
  await expect(other.getByText('恢复提示')).toBeHidden();
  await button(other, '通过').click();
  await expect(remark(other)).toBeHidden();

  await one.reload();
  await restore(one);
  await expect(remark(one)).toHaveValue('一层合格');
  await button(one, '通过').click();
  await expect(remark(one)).toBeHidden();
  const sent = (await server.requests()).filter((request) => request.path === path);
  expect(sent.map(({ body }) => JSON.parse(body).description)).toEqual(['二层合格', '一层合格']);
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(2);
});

test('the last input and photos that are not uploaded yet survive a reload and a new login', async ({ as, server }) => {
  await server.fail('/pfo/v1/upload', { always: true });
  const page = await as('zhangjian');
  await openForm(page);
  await addPhoto(page);
  await expect(button(page, '重新上传')).toBeVisible();
  await remark(page).pressSequentially('三层楼梯间合格');
  await page.reload();
  await restore(page);
  await expect(remark(page)).toHaveValue('三层楼梯间合格');
  await expect(button(page, '重新上传')).toBeVisible();

  // A photo whose upload has failed must not be submitted.
  await button(page, '通过').click();
  await expect(page.getByText('存在上传失败的照片，请删除后重新上传!').first()).toBeVisible();

  await server.clearFaults();
  await server.expire('zhangjian');
  await button(page, '重新上传').click();
  await logIn(page, 'zhangjian');
  await restore(page);
  await expect(remark(page)).toHaveValue('三层楼梯间合格');
  await server.fail(path, { status: 200, body: { id: 1 }, always: true });
  await button(page, '通过').click();
  await expect(remark(page)).toBeHidden();
  const sent = (await server.requests()).filter((request) => request.path === path);
  expect(JSON.parse(sent.at(-1)?.body ?? '')).toMatchObject({
    description: '三层楼梯间合格',
    files: [{ objectId: expect.any(String), name: '梁底.png' }],
  });
});

for (const [what, fault] of Object.entries({
  nothing: { status: 200, body: '' },
  'a refusal': { status: 200, body: { success: false, message: '样板已关闭' } },
})) {
  test(`a form stays open if the server returns ${what}, and is sent again with its key`, async ({ as, server }) => {
    const page = await as('zhangjian');
    await openForm(page);
    await remark(page).fill('四层合格');
    await server.fail(path, fault);
    await button(page, '通过').click();
    await expect(page.getByRole('status')).toContainText(/提交失败|样板已关闭/);
    await expect(remark(page)).toHaveValue('四层合格');
    await server.fail(path, { status: 200, body: { id: 1 } });
    await button(page, '通过').click();
    await expect(remark(page)).toBeHidden();
    const keys = (await server.requests()).flatMap((request) =>
      request.path === path ? [request.headers['idempotency-key']] : [],
    );
    expect(keys).toEqual([keys[0], keys[0]]);
  });
}

test('if the server never answers, the form can be used again after a timeout', async ({ as, server }) => {
  const page = await as('zhangjian');
  await page.clock.install();
  await page.reload();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
  await openForm(page);
  await remark(page).fill('五层合格');
  await page.route(`**${path}`, () => undefined);
  const asked = page.waitForRequest(`**${path}`);
  await button(page, '通过').click();
  await asked;
  await page.clock.fastForward('01:01');
  await expect(page.getByText('请求超时，请稍后重试')).toBeVisible();
  await expect(remark(page)).toHaveValue('五层合格');

  await page.unroute(`**${path}`);
  await server.fail(path, { status: 200, body: { id: 1 } });
  await button(page, '通过').click();
  await expect(remark(page)).toBeHidden();
});
