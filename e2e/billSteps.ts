// The steps of a user on the pages of all kinds of bills.
import { expect, type Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import { checkAccess } from './fixtures';

export const row = (page: Page, title: string) => page.getByRole('button', { name: new RegExp(`^${title}`) });
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * The card of a record in a list. Its name starts with the day of the last change and contains everything that the card
 * shows.
 */
export const card = (page: Page, description: string | RegExp = '') =>
  page.getByRole('button', { name: new RegExp(`^\\d{4}-\\d\\d-\\d\\d.*${RegExp(description).source}`) });
export const press = (page: Page, name: string) => button(page, name).click();
export const notice = (page: Page, text: string) => page.getByRole('status').getByText(text);
/** The error message at a refused field. */
export const refusal = (page: Page, text: string) => page.getByRole('alert').getByText(text);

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
  // If uploads fail, the photo soon offers a retry. A new form may already show its next choice above the photo.
  const photo = page.getByRole('button', { name: /^(查看照片|重新上传)$/, includeHidden: true });
  await expect(photo.first()).toBeAttached();
};

export const choosePerson = async (page: Page, field: string, firm: string, name: string) => {
  await row(page, field).click();
  const person = page.getByRole('radio', { name }).or(page.getByRole('checkbox', { name })).last();
  // The required firm is already open, and the usual person for the place is already selected.
  await button(page, firm).waitFor();
  if (!(await person.isVisible())) await button(page, firm).click();
  const isSingle = (await person.getAttribute('role')) === 'radio';
  if (isSingle || !(await person.isChecked())) await person.click();
  if (!isSingle) await button(page, '确定').click();
  await expect(heading(page, '选择人员')).toBeHidden();
};

/** A new form opens each choice after the previous one, and the first choice as soon as it has a photo. */
export const choosePlace = async (page: Page, { isOpen = false, levels = ['1号楼'] } = {}) => {
  if (!isOpen) await row(page, '标段').click();
  await page.getByRole('radio', { name: '一标段' }).click();
  for (const level of levels) await page.getByRole('radio', { name: level }).click();
  await button(page, '确定').click();
  await expect(heading(page, '检查项')).toBeVisible();
};

/** Selects the checkpoint of a problem, on the page that opens after the place. */
export const chooseCheckpoint = async (page: Page, group = '主体结构', item = '钢筋保护层') => {
  // The page opens at the last selected item.
  await button(page, item).or(page.getByText(group)).first().waitFor();
  if (await button(page, item).isHidden()) await page.getByText(group).click();
  await button(page, item).click();
  await expect(row(page, '质检项目')).toContainText(item);
};

export const rectify = async (page: Page, text: string) => {
  await button(page, '整改').click();
  await page.getByLabel('现场情况描述').fill(text);
  await press(page, '提交');
};
