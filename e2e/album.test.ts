import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import config from './playwright.config';

const { launchOptions } = config.use ?? {};
const fakeCamera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions?.args ?? []), ...fakeCamera] } });

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/** Takes a photo and waits until the thumbnail of the album shows it. */
const takePhoto = async (page: Page) => {
  const last = page.getByRole('button', { name: 'APP相册', exact: true }).locator('img').last();
  const before = (await last.count()) ? await last.getAttribute('src') : null;
  await expect(button(page, '拍照')).toBeEnabled();
  await button(page, '拍照').click();
  await expect.poll(() => last.getAttribute('src')).not.toBe(before);
  await expect(button(page, '拍照')).toBeEnabled();
};

test('album photos survive a restart, are uploaded to the cloud, and can be used in forms', async ({ as, server }) => {
  test.slow();
  const page = await as('zhanggong');
  await button(page, 'APP相册拍照').click();
  await takePhoto(page);
  await button(page, 'APP相册').click();
  await expect(heading(page, 'App相册（1）')).toBeVisible();
  await expect(page.getByText('有1张照片未同步到云，')).toBeVisible();
  await expect(page.getByText('—— 仅保留最近90天照片 ——')).toBeVisible();
  await button(page, '拍照').click();
  await takePhoto(page);
  await button(page, '返回').click();
  await expect(heading(page, 'App相册（2）')).toBeVisible();

  await page.reload();
  await expect(heading(page, '滨江花园一期')).toBeVisible();
  await button(page, 'APP相册').click();
  await expect(heading(page, 'APP相册（2）')).toBeVisible();
  await expect(page.getByText('有2张照片未同步到云，')).toBeVisible();
  // The client warns before it deletes photos that exist only on this device.
  await button(page, '选择').click();
  await page.getByRole('checkbox', { name: /^照片/ }).first().click();
  await button(page, '删除').click();
  await expect(page.getByText('其中1张未同步到云，删除后无法恢复。')).toBeVisible();
  await button(page, '取消').click();
  await button(page, '取消').click();

  await button(page, '点此同步').click();
  const ask = await server.as('zhanggong');
  const inCloud = async () =>
    (await ask('/safety/appCloudAlbum/queryAll?projectIdList=2001&outOfDateDays=90')).json<object[]>().length;
  await expect.poll(inCloud).toBe(2);
  await expect(page.getByText(/未同步到云|相册同步中/)).toBeHidden();
  await button(page, '返回').click();

  await button(page, '质量检查').click();
  await button(page, '新建').click();
  await button(page, '添加照片').click();
  await page.getByRole('menuitem', { name: 'App相册' }).click();
  const photos = page.getByRole('checkbox', { name: /^照片/ });
  await expect(photos).toHaveCount(2);
  for (const photo of await photos.all()) await photo.click();
  await button(page, '确定 2 / 9').click();
  await expect(page.getByRole('button', { name: '查看照片' })).toHaveCount(2);
});
