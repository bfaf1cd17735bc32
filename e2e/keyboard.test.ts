import type { Locator, Page } from '@playwright/test';
import { demoPassword } from '../server/data/accounts';
import { button, heading, notice, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

test.use({ viewport: { width: 1280, height: 800 } });

/** The largest allowed number of Tab presses from the first focus of a page or dialog to any element. */
const FAR = 40;

/** Moves the focus to an element with Tab, as users without a mouse have to. */
async function reach(page: Page, target: Locator) {
  const nextKey = () =>
    target.first().evaluate((element) => {
      const active = document.activeElement ?? document.body;
      if (element === active) return undefined;
      const isBefore = active.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_PRECEDING;
      return isBefore && !element.contains(active) ? 'Shift+Tab' : 'Tab';
    });
  let steps = 0;
  for (let key = await nextKey(); key; key = await nextKey()) {
    steps += 1;
    if (steps > FAR) throw new Error(`Tab does not lead to ${target}`);
    await page.keyboard.press(key);
  }
}

const press = async (page: Page, target: Locator) => {
  await reach(page, target);
  await page.keyboard.press('Enter');
};
const type = async (page: Page, target: Locator, text: string) => {
  await reach(page, target);
  await page.keyboard.insertText(text);
};

/** Logs in and opens the list of bills. */
const begin = async (page: Page, address: string, account: string) => {
  await page.goto(address);
  await type(page, page.getByPlaceholder('请输入账户名'), account);
  await type(page, page.getByPlaceholder('请输入密码'), demoPassword);
  await checkAccess(page);
  await reach(page, page.getByRole('checkbox', { name: '我已仔细阅读并同意' }));
  await page.keyboard.press('Space');
  await press(page, button(page, '登 录'));
  await heading(page, '项目列表').waitFor();
  await checkAccess(page);
  await press(page, page.getByRole('button', { name: '滨江花园一期' }));
  await heading(page, '滨江花园一期').waitFor();
  await checkAccess(page);
  await press(page, button(page, '质量检查'));
  await heading(page, '质检问题').waitFor();
};

const choosePerson = async (page: Page, field: string, firm: string, name: string) => {
  await press(page, row(page, field));
  await heading(page, '选择人员').waitFor();
  const person = page.getByRole('checkbox', { name }).or(page.getByRole('radio', { name }));
  await button(page, firm).waitFor();
  if (!(await person.isVisible())) await press(page, button(page, firm));
  await checkAccess(page);
  const isSingle = await page.getByRole('radio', { name }).isVisible();
  if (isSingle || !(await person.isChecked())) await press(page, person);
  if (!isSingle) await press(page, button(page, '确定'));
  await expect(page.getByText(name).last()).toBeVisible();
  // The field has the focus again, so that the way to the next one is short.
  await expect(row(page, field)).toBeFocused();
};

test('a bill is created, rectified and closed with the keyboard alone, on pages that screen readers can read', async ({
  browser,
  server,
}) => {
  // Three people work one after the other.
  test.slow();
  const open = async (account: string) => {
    const page = await (await browser.newContext({ viewport: { width: 1280, height: 800 } })).newPage();
    await begin(page, server.webUrl, account);
    return page;
  };
  const inspector = await open('zhangjian');
  await checkAccess(inspector);
  await press(inspector, button(inspector, '新建'));
  await press(inspector, row(inspector, '标段'));
  await press(inspector, inspector.getByRole('radio', { name: '一标段' }));
  await press(inspector, inspector.getByRole('radio', { name: '1号楼' }));
  await press(inspector, button(inspector, '确定'));
  await press(inspector, inspector.getByRole('button', { name: '主体结构' }));
  await press(inspector, button(inspector, '钢筋保护层'));
  await type(inspector, inspector.getByLabel('现场情况描述'), '，键盘记录');
  await choosePerson(inspector, '责任人', '建工一公司', '李工');
  await choosePerson(inspector, '复查人', '监理公司', '王监');
  await checkAccess(inspector);
  await press(inspector, button(inspector, '提交'));
  // A screen reader reads the date, state, problem and place of the card.
  const card = (page: Page) => page.getByRole('button', { name: /^\d{4}.*键盘记录/ });
  await expect(card(inspector)).toHaveAccessibleName(/^\d{4}-\d\d-\d\d .*待整改.*键盘记录.*1号楼/);

  for (const [account, step, send] of [
    ['ligong', '整改', '提交'],
    ['wangjian', '复查', '问题关闭'],
  ] as const) {
    const page = await open(account);
    await press(page, card(page));
    await heading(page, '问题整改').waitFor();
    await checkAccess(page);
    await press(page, button(page, step));
    await type(page, page.getByLabel('现场情况描述'), `${step}完毕`);
    await checkAccess(page);
    await press(page, button(page, send));
    await expect(notice(page, '提交成功')).toBeVisible();
    await press(page, button(page, '返回'));
    await expect(card(page)).toBeFocused();
  }
  await expect(card(inspector)).toBeVisible();
});
