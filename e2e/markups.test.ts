/*
 * Drives the client in a browser through markups, document sharing, the version menus, the
 * integrated model and an embedded web module. The helpers above the tests chain from the home
 * page of a project down to one markup, and each waits for the heading of its page before the next
 * step starts. Tests sign users in with `as`, and use `server` to send requests behind the page's
 * back, to delay or fail a reply, or to read what the client sent. Locators are looked up anew at
 * each use, so one locator can be checked before and after a change. Test names and texts rely on
 * seeded data.
 */
import type { Page } from '@playwright/test';
import { button, heading, notice } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

// Each of these journeys is long.
test.slow();

/**
 * Playwright refuses to click a locator with several matches. `last()` picks the final one in the
 * document when more than one return button is present.
 */
const goBack = (page: Page) => button(page, '返回').last().click();
const choose = (page: Page, entry: string) => page.getByRole('menuitem', { name: entry }).click();
const card = (page: Page, text: string) => page.getByRole('button', { name: text }).first();

const openDrawings = async (page: Page, version = 'V2.0') => {
  await button(page, '施工图纸').first().click();
  await page.getByRole('button', { name: version }).click();
  await expect(heading(page, version)).toBeVisible();
};

/**
 * Expects to start where the entry 施工图纸 can be pressed, and passes through the version V2.0, so
 * the file must belong to that version. It ends on the list of markups with the tab untouched.
 */
const openMarkups = async (page: Page, file = '一层平面图.dwg') => {
  await openDrawings(page);
  // A press on the name opens the file, like a press on its picture.
  await page.getByText(file, { exact: true }).click();
  // The heading must be there before the menu is pressed. Otherwise `last()` could still pick a
  // button of the page before.
  await expect(heading(page, file)).toBeVisible();
  await button(page, '更多').last().click();
  await choose(page, '查看批注');
  await expect(heading(page, '批注')).toBeVisible();
};

const openMarkup = async (page: Page, text: string) => {
  // The text is matched as a part of the button's name, so the title of a markup is enough. The
  // first match wins.
  await card(page, text).click();
  await expect(page.getByRole('heading', { name: /评论\(\d+\)/ })).toBeVisible();
};

/**
 * The brackets belong to the match, so a count of 3 is not satisfied by a heading with 32.
 */
const comments = (page: Page, count: number) => page.getByRole('heading', { name: `评论(${count})` });
/**
 * The label can sit on an element around the text box or on the text box itself. Both forms are
 * accepted, so the same locator works in the short editor and in the full-screen one.
 */
const field = (page: Page) =>
  page
    .getByLabel('写评论')
    .getByRole('textbox')
    .or(page.getByRole('textbox', { name: '写评论' }));

const write = async (page: Page, text: string) => {
  await button(page, '评论').click();
  await field(page).fill(text);
};

