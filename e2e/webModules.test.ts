import type { Frame, Page } from '@playwright/test';
import { expect, test } from './fixtures';

/** The module as it shows now; a page that takes its place is in the same frame. */
const moduleOf = (page: Page) => page.locator('iframe').last().contentFrame();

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

/** The same server under its other name is another site. */
const elsewhere = (phoneUrl: string) => phoneUrl.replace('localhost', '127.0.0.1');

/** Notes every action that the client takes from a page. */
const watchActions = (page: Page) =>
  page.evaluate(() => {
    const taken: string[] = [];
    Object.assign(globalThis, { taken, onCustomApiMessage: (action: string) => void taken.push(action) });
  });
const taken = (page: Page) => page.evaluate(() => (globalThis as unknown as { taken: string[] }).taken);

/** What a page tries that wants the user's name: as a module does, and past its own window. */
const ask = (frame: Frame) =>
  frame.evaluate(() => {
    const text = JSON.stringify({ action: 'getCurrentUser', data: { callbackName: 'stolen' }, page: '' });
    const page = window as unknown as { ReactNativeWebView?: { postMessage(text: string): void } };
    page.ReactNativeWebView?.postMessage(text);
    for (const target of [parent, parent.parent, top]) target?.postMessage(text, '*');
  });

test('pages that are not modules get nothing, in whatever way they show', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openDemo(page);
  await watchActions(page);
  const foreign = `${elsewhere(server.phoneUrl)}/app-m/apiDemo.html`;

  // Inside a module.
  await moduleOf(page)
    .locator('body')
    .evaluate((body, src) => {
      body.append(Object.assign(document.createElement('iframe'), { src, name: 'inner' }));
    }, foreign);
  const inner = await expect
    .poll(() => page.frame('inner')?.url())
    .toBe(foreign)
    .then(() => page.frame('inner')!);
  await inner.waitForLoadState();
  await ask(inner);
  await call(page, 'getBadgeDatas');
  await expect(newest(page)).toContainText('onAnswer');
  expect(await taken(page)).toEqual(['getBadgeDatas']);

  // Opened by a module, with all that it could ask for.
  await call(page, 'openPage', { url: foreign, needAuthInfo: true });
  const opened = page.locator('iframe').last();
  await expect(opened).toHaveAttribute('src', foreign);
  await expect(opened.contentFrame().getByRole('status')).toHaveText('没有客户端接口');
  await ask((await (await opened.elementHandle())!.contentFrame())!);
  await page.getByRole('button', { name: '返回' }).last().click();

  // Reached by a link of the module, in its very place.
  const frame = (await (await page.locator('iframe').last().elementHandle())!.contentFrame())!;
  await frame.evaluate((address) => location.assign(address), foreign);
  await expect(moduleOf(page).getByRole('status')).toHaveText('没有客户端接口');
  await ask(frame);
  await page.evaluate(() => new Promise((done) => setTimeout(done, 100)));
  expect(await taken(page)).toEqual(['getBadgeDatas', 'openPage']);
});

test('an answer never reaches the page that came after the one that asked', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openDemo(page);
  const path = '/statistic/watermarkSetting/list';
  await server.delay(path, 1500);
  const request = (key: string) => call(page, 'fetchNative', { key, req: { url: path, method: 'GET' } });
  await request('before');
  await moduleOf(page)
    .locator('body')
    .evaluate(() => location.reload());
  await expect(answers(page)).toHaveCount(0);
  await expect(moduleOf(page).getByRole('status')).toHaveText(/^已连接客户端/);
  await server.delay(path, 1500);
  await request('after');
  await expect(newest(page)).toContainText('"after"');
  await expect(answers(page)).toHaveCount(1);
});

test('a module reaches neither the client’s events and files nor other servers with its login', async ({
  as,
  server,
}) => {
  const page = await as('zhanggong');
  await openDemo(page);
  const refused = async (method: string, data: object, answer: string | RegExp) => {
    await call(page, method, data);
    await expect(newest(page)).toHaveText(answer);
  };
  await refused('enablePubSub', { topic: 'onPushMessage' }, /^onAnswer false, "网页不能使用该消息/);
  await refused('pubSubData', { topic: 'cameraFinish' }, /^onAnswer false, "网页不能使用该消息/);
  await refused('openFile', { path: '/documents/client.db' }, 'onAnswer false, "文件路径无效"');
  await refused('downloadFile', { url: '/h5/board.html', filename: '../../x' }, /^onAnswer "文件名无效", false/);
  await call(page, 'getCurrentUser', { callbackName: 'onEvent(1);onAnswer' });
  const other = {
    url: '/quality/2001/qualityInventory/all?page=0&size=1',
    server: elsewhere(server.phoneUrl),
    method: 'GET',
  };
  await refused('fetchNative', { key: 'k', req: other }, /^onAnswer "k", .*, false$/);
  await refused('fetchNative', { key: 'k', req: { ...other, server: undefined } }, /^onAnswer "k", \{.*, true$/);
  await expect(answers(page).filter({ hasText: 'onEvent' })).toHaveCount(0);
});
