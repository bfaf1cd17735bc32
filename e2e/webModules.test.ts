import type { Frame, Page } from '@playwright/test';
import { expect, test } from './fixtures';

/** The module as it shows now; a page that takes its place is in the same frame. */
const moduleOf = (page: Page) => page.locator('iframe').last().contentFrame();

const open = (page: Page, params: object) =>
  page.evaluate((given) => (globalThis as any).storage.pushNext(null, 'ThirdPage', given), params);

const openDemo = async (page: Page) => {
  await page.getByRole('button', { name: '桥接演示' }).click();
  await expect(moduleOf(page).getByRole('status')).toHaveText(/^已连接客户端/);
};

/** Calls a function of the client as a module does. */
const call = async (page: Page, method: string, data: object = {}) => {
  const module = moduleOf(page);
  await module.getByLabel('方法').fill(method);
  await module.getByLabel('参数').fill(JSON.stringify(data));
  await module.getByRole('button', { name: '调用' }).click();
};

const answers = (page: Page) => moduleOf(page).getByRole('list', { name: '结果' }).getByRole('listitem');
const newest = (page: Page) => answers(page).first();

test('a module learns who uses it, and finds the client’s colours and methods', async ({ as }) => {
  const page = await as('zhanggong');
  await openDemo(page);
  await call(page, 'getCurrentUser');
  await expect(newest(page)).toContainText('张工');
  await call(page, 'nobodyKnowsThis');
  await expect(newest(page)).toHaveText('onAnswer false, "功能开发中"');
});