test('a markup is discussed, and a user who is mentioned gets a message', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openMarkups(page);
  await checkAccess(page);
  const other = card(page, '楼梯间门洞尺寸需复核');
  await expect(other).toBeVisible();
  // This tab must leave out the second markup, while the one opened next contains a mention of 张工.
  await page.getByRole('tab', { name: '@我的' }).click();
  await expect(other).toBeHidden();
  await openMarkup(page, '标高与结构图不符');
  await expect(page.getByText('@张工 已核对')).toBeVisible();
  await button(page, '评论').click();
  await expect(page.getByText('0 /255')).toBeVisible();
  await field(page).fill('标高已改');
  // Puts the caret before the text. The mention is therefore expected in front of it; with the
  // caret left at the end, the value checked below would come out differently.
  await field(page).press('Home');
  await button(page, '提到他人').click();
  await expect(heading(page, '选择用户')).toBeVisible();
  await page.getByRole('searchbox').fill('李');
  await page.getByRole('checkbox', { name: /李工/ }).click();
  // A new search replaces the listed people while 李工 is already ticked. The result must still
  // mention 李工, and 王监, who is only listed, must not appear.
  await page.getByRole('searchbox').fill('王');
  await expect(page.getByRole('checkbox', { name: /王监/ })).toBeVisible();
  await button(page, '确定').click();
  // The mention is inserted where the user was writing, and the text continues after it.
  await expect(field(page)).toHaveValue('@李工 标高已改');
  await button(page, '全屏编辑').click();
  await expect(field(page)).toHaveValue('@李工 标高已改');
  await button(page, '发送').click();
  // The thread began with one comment, so the new one makes two. The card in the list has to show
  // the same number after going back.
  await expect(comments(page, 2)).toBeVisible();
  await expect(page.getByText('@李工 标高已改')).toBeVisible();
  await goBack(page);
  await expect(page.getByText('(2)', { exact: true })).toBeVisible();

  const ligong = await server.as('ligong');
  // Asks the server directly as the mentioned user. `toMatchObject` ignores extra fields of a
  // message but not extra messages, so exactly one may exist at this point.
  const inbox = await ligong('/message/messages?messageType=MARK_UP');
  expect(inbox.json<{ content: object[] }>().content).toMatchObject([
    { content: '@李工 标高已改', creatorName: '张工' },
  ]);

  // A person who was selected once is recognised by name, even in another markup.
  await page.getByRole('tab', { name: '全部批注' }).click();
  await openMarkup(page, '楼梯间门洞尺寸需复核');
  // The name is typed by hand here and the user picker stays closed. The second message in the
  // inbox below proves that the client still resolved it to the person.
  await write(page, '@李工 门洞也请核对');
  await button(page, '发送').click();
  await expect(page.getByText('@李工 门洞也请核对')).toBeVisible();
  const later = await ligong('/message/messages?messageType=MARK_UP');
  expect(later.json<{ content: object[] }>().content).toHaveLength(2);
  await goBack(page);

  await openMarkup(page, '标高与结构图不符');
  // If the user leaves while a comment is being sent, the client must not go back once more.
  await write(page, '稍后再看');
  await button(page, '全屏编辑').click();
  // The delay has to be set before sending. It holds the reply for 1500 ms, which leaves time to
  // press 取消 while the comment is on its way.
  await server.delay('/kelvo/doc/containers/602/files/6021/markups/8001/comments', 1500, { method: 'POST' });
  await button(page, '发送').click();
  await button(page, '取消').click();
  // Two comments plus the delayed one make three. Seeing this heading also shows that the thread
  // is still open, since a second step back would have left it.
  await expect(comments(page, 3)).toBeVisible();
  await page.getByRole('button', { name: '删除评论 稍后再看' }).click();
  await button(page, '删除').click();
  await expect(comments(page, 2)).toBeVisible();

  // The name of a delete button continues with the text of its comment. This pattern leaves that
  // text out, so the click works only while a single deletable comment is left.
  await page.getByRole('button', { name: /^删除评论/ }).click();
  await button(page, '删除').click();
  await expect(notice(page, '批注评论删除成功')).toBeVisible();
  await expect(comments(page, 1)).toBeVisible();
  // The user can delete neither comments nor markups of others.
  await expect(page.getByRole('button', { name: /^删除评论/ })).toHaveCount(0);
  await expect(button(page, '更多').last()).toBeHidden();
});

test('a long thread loads page by page, and a refused comment stays in its field', async ({ as, server }) => {
  const page = await as('wangjian');
  await openMarkups(page);
  await openMarkup(page, '楼梯间门洞尺寸需复核');
  await expect(comments(page, 32)).toBeVisible();
  await page.getByText('（18）').scrollIntoViewIfNeeded();
  // Wheel events go to the element under the mouse, so the pointer must be over the thread before
  // scrolling.
  await page.mouse.move(200, 500);
  // One turn of the wheel may only load the next page of comments. The block is repeated until the
  // oldest one, （1）, is visible, and the 500 ms limit keeps a failed attempt short.
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    await expect(page.getByText('（1）')).toBeVisible({ timeout: 500 });
  }).toPass();

  await write(page, '还有疑问');
  // The author closes the markup meanwhile.
  const author = await server.as('zhanggong');
  // Sent after the text was written, so the page still offers its field for a markup that the
  // server has already closed. The refusal then comes as the reply to 发送.
  await author('/kelvo/doc/containers/602/files/6021/markups/8002/close', { method: 'PUT' });
  await button(page, '发送').click();
  await expect(notice(page, '该批注已经关闭，不能回复')).toBeVisible();
  await expect(field(page)).toHaveValue('还有疑问');
});

