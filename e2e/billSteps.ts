// What a user does on the pages of bills, whatever they are about.
import { expect, type Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import { checkAccess } from './fixtures';

export const row = (page: Page, title: string) => page.getByRole('button', { name: new RegExp(`^${title}`) });
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/** The card of a record in a list: its name begins with the day of its last change, and says all that it shows. */
export const card = (page: Page, description: string | RegExp = '') =>
  page.getByRole('button', { name: new RegExp(`^\\d{4}-\\d\\d-\\d\\d.*${RegExp(description).source}`) });
/** The kit's buttons take a press so soon after another for its echo. */
export const press = async (page: Page, name: string) => {
  await page.waitForTimeout(600);
  await button(page, name).click();
};
export const notice = (page: Page, text: string) => page.getByRole('status').getByText(text);

export const openBills = async (page: Page, tile = '质量检查', title = '质检问题') => {
  await button(page, tile).click();
  await expect(heading(page, title)).toBeVisible();
  await checkAccess(page);
};

export const openBill = async (page: Page, description: string, title = '问题整改') => {
  await page.getByRole('button', { name: description }).first().click();
  await expect(heading(page, title)).toBeVisible();
  await checkAccess(page);
};

export const addPhoto = async (page: Page, colour: [number, number, number]) => {
  await button(page, '添加照片').click();
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: '相册', exact: true }).click();
  await (await dialog).setFiles([{ name: '现场.png', mimeType: 'image/png', buffer: sitePhoto(colour) }]);
  // Where uploads fail, the photo soon asks to be sent again.
  await expect(page.getByRole('button', { name: /^(查看照片|重新上传)$/ }).first()).toBeVisible();
};

export const choosePerson = async (page: Page, field: string, firm: string, name: string) => {
  await row(page, field).click();
  const person = page.getByRole('radio', { name }).or(page.getByRole('checkbox', { name })).last();
  // The firm that is wanted stands open, and whoever is usual at the place is chosen already.
  await button(page, firm).waitFor();
  if (!(await person.isVisible())) await button(page, firm).click();
  const isSingle = (await person.getAttribute('role')) === 'radio';
  if (isSingle || !(await person.isChecked())) await person.click();
  if (!isSingle) await button(page, '确定').click();
  await expect(heading(page, '选择人员')).toBeHidden();
};

export const choosePlace = async (page: Page) => {
  await row(page, '标段').click();
  await page.getByRole('radio', { name: '一标段' }).click();
  await row(page, '部位').click();
  await page.getByRole('radio', { name: '1号楼' }).click();
  await button(page, '确定').click();
};

export const rectify = async (page: Page, text: string) => {
  await button(page, '整改').click();
  await page.getByLabel('现场情况描述').fill(text);
  await press(page, '提交');
};
