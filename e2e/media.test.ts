/*
 * Tries the photo and video fields on a trial page: choosing files, refusing unsuitable ones,
 * uploading, viewing and deleting. Each test opens that page and passes files from memory through
 * the browser's file dialog. Failures are caused on the server or in the network before the step
 * that should meet them.
 */
import type { Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import { expect, test } from './fixtures';
import { recordVideo } from './recordVideo';

const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: sitePhoto([160, 90, 60]) });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Opens the page through the navigation object that the app keeps in a global variable. The text
 * appears once the first photo field is ready.
 */
const openFields = async (page: Page) => {
  await page.evaluate(() => {
    const { storage } = globalThis as unknown as { storage: { pushNext(navigation: null, name: string): void } };
    storage.pushNext(null, 'MediaTrialPage');
  });
  await expect(page.getByText('已上传照片 1')).toBeVisible();
};

/**
 * The wait for the file dialog begins before the click that opens it. Started afterwards, it could
 * miss the event.
 */
const choose = async (page: Page, tile: string, files: Parameters<Page['setInputFiles']>[1], way = '相册') => {
  await button(page, tile).click();
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: way, exact: true }).click();
  await (await dialog).setFiles(files);
};

test('photos are selected, uploaded again after a failure, viewed and deleted', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openFields(page);

  // The same plain text is used twice: one file has the wrong type, the other claims to be a JPEG
  // but cannot be decoded.
  const buffer = Buffer.from('no photo');
  await choose(page, '添加照片', [
    { name: '说明.txt', mimeType: 'text/plain', buffer },
    { name: '残片.jpg', mimeType: 'image/jpeg', buffer },
  ]);
  await expect(page.getByText('“说明.txt”不是图片，图片“残片.jpg”无法读取')).toBeVisible();
  await expect(button(page, '查看照片')).toHaveCount(4);

  await server.fail('/pfo/v1/upload');
  // One photo is there already and four are the limit, so three of these are kept and the last is
  // dropped.
  await choose(page, '添加照片', ['墙面.png', '梁底.png', '柱脚.png', '多余.png'].map(photo));
  await expect(page.getByText('最多可选3个，已保留前3个')).toBeVisible();
  await button(page, '知道了').click();
  await expect(page.getByText('存在上传失败的照片，请删除后重新上传!')).toBeVisible();
  await expect(button(page, '添加照片')).toBeHidden();
  await button(page, '重新上传').click();
  await expect(page.getByText('已上传照片 4')).toBeVisible();

  // Starts at the second photo. The arrow key leads to the third and the button to the fourth.
  await button(page, '查看照片').nth(1).click();
  await expect(page.getByRole('heading', { name: '2 / 4' })).toBeVisible();
  await page.keyboard.press('ArrowRight');
  await button(page, '下一张').click();
  await expect(page.getByRole('heading', { name: '4 / 4' })).toBeVisible();
  await button(page, '删除').click();
  await button(page, '删除').last().click();
  // After the last of four photos is deleted, the viewer moves to the new last one.
  await expect(page.getByRole('heading', { name: '3 / 3' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('已上传照片 3')).toBeVisible();

  await button(page, '删除照片').first().click();
  await expect(page.getByText('您确认删除此图片么？')).toBeVisible();
  await button(page, '取消').click();
  await expect(page.getByText('已上传照片 3')).toBeVisible();
});

test('photos that could not be loaded appear when the network returns', async ({ as }) => {
  const page = await as('zhanggong');
  const context = page.context();
  await context.route(/\/files\/|attachment\/url/, (request) => request.abort());
  await openFields(page);
  const photos = page.locator('img[src*="/files/"]');
  await expect(button(page, '查看照片')).toHaveCount(4);
  await expect(photos).toHaveCount(0);
  await context.unrouteAll();
  // Removing the block tells the page nothing. Going offline and online again is what makes it
  // load the photos.
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(photos).toHaveCount(4);
});

test('a video is checked, confirmed, uploaded and played', async ({ as }) => {
  const page = await as('zhanggong');
  await openFields(page);
  const video = (name: string, buffer: Buffer) => ({ name, mimeType: 'video/mp4', buffer });

  // The extension decides: mkv is refused although the type says video/mp4. The capital letters of
  // MOV do no harm below.
  await choose(page, '添加视频', video('现场.mkv', Buffer.alloc(10)));
  await expect(page.getByText('当前仅支持一个格式为swf|flv|mp4|rmvb|avi|mpeg|ra|ram|mov|wmv的文件！')).toBeVisible();

  await choose(page, '添加视频', video('现场.MOV', Buffer.alloc(15.01 * 1024 * 1024)));
  await expect(page.getByText('当前视频大小为15.01MB，上传会需要几分钟时间，是否继续?')).toBeVisible();
  await button(page, '取消').click();
  await expect(page.getByText('已上传视频 0')).toBeVisible();

  // A real recording is needed here, since a buffer of zeros could not be played.
  await choose(page, '添加视频', video('现场.mp4', await recordVideo(page)));
  await expect(page.getByText('已上传视频 1')).toBeVisible();
  await button(page, '播放视频').first().click();
  await expect
    .poll(() => page.locator('video').evaluate((player: HTMLVideoElement) => player.currentTime))
    .toBeGreaterThan(0);
});