test('authors close and delete their markups', async ({ as }) => {
  const page = await as('zhangjian');
  await openMarkups(page);
  await page.getByRole('tab', { name: '我的批注' }).click();
  await openMarkup(page, '标高与结构图不符');
  await button(page, '更多').last().click();
  await choose(page, '关闭批注');
  await button(page, '关闭').click();
  await expect(notice(page, '批注已关闭')).toBeVisible();
  await expect(button(page, '评论')).toBeHidden();
  await button(page, '更多').last().click();
  // With an array, the check covers the number of entries too: after closing, deletion must be the
  // only one left.
  await expect(page.getByRole('menuitem')).toHaveText(['删除批注']);
  await choose(page, '删除批注');
  await button(page, '删除').click();
  await expect(notice(page, '批注已删除')).toBeVisible();
  await expect(page.getByText('暂无批注信息')).toBeVisible();
});

test('markups that were loaded before can be read offline, but not changed', async ({ as }) => {
  const page = await as('zhanggong');
  // This visit while online loads what the offline part reads. Without it there would be nothing
  // to show.
  await openMarkups(page);
  await openMarkup(page, '标高与结构图不符');
  await expect(page.getByText('@张工 已核对')).toBeVisible();
  await goBack(page);
  await page.context().setOffline(true);
  await openMarkup(page, '标高与结构图不符');
  await expect(page.getByText('@张工 已核对')).toBeVisible();
  await expect(button(page, '评论')).toBeHidden();
  // Going online and offline again with the thread open checks that the comment button follows the
  // connection without a reload.
  await page.context().setOffline(false);
  await expect(button(page, '评论')).toBeVisible();
  await page.context().setOffline(true);
  await expect(button(page, '评论')).toBeHidden();
  await page.context().setOffline(false);

  // The pages that lead there from the home page also open offline.
  for (const title of ['批注', '一层平面图.dwg', 'V2.0', '施工图纸', '滨江花园一期']) {
    // The titles are the path of `openMarkups` in reverse. Waiting for each one before the next
    // press keeps two presses from landing on the same page.
    await goBack(page);
    await expect(heading(page, title)).toBeVisible();
  }
  await page.context().setOffline(true);
  await openMarkups(page);
  await openMarkup(page, '标高与结构图不符');
  await expect(page.getByText('@张工 已核对')).toBeVisible();
});

/** Opens the link in a browser without a login. */
const visit = async (page: Page, link: string) => {
  // `browser.newPage()` creates a separate context with its own cookies and storage, so the login
  // of `page` does not carry over. The caller closes the visitor.
  const visitor = await page.context().browser()!.newPage();
  await visitor.goto(link);
  return visitor;
};

/**
 * The notice is awaited first, because reading earlier could return the old clipboard. Needs the
 * clipboard permissions granted by the test, and returns the copied lines in order: title,
 * password, link.
 */
const copied = async (page: Page) => {
  await expect(notice(page, '已复制到剪切板')).toBeVisible();
  return (await page.evaluate(() => navigator.clipboard.readText())).split('\n');
};

