import type { Locator, Page } from '@playwright/test';
import { addPhoto, button, heading, openBills, row } from './billSteps';
import { expect, test } from './fixtures';

/** Taps an element, and then the same position again, whatever is there now. */
const tapTwice = async (page: Page, what: Locator, pause = 200) => {
  await expect(what).toBeVisible();
  await page.waitForTimeout(400);
  const { x, y, width, height } = (await what.boundingBox())!;
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tap();
  await page.waitForTimeout(pause);
  await tap();
};

test('a double tap selects only once, and does not press what appears under the finger', async ({ as }) => {
  const page = await as('zhangjian', undefined, true);
  await openBills(page, '安全检查', '安全隐患');
  await tapTwice(page, button(page, '新建'));
  await expect(heading(page, '新建安全检查单')).toBeVisible();
  await addPhoto(page, [160, 90, 60]);
  // Each choice opens the next one in the same position, where the second tap must not select anything.
  await tapTwice(page, page.getByRole('radio', { name: '一标段' }), 600);
  await expect(page.getByRole('radio', { name: '施工现场' })).toBeVisible();
  await tapTwice(page, page.getByRole('radio', { name: '施工现场' }));
  await expect(row(page, '地点')).toContainText('施工现场');
});

test('the menu of a long press stays open when the finger is lifted', async ({ as }) => {
  const page = await as('zhanggong', undefined, true);
  const files = button(page, '项目资料');
  await files.scrollIntoViewIfNeeded();
  const { x, y } = (await files.boundingBox())!;
  const finger = await page.context().newCDPSession(page);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 30, y: y + 30 }] });
  const add = page.getByRole('menuitem', { name: '添加至常用' });
  await expect(add).toBeVisible();
  await page.waitForTimeout(500);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await page.waitForTimeout(400);
  await add.tap();
  await expect(files).toHaveCount(2);
});
