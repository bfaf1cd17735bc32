/*
 * Drives a browser through a home page whose tabs mix screens of the client with web modules shown
 * in iframes. Most tests log in through `enter`, which returns once the greeting is visible, and
 * then move on by the names of tabs, buttons and headings. Where a test needs another menu, module
 * or organisation list, it changes the reply with `page.route` or `server.fail` before the login,
 * so that the first reply the client sees is already changed. Texts of a web module are read
 * through `web`, which looks into the iframe on show, so the right tab must be selected first.
 */
import type { Page } from '@playwright/test';
import { version } from '../package.json';
import { press } from './billSteps';
import { checkAccess, expect, logIn, test } from './fixtures';
import { longTimeout, openSettings } from './offlineSteps';
import { newest } from './webModuleSteps';

/**
 * The whole accessible name must match: '退出' does not find '退出登录', and '7号地块' does not find
 * '17号地块'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * Locators are resolved anew at each use, so the same expression means another iframe after a
 * change of tab. Frames of hidden tabs can stay in the document, which is why the selector asks
 * for a visible one.
 */
const web = (page: Page) => page.locator('iframe:visible').contentFrame();

/**
 * Waits for the greeting, so callers can use the tabs at once. The greeting knows two cases: any
 * account other than `wangwu` is expected to be greeted like `lina`, so a further account needs
 * its own name here.
 */
const enter = async (page: Page, account = 'lina') => {
  await page.goto('/');
  await logIn(page, account);
  // This account has to pick a tenant before a home page opens; `lina` gets there directly.
  if (account === 'wangwu') await button(page, '新城建设').click();
  await expect(heading(page, `Hi，${account === 'wangwu' ? '王五' : '李娜'}`)).toBeVisible();
};

/** Selects an organisation in the header of the current tab. */
const choose = async (page: Page, from: string, to: string) => {
  await button(page, from).click();
  // The search field shows that the list is open. Without this wait, the next click could hit a
  // button of the same name on the page behind it.
  await page.getByPlaceholder('请输入关键字搜索').waitFor();
  await button(page, to).click();
  await expect(button(page, to)).toBeVisible();
};

test('portal, dashboard, apps and settings of a tenant with the newer home page', async ({ page }) => {
  await enter(page);
  await expect(web(page).getByText('新城建设')).toBeVisible();
  await checkAccess(page);

  await tab(page, '看板').click();
  // The pattern accepts any number, so the check does not depend on how many inspections the
  // server reports.
  await expect(web(page).getByText(/^质量检查：本周 \d+/)).toBeVisible();
  await choose(page, '新城建设', '湖畔学校');
  await expect(web(page).getByText('湖畔学校')).toBeVisible();
  // Going through the `body` locator makes the function run inside the iframe, so `window` is that
  // of the web module. The flag is passed as an argument because a function sent to the browser
  // cannot see variables of the test.
  const fill = (enabled: boolean) =>
    web(page)
      .locator('body')
      .evaluate((_body, wanted) => (window as any).callMessage('fullScreen', { enabled: wanted }), enabled);
  await fill(true);
  await expect(button(page, '湖畔学校')).toBeHidden();
  await expect(tab(page, '看板')).toBeHidden();
  // Full screen hides the tabs, so it has to end before the next tab can be clicked.
  await fill(false);

  // The organisation of the dashboard does not change that of the other tabs.
  await tab(page, '工作台').click();
  await expect(heading(page, '集团管理')).toBeVisible();
  await button(page, '新城建设').click();
  // The list opens on the tab that fits the current organisation, 新城建设. The project chosen for the
  // dashboard must not show up here.
  await expect(tab(page, '企业应用')).toHaveAttribute('aria-selected', 'true');
  await expect(button(page, '湖畔学校')).toBeHidden();
  await checkAccess(page);
  await tab(page, '项目应用').click();
  await button(page, '北区医院').click();
  await expect(heading(page, '现场管理')).toBeVisible();
  await button(page, '质量检查').click();
  await expect(heading(page, '质检问题')).toBeVisible();
  // Leaves the app and returns to the home page, with 北区医院 still selected.
  await page.goBack();

  // `evaluate` waits for a promise that the function returns. The reload throws away whatever
  // exists in memory alone, so the selections have to be stored before it.
  await page.evaluate(() => (globalThis as any).storage.saved());
  await page.reload();
  await tab(page, '工作台').click();
  // Both selections survive the restart separately: 北区医院 for this tab, 湖畔学校 for the dashboard.
  await expect(button(page, '北区医院')).toBeVisible();
  await tab(page, '看板').click();
  await expect(button(page, '湖畔学校')).toBeVisible();

  await tab(page, '我的').click();
  await expect(page.getByText('新城建设').last()).toBeVisible();
  // The expected version comes from package.json, so a new release needs no change here.
  await expect(page.getByRole('button', { name: /^版本信息/ })).toContainText(`v${version}`);
  await checkAccess(page);
  await expect(button(page, '切换租户')).toBeHidden();
  await button(page, '退出登录').click();
  await press(page, '退出');
  // Logging out keeps the account name in the login form.
  await expect(page.getByPlaceholder('请输入账户名')).toHaveValue('lina');
});

