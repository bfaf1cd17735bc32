import type { Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import { expect, test } from './fixtures';

const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: sitePhoto([160, 90, 60]) });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

const openFields = async (page: Page) => {
  await page.evaluate(() => {
    const { storage } = globalThis as unknown as { storage: { pushNext(navigation: null, name: string): void } };
    storage.pushNext(null, 'MediaTrialPage');
  });
  await expect(page.getByText('已上传照片 1')).toBeVisible();
};

const choose = async (page: Page, tile: string, files: Parameters<Page['setInputFiles']>[1], way = '相册') => {
  await button(page, tile).click();
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: way }).click();
  await (await dialog).setFiles(files);
};

test('photos are chosen, sent again after a failure, looked at and deleted', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openFields(page);

  await choose(page, '添加照片', ['1.png', '2.png', '3.png', '4.png'].map(photo));
  await expect(page.getByText('数量超过限制')).toBeVisible();
  await button(page, '知道了').click();
  await expect(button(page, '查看照片')).toHaveCount(4);

  await server.fail('/pfo/v1/upload');
  await choose(page, '添加照片', ['墙面.png', '梁底.png', '柱脚.png'].map(photo));
  await expect(page.getByText('存在上传失败的照片，请删除后重新上传!')).toBeVisible();
  await expect(button(page, '添加照片')).toBeHidden();
  await button(page, '重新上传').click();
  await expect(page.getByText('已上传照片 4')).toBeVisible();

  await button(page, '查看照片').nth(1).click();
  await expect(page.getByRole('heading', { name: '2 / 4' })).toBeVisible();
  await page.keyboard.press('ArrowRight');
  await button(page, '下一张').click();
  await expect(page.getByRole('heading', { name: '4 / 4' })).toBeVisible();
  await button(page, '删除').click();
  await button(page, '删除').last().click();
  await expect(page.getByRole('heading', { name: '3 / 3' })).toBeVisible();
  await button(page, '返回').last().click();
  await expect(page.getByText('已上传照片 3')).toBeVisible();

  await button(page, '删除照片').first().click();
  await expect(page.getByText('您确认删除此图片么？')).toBeVisible();
  await button(page, '取消').click();
  await expect(page.getByText('已上传照片 3')).toBeVisible();
});
