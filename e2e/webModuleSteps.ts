import type { Page } from '@playwright/test';
import { expect } from './fixtures';

/** The frame of the module. A page that replaces the module is in the same frame. */
export const moduleOf = (page: Page) => page.locator('iframe').last().contentFrame();

export const openDemo = async (page: Page) => {
  await page.getByRole('button', { name: '桥接演示' }).click();
  await expect(moduleOf(page).getByRole('status')).toHaveText(/^已连接客户端/);
};

/** Calls a function of the client as a module does. */
export const call = async (page: Page, method: string, data: object = {}) => {
  const module = moduleOf(page);
  await module.getByLabel('方法').fill(method);
  await module.getByLabel('参数').fill(JSON.stringify(data));
  await module.getByRole('button', { name: '调用' }).click();
};

/** Calls a function on the module's own object. */
export const callAsFunction = (page: Page, method: string, ...args: unknown[]) =>
  moduleOf(page)
    .locator('body')
    .evaluate((_body, [name, values]) => (window as any).TellanBridge[name as string](...(values as unknown[])), [
      method,
      args,
    ] as const);

export const answers = (page: Page) => moduleOf(page).getByRole('list', { name: '结果' }).getByRole('listitem');
export const newest = (page: Page) => answers(page).first();
/** The values with which the function of the module was called last. */
export const values = async (page: Page) => JSON.parse(`[${(await newest(page).textContent())?.replace(/^\S+ /, '')}]`);