test('a new project can be selected at once, and members can still use a level closed to outsiders', async ({
  page,
}) => {
  const barred = '**/configs/external.enterprise.disabled';
  await page.route(barred, (route) => route.fulfill({ json: { data: true } }));
  const organisations = '**/admin/depts/queryByDataScopeWithRoot*';
  // Passes the request on and removes one project from the real reply. Status and headers stay
  // those of `response`; `json` replaces the body.
  await page.route(organisations, async (route) => {
    const response = await route.fetch();
    const list: { name: string }[] = await response.json();
    await route.fulfill({ response, json: list.filter(({ name }) => name !== '北区医院') });
  });
  await enter(page);
  await tab(page, '工作台').click();
  await expect(heading(page, '集团管理')).toBeVisible();
  // From here on the server's full list gets through. 北区医院 can be selected below only if the
  // client asks again after its first list, without a restart or a new login.
  await page.unroute(organisations);
  await button(page, '新城建设').click();
  await tab(page, '项目应用').click();
  await button(page, '北区医院').click();
  await expect(heading(page, '现场管理')).toBeVisible();
  // The header now carries the project's name, so this button reopens the list. The way back to
  // the enterprise level must still work although the reply above was `true` from the start.
  await button(page, '北区医院').click();
  await tab(page, '企业应用').click();
  await button(page, '新城建设').click();
  await expect(heading(page, '集团管理')).toBeVisible();
});

test('a user with both kinds of home pages can switch between them, also through a message', async ({
  page,
  server,
}) => {
  await enter(page, 'wangwu');
  await tab(page, '我的').click();
  await button(page, '切换租户').click();
  await button(page, '示例建设集团').click();
  await button(page, '滨江花园一期').click();
  await expect(heading(page, '滨江花园一期')).toBeVisible();
  // The missing tab shows that the other kind of home page is open, with the project itself as its
  // heading.
  await expect(tab(page, '工作台')).toBeHidden();

  // Starts the client through an address, as a message would. `URLSearchParams` escapes the JSON
  // in `o`, and each call logs in again for a fresh `c`. Going back from the task page must lead
  // to the home page that belongs to the given tenant and project.
  const follow = async (tenantId: string, projectId: string) => {
    const item = JSON.stringify({ type: 'MissionsPage' });
    const launch = { sso: 'token', t: tenantId, p: projectId, c: await server.login('wangwu'), o: item };
    await page.goto(`/?${new URLSearchParams(launch)}`);
    await expect(heading(page, '任务')).toBeVisible();
    await button(page, '返回').click();
  };
  await follow('102', '2102');
  await tab(page, '工作台').click();
  await expect(button(page, '北区医院')).toBeVisible();
  await expect(button(page, '质量检查')).toBeVisible();
  // Tenant 101 brings back the home page with the project heading, after 102 had opened the one
  // with 工作台.
  await follow('101', '2001');
  await expect(heading(page, '滨江花园一期')).toBeVisible();
});

