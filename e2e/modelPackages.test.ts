import type { Page } from '@playwright/test';
import { openBills } from './billSteps';
import { checkAccess, expect, test } from './fixtures';
import { goBack, goOffline, openSettings } from './offlineSteps';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name }).click();

/** A browser takes its time to unpack. */
const arrived = (page: Page) => expect(page.getByText('已缓存', { exact: true })).toHaveCount(1, { timeout: 40_000 });

/** Chooses the newest version of drawings or models, from the home page on. */
const open = async (page: Page, entry: string) => {
  await openSettings(page);
  await button(page, entry).click();
  await expect(button(page, /^版本/)).toContainText(/V2.0|施工图第二版/);
  await checkAccess(page);
  await button(page, '查看文档').click();
};

test('a problem is raised at an element where there is no network, and the model can be taken off the device', async ({
  as,
}) => {
  test.setTimeout(300_000);
  const page = await as('zhangjian');
  const viewer = page.frameLocator('iframe');
  await open(page, '缓存模型');
  await button(page, '结构').click();
  await checkAccess(page);
  // What the page needs besides the package comes with the client on phones, and with the first visit in browsers.
  await button(page, /^1号楼.rvt/).click();
  await expect(viewer.getByRole('button', { name: '模型树' })).toBeVisible();
  await goBack(page);

  await tick(page, '1号楼.rvt');
  await tick(page, '2号楼.rvt');
  await button(page, '缓存').click();
  await expect(page.getByText('正在生成离线包，请稍后重试')).toBeVisible();
  await arrived(page);

  for (let pages = 0; pages < 4; pages++) await goBack(page);
  await goOffline(page);
  await openBills(page);
  await page.getByRole('tab', { name: '模型' }).click();
  await button(page, '结构').click();
  await button(page, /^1号楼.rvt/).click();
  await expect(page.locator('iframe')).toHaveAttribute('src', /\/offline\//);
  await expect(viewer.getByRole('button', { name: '单据 20004' })).toBeVisible();
  await viewer.getByRole('button', { name: '模型树' }).click();
  await button(page, '楼层').click();
  await expect(page.getByText('5层', { exact: true })).toBeVisible();
  await button(page, '关闭').click();
  await expect(async () => {
    await viewer.locator('canvas').first().click();
    await expect(viewer.getByText('外墙')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await viewer.getByRole('button', { name: '属性' }).click();
  await button(page, '尺寸').click();
  await expect(page.getByText('厚度')).toBeVisible();
  await button(page, '关闭').click();
  await button(page, '新建').click();
  await expect(button(page, /^关联模型/)).toContainText('外墙');

  await page.reload();
  await page.getByRole('heading', { name: '滨江花园一期' }).waitFor();
  await open(page, '已缓存模型');
  await button(page, '结构').click();
  await expect(button(page, /^2号楼.rvt/)).toHaveCount(0);
  await page.getByRole('checkbox', { name: '全选' }).click();
  await button(page, '移除').click();
  await page.getByRole('dialog').getByRole('button', { name: '移除' }).click();
  await expect(page.getByText('暂无模型').last()).toBeVisible();
});

test('a drawing that was on its way when the client ended arrives after the next start', async ({ as, server }) => {
  const page = await as('zhangjian');
  await open(page, '缓存图纸');
  await server.delay('/packages/:code/:name', 5000);
  await tick(page, '一层平面图.dwg');
  await button(page, '缓存').click();
  await expect(button(page, '暂停 一层平面图.dwg')).toBeVisible();
  await page.reload();
  await page.getByRole('heading', { name: '滨江花园一期' }).waitFor();
  await open(page, '已缓存图纸');
  await arrived(page);
  await button(page, /^一层平面图.dwg/).click();
  await expect(page.locator('iframe')).toHaveAttribute('src', /\/offline\//);
  await expect(page.frameLocator('iframe').getByRole('button', { name: '全图' })).toBeVisible();
});