test('a shared document opens with its link and password', async ({ as, server }) => {
  const page = await as('zhanggong');
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await button(page, '文档中心').click();
  await page.getByText('施工组织设计.pdf').click();
  await button(page, '更多').last().click();
  await choose(page, '分享');
  // If the server returns no link, nothing is copied.
  const share = '/kelvo/doc/share/containers/701/files/7021';
  // The status is 200 but the body has no link, so the client must look at the content and not
  // only at the status. The later presses count on this reply being used once.
  await server.fail(share, { status: 200, body: {} });
  await button(page, '链接').click();
  await expect(notice(page, '分享链接生成失败')).toBeVisible();
  // If the link takes a while, another tap does not send it twice.
  await server.delay(share, 1500);
  await button(page, '链接').click();
  await button(page, '链接').click();
  const [title, secret = '', link = ''] = await copied(page);
  // One request got the empty reply and one the delayed link. A third would mean that the second
  // tap was sent as well.
  expect((await server.requests()).filter(({ path }) => path === share)).toHaveLength(2);
  expect(title).toBe('来自张工的分享 - 施工组织设计.pdf');
  const visitor = await visit(page, link);
  await visitor.getByLabel('提取密码').fill('0000');
  await visitor.getByRole('button', { name: '提取文件' }).click();
  await expect(visitor.getByText('密码错误')).toBeVisible();
  // The copied line carries a label before the code, and the form expects the code alone.
  await visitor.getByLabel('提取密码').fill(secret.replace('提取密码：', ''));
  await visitor.getByRole('button', { name: '提取文件' }).click();
  await expect(visitor.getByRole('link', { name: '施工组织设计.pdf' })).toBeVisible();
  await visitor.close();
});

test('a link has the settings of the user, even if one change was refused before', async ({ as, server }) => {
  const page = await as('zhanggong');
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await openDrawings(page);
  await expect(button(page, '图纸目录.pdf')).toBeVisible();
  const share = '/kelvo/doc/share/files/:fileId';
  await button(page, '更多 图纸目录.pdf').click();
  await choose(page, '分享');
  const download = page.getByRole('switch', { name: '下载权限' });
  // Waits for the four-character password before the failure is set up, so that the failure meets
  // the change of the switch and not the opening of the panel.
  await expect(page.getByText(/^[0-9A-Z]{4}$/)).toBeVisible();
  await server.fail(share);
  await download.click();
  // The setting is unchanged, and the user sees the reason.
  await expect(notice(page, '测试故障')).toBeVisible();
  await expect(download).toBeChecked();

  await button(page, '有效期 永久有效').click();
  await choose(page, '7 天内有效');
  // The reply to the last change is late, and the link waits for it.
  await server.delay(share, 1500);
  await download.click();
  await button(page, '链接').click();
  const [, , link = ''] = await copied(page);
  const visitor = await visit(page, link);
  await expect(visitor.getByRole('link', { name: '图纸目录.pdf' })).toBeVisible();
  await expect(visitor.getByRole('link', { name: '下载' })).toHaveCount(0);
  await visitor.close();
  // The path for `fail` and `delay` is a pattern with `:fileId`, while the log is searched by its
  // fixed beginning. The last entry holds the settings that were in force when the link was
  // copied.
  const sent = (await server.requests()).filter(({ path }) => path.startsWith('/kelvo/doc/share/files/')).at(-1);
  const { expireTime, privilege } = JSON.parse(sent?.body ?? '{}');
  // Rounds down to whole days of 86,400,000 ms. An expiry 7.4 days ahead gives 7, but one 6.9 days
  // ahead gives 6 and fails. The empty `privilege` matches the download switch being off.
  expect([privilege, Math.floor((expireTime - Date.now()) / 86_400_000)]).toEqual(['', 7]);
});