test('favourites belong to the apps of their project, and the next user does not see them', async ({ page }) => {
  await enter(page);
  await tab(page, '工作台').click();
  await button(page, '新城建设').click();
  await tab(page, '项目应用').click();
  await button(page, '湖畔学校').click();
  await button(page, '添加常用').click();
  await page.getByRole('button', { name: '添加至常用 文档中心' }).click();
  await page.goBack();
  // The app now appears twice: as a favourite and in the list of apps.
  await expect(button(page, '文档中心')).toHaveCount(2);
  await tab(page, '我的').click();
  await button(page, '退出登录').click();
  await press(page, '退出');
  await expect(page.getByPlaceholder('请输入账户名')).toHaveValue('lina');
  await enter(page, 'wangwu');
  await tab(page, '工作台').click();
  // The next user starts at the enterprise level, not in the project that the previous user had
  // selected.
  await expect(heading(page, '集团管理')).toBeVisible();
  await tab(page, '我的').click();
  await button(page, '退出登录').click();
  await press(page, '退出');
  await expect(page.getByPlaceholder('请输入账户名')).toHaveValue('wangwu');
  await enter(page);
  await tab(page, '工作台').click();
  // Project and favourite of the first user outlast the session of another user on the same
  // device.
  await expect(button(page, '湖畔学校')).toBeVisible();
  await expect(button(page, '文档中心')).toHaveCount(2);
});

test('a project of the newer home page also works offline', async ({ page }) => {
  await enter(page);
  await tab(page, '工作台').click();
  await button(page, '新城建设').click();
  await tab(page, '项目应用').click();
  await button(page, '湖畔学校').click();
  await openSettings(page);
  // The update button shows that the download has got far enough to switch, which can take long.
  await expect(button(page, '全部更新').first()).toBeVisible(longTimeout);
  await press(page, '切换到离线模式');
  await press(page, '直接切换');
  await tab(page, '工作台').click(longTimeout);
  await expect(page.getByText(/^离线模式，/)).toBeVisible();
  await expect(button(page, '质量检查')).toBeVisible();
  // Offline, the project offers fewer apps: 质量检查 stays, 文档中心 disappears.
  await expect(button(page, '文档中心')).toBeHidden();
});

test('a tree of 5,000 organisations appears at once, and is filtered while the user types', async ({
  page,
  server,
}) => {
  const root = { id: '10', parentId: '', type: 'GROUP', name: '新城建设', extData: '{}', hasSubData: 1 };
  // Name and id share the index, so a choice can be recognised later: 4999号地块 has the id 100,000 +
  // 4999 = 104999, which the dashboard shows as 组织 104999.
  const projects = Array.from({ length: 5000 }, (_, index) => ({
    id: String(100_000 + index),
    parentId: '10',
    type: 'PROJECT',
    name: `${index}号地块`,
    extData: '{}',
  }));
  // With status 200 this call serves to replace the reply; `always` keeps it in force for repeated
  // requests.
  await server.fail('/admin/depts/queryByDataScopeWithRoot', { status: 200, body: [root, ...projects], always: true });
  await enter(page);
  await tab(page, '看板').click();
  // The clock covers the opening of the list up to its first visible projects, not the login or
  // the download.
  const begin = Date.now();
  await button(page, '新城建设').click();
  await expect(button(page, '7号地块')).toBeVisible();
  expect(Date.now() - begin).toBeLessThan(5000);
  // Sends one key after the other, so the list is filtered for 4, 49, 499 and 4999, which `fill`
  // would not do.
  await page.getByPlaceholder('请输入关键字搜索').pressSequentially('4999');
  await button(page, '4999号地块').click();
  await expect(web(page).getByText('组织 104999')).toBeVisible();
});

test('tabs and settings can be web modules that are not listed as apps', async ({ page }) => {
  const moduleCode = 'Demo_Portal_For_Mobile';
  await page.route('**/app/portals/menus/byPortalType?portalType=ALL*', async (route) => {
    const response = await route.fetch();
    // Without a `parentId` this entry becomes a tab. The two below hang under 291 and become rows
    // of 我的, one found by its module code, the other by the address in `config`.
    const report = { id: '280', name: '报表', type: 'H5Screen', moduleCode, orderNum: 8, visible: true };
    const help = { id: '294', parentId: '291', name: '帮助', type: 'SettingRowItemView', moduleCode, visible: true };
    const config = { url: '/h5/portal.html?orgId=7&orgType=NEWS' };
    const news = { id: '295', parentId: '291', name: '公告', type: 'SettingRowItemView', config, visible: true };
    await route.fulfill({ response, json: [...(await response.json()), report, help, news] });
  });
  await enter(page);
  await tab(page, '报表').click();
  await expect(web(page).getByText('新城建设')).toBeVisible();
  await tab(page, '我的').click();
  await button(page, '帮助').click();
  await expect(heading(page, '帮助')).toBeVisible();
  await expect(web(page).getByText('新城建设')).toBeVisible();
  await page.goBack();
  await button(page, '公告').click();
  // The `orgId=7` of the configured address is kept and not replaced by the current organisation.
  await expect(web(page).getByText('组织 7')).toBeVisible();
});

