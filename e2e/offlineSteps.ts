import type { Page } from '@playwright/test';
import { button, heading, press, row } from './billSteps';
import { expect } from './fixtures';

/** Each user first downloads about two dozen replies, one after the other. */
export const longTimeout = { timeout: 90_000 };

export const goBack = (page: Page) => button(page, '返回').last().click();
export const tab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`^${name}`) });
export const menu = async (page: Page, entry: string) => {
  await button(page, '更多').click();
  await page.getByRole('menuitem', { name: entry }).click();
};
export const confirm = async (page: Page, question: string, answer: string | RegExp = /^确认$/) => {
  await expect(page.getByText(question)).toBeVisible();
  await page.getByRole('button', { name: answer, exact: true }).click();
};
/** Accepts the question, whether or not some to-dos are not downloaded. */
export const atOnce = /^(确认|直接切换)$/;

/** Blocks all requests to the server. Only the files of the client still load, because a phone has them on its disk. */
export const loseNetwork = (page: Page) =>
  page.context().route('**/*', (route) => {
    const request = route.request();
    const isClient = request.isNavigationRequest() || /\.(js|css|png|ttf|ico)(\?|$)/.test(request.url());
    return isClient ? route.continue() : route.abort('internetdisconnected');
  });
export const findNetwork = (page: Page) => page.context().unrouteAll();

export const openSettings = async (page: Page) => {
  await button(page, '离线设置').click();
  await expect(heading(page, '离线设置')).toBeVisible();
};

/** Downloads the data of the project and the to-do with this text, then switches to offline mode. */
export const goOffline = async (page: Page, todo?: string, answer: string | RegExp = atOnce) => {
  await openSettings(page);
  // Everything is downloaded.
  await expect(button(page, '全部更新').first()).toBeVisible(longTimeout);
  if (todo) {
    await row(page, '我的待办数据').click();
    const card = page.getByRole('button', { name: todo });
    await card.locator('xpath=following-sibling::*').click();
    await tab(page, '已离线').click();
    await expect(card).toBeVisible(longTimeout);
    await goBack(page);
  }
  await press(page, '切换到离线模式');
  await confirm(page, '当前操作环境为在线模式，要切换至离线模式吗?', answer);
  await expect(button(page, '离线模式切换')).toBeVisible(longTimeout);
  await loseNetwork(page);
};

export const goOnline = async (page: Page) => {
  await findNetwork(page);
  await button(page, '离线模式切换').click();
  await confirm(page, '当前操作环境为离线模式，要切换至在线模式吗?');
  await expect(button(page, '离线模式切换')).toBeHidden(longTimeout);
};