test('the menu opens versions in lists, groups and tabs, and remembers the last tab', async ({ as }) => {
  const page = await as('zhanggong');
  await openDrawings(page, 'V1.0');
  await goBack(page);
  await goBack(page);

  await button(page, '设计成果').click();
  await page.getByRole('tab', { name: '集成模型' }).click();
  await expect(page.getByRole('button', { name: '施工图第二版' })).toBeVisible();
  await goBack(page);
  await button(page, '设计成果').click();
  // The page was left and opened again, so the selected tab must come from something remembered
  // outside the page.
  await expect(page.getByRole('tab', { name: '集成模型' })).toHaveAttribute('aria-selected', 'true');
  await goBack(page);

  await button(page, '设计阶段').click();
  await expect(heading(page, '初步设计')).toBeVisible();
  const front = page.getByRole('tab', { name: '初步设计' });
  const box = (await front.boundingBox())!;
  // Drags 130 pixels to the left, starting 80 pixels below the top edge of the tab and thus in the
  // content. The five steps produce moves of 26 pixels each, which a swipe handler can follow; a
  // single jump would give only one.
  await page.mouse.move(box.x + 150, box.y + 80);
  await page.mouse.down();
  await page.mouse.move(box.x + 20, box.y + 80, { steps: 5 });
  await page.mouse.up();
  await expect(heading(page, '施工图设计')).toBeVisible();
  await expect(page.getByRole('button', { name: '施工图第二版' })).toBeVisible();
  await goBack(page);

  await button(page, '资料汇总').click();
  await expect(page.getByText('会议纪要', { exact: true }).last()).toBeVisible();
  await page.getByRole('tab', { name: '图纸' }).click();
  await expect(page.getByRole('button', { name: 'V2.0' })).toBeVisible();
  await goBack(page);

  await button(page, '设计门户').click();
  await page.getByRole('tab', { name: '模型' }).click();
  await expect(heading(page, '模型')).toBeVisible();
  await expect(page.getByRole('button', { name: '施工图第二版' })).toBeVisible();
  await goBack(page);

  await button(page, '图纸总览').click();
  await expect(page.getByRole('button', { name: 'V2.0' })).toBeVisible();
});

test('the integrated model of a building opens after the building is selected', async ({ as, server }) => {
  const page = await as('zhanggong');
  await button(page, '建筑模型').click();
  await button(page, '集成模型 施工图第二版').click();
  await expect(heading(page, '选择单体')).toBeVisible();
  await expect(button(page, '访问集成模型')).toBeDisabled();
  await button(page, '1号楼').click();
  await button(page, '访问集成模型').click();
  await expect(heading(page, '选择单体')).toBeHidden();
  await expect(button(page, '1号楼')).toBeVisible();
  await goBack(page);

  // Only the status request fails. Reloading then gets the real answer, which for this version is
  // that no integration was started.
  await server.fail('/kelvo/model/modelVersions/:versionId/integrations/status');
  await button(page, '集成模型 施工图第一版').click();
  await expect(notice(page, '获取模型集成状态失败')).toBeVisible();
  await page.getByRole('button', { name: '重新加载' }).click();
  await expect(page.getByText('暂未发起集成模型')).toBeVisible();
});

test('a web module gets the documents that the user selects', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '桥接演示').click();
  const module = page.locator('iframe').last().contentFrame();
  // The module must report its connection to the client before a method is called.
  await expect(module.getByRole('status')).toHaveText(/^已连接客户端/);
  await module.getByLabel('方法').fill('chooseDocs');
  await module.getByLabel('参数').fill(JSON.stringify({ config: { mime: ['pdf'] } }));
  await module.getByRole('button', { name: '调用' }).click();
  await expect(heading(page, '选择文件')).toBeVisible();
  await expect(page.getByText('进度计划.xlsx')).toBeHidden();
  await page.getByText('归档资料').click();
  // Viewing a file from its menu must not count as selecting it. After going back, the picker is
  // still open and the press on the name makes the choice.
  await button(page, '更多 移交清单.pdf').click();
  await choose(page, '查看');
  await expect(heading(page, '移交清单.pdf')).toBeVisible();
  await goBack(page);
  await page.getByText('移交清单.pdf').last().click();
  await expect(module.getByRole('list', { name: '结果' }).getByRole('listitem').first()).toContainText('移交清单.pdf');
});