test('the web module in a tab is informed when the user returns', async ({ page }) => {
  const extData = { staticUrl: '/app-m/apiDemo.html?{timestamp}', onDidFocusCallbackName: 'onEvent' };
  await page.route('**/app/modules/queryByCodes', async (route) => {
    const response = await route.fetch();
    const modules: { code: string }[] = await response.json();
    // Replaces the whole `extData` of one module and leaves the others as the server sent them.
    const json = modules.map((one) => (one.code === 'Demo_Portal_For_Mobile' ? { ...one, extData } : one));
    await route.fulfill({ response, json });
  });
  await enter(page);
  // The module has to be connected before the user leaves the tab; otherwise the event of the
  // return could find nobody listening.
  await expect(web(page).getByRole('status')).toHaveText(/^已连接客户端/);
  await tab(page, '我的').click();
  await tab(page, '门户').click();
  await expect(newest(page)).toContainText('onDidFocus');
});

test('a user whose menu has no personal tab can still log out', async ({ page }) => {
  await page.route('**/app/portals/menus/byPortalType?portalType=ALL*', async (route) => {
    const response = await route.fetch();
    const menu: { name: string }[] = await response.json();
    await route.fulfill({ response, json: menu.filter(({ name }) => name !== '我的') });
  });
  await enter(page);
  // The tab must be there although the menu no longer lists it.
  await tab(page, '我的').click();
  await button(page, '退出登录').click();
  await press(page, '退出');
  await expect(page.getByPlaceholder('请输入账户名')).toHaveValue('lina');
});

test('a home page and a module that cannot be loaded show this, and a retry works', async ({ page }) => {
  const menu = '**/app/portals/menus/byPortalType?portalType=ALL*';
  await page.route(menu, (route) => route.fulfill({ status: 500 }));
  await page.goto('/');
  await logIn(page, 'lina');
  const retry = page.getByRole('button', { name: /重新加载/ });
  await expect(retry).toBeVisible();
  await expect(button(page, '退出')).toBeVisible();
  await page.unroute(menu);
  // The second fault is set before the retry, so the menu now loads while its web module fails.
  // The same retry button then covers the smaller failure inside the home page.
  await page.route('**/h5/portal.html*', (route) => route.abort());
  await retry.click();
  await expect(heading(page, 'Hi，李娜')).toBeVisible();
  await expect(retry).toBeVisible();
  await page.unrouteAll();
  await retry.click();
  await expect(web(page).getByText('新城建设')).toBeVisible();
});

test('home pages that are web modules appear in the tabs of the older home page', async ({ page }) => {
  await page.goto('/');
  await logIn(page, 'chenxi');
  await tab(page, '企业看板').click();
  await expect(web(page).getByText('云杉里')).toBeVisible();
  await expect(heading(page, '云杉里')).toBeVisible();

  await page.route('**/h5/dashboard.html*', (route) => route.abort());
  await tab(page, '项目看板').click();
  const retry = page.getByRole('button', { name: /重新加载/ });
  await expect(retry).toBeVisible();
  await page.unrouteAll();
  await retry.click();
  await expect(web(page).getByText('云杉里')).toBeVisible();
  // Looking at another tab keeps what the user has typed there.
  const module = web(page).locator('body');
  // The mark exists in this document alone, so a reload of the iframe would lose it. `module` is
  // resolved again after the return and must find the same page.
  await module.evaluate((body) => body.setAttribute('data-typed', ''));
  await tab(page, '企业看板').click();
  await tab(page, '项目看板').click();
  await expect(module).toHaveAttribute('data-typed');
});
