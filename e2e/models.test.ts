/*
 * Covers the work with bills on models and drawings: creating them at a touched element, handling
 * them from their dots, choosing places for a form, and what is shown when something cannot be
 * loaded. Locators for the viewer go through the iframe, while lists, forms and menus belong to
 * the surrounding page. touch waits for the viewer to report that it is ready, because an earlier
 * click would select nothing. Several tests sign in as different people to follow one bill through
 * its steps on the same server.
 */
import type { Page } from '@playwright/test';
import {
  button,
  card,
  chooseCheckpoint,
  choosePerson,
  choosePlace,
  heading,
  notice,
  openBill,
  openBills,
  press,
  row,
} from './billSteps';
import { checkAccess, expect, test } from './fixtures';

// Models are drawn without a graphics card.
test.describe.configure({ timeout: 180_000 });

/** The frame with the page that draws models and drawings. There may be other pages below. */
const frame = (page: Page) => page.getByRole('main').locator('iframe');
const viewer = (page: Page) => frame(page).contentFrame();
const dots = (page: Page) => viewer(page).getByRole('button', { name: /^单据/ });
/**
 * The exact name keeps a short number from also matching longer ones, as 單 2000 would match 20004.
 */
const dot = (page: Page, id: number | string) => viewer(page).getByRole('button', { name: `单据 ${id}`, exact: true });
/**
 * File buttons carry more text after the name, so the beginning has to be enough.
 */
const file = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

const openModel = async (page: Page, name = '1号楼.rvt') => {
  await page.getByRole('tab', { name: '模型' }).click();
  await button(page, '结构').click();
  await expect(file(page, name)).toBeVisible();
  // The accessibility check is done while the list of files is shown, before the viewer covers it.
  await checkAccess(page);
  await file(page, name).click();
  await expect(heading(page, name)).toBeVisible();
};

const openDrawing = async (page: Page) => {
  await page.getByRole('tab', { name: '图纸' }).click();
  await file(page, '一层平面图.dwg').click();
  await expect(heading(page, '一层平面图.dwg')).toBeVisible();
};

/** Touches the picture, by default in the middle. */
const touch = async (page: Page, x = 0.5, y = 0.5) => {
  // The viewer sets this attribute when it can answer touches. Drawing without a graphics card may
  // take long, hence the minute.
  await expect(viewer(page).locator('body')).toHaveAttribute('data-state', 'ready', { timeout: 60_000 });
  const picture = frame(page);
  const { width = 0, height = 0 } = (await picture.boundingBox()) ?? {};
  // The position counts from the corner of the iframe. For a frame of 400 by 600 pixels the
  // default gives 200, 300, and touch(page, 0.4) gives 160, 300.
  await picture.click({ position: { x: width * x, y: height * y } });
};

/** Opens a page to which no demo record leads. */
const pushPage = (page: Page, name: string, params: object) =>
  page.evaluate(
    ([pageName, given]) => {
      const { storage } = globalThis as unknown as {
        storage: { pushNext(navigation: null, name: string, params: object): void };
      };
      storage.pushNext(null, pageName, given);
    },
    [name, params] as const,
  );

test('a problem is created at an element, and rectified and reviewed from its dot', async ({ as, server }) => {
  const inspector = await as('zhangjian');
  await openBills(inspector);
  await openModel(inspector);
  // count does not wait, so the first dot has to be there before the dots are counted. Otherwise
  // the number could be too low and the comparison after submitting would be wrong.
  await expect(dots(inspector).first()).toBeVisible();
  const before = await dots(inspector).count();
  await touch(inspector);
  await button(inspector, '新建').click();
  await expect(heading(inspector, '新建质检问题')).toBeVisible();
  await expect(row(inspector, '关联模型')).not.toContainText('请选择');
  // The place was not entered by hand; it follows from the touched element.
  await expect(row(inspector, '部位')).toContainText('1号楼');
  await row(inspector, '质检项目').click();
  await chooseCheckpoint(inspector);
  await inspector.getByLabel('现场情况描述').fill('构件表面蜂窝');
  await choosePerson(inspector, '责任人', '建工一公司', '李工');
  await choosePerson(inspector, '复查人', '监理公司', '王监');
  await press(inspector, '提交');
  await expect(heading(inspector, '1号楼.rvt')).toBeVisible();
  await expect(dots(inspector)).toHaveCount(before + 1);
  await checkAccess(inspector);

  const sent = (await server.requests()).find(({ path }) => path === '/quality/2001/qualityInspection/commit');
  const { elementId, positionCoordinate } = JSON.parse(sent?.body ?? '');
  // The point is itself a JSON text inside the JSON body and therefore has to be parsed a second
  // time.
  expect(JSON.parse(positionCoordinate)).toMatchObject({ x: expect.any(Number), z: expect.any(Number) });
  const ask = await server.as('zhangjian');
  const placed = (await ask('/quality/2001/qualityInventory/all/model/F1/elements')).json<
    { elementId: string; inspectionId: number }[]
  >();
  // The page does not show the number of the new bill, so it is looked up by the element that was
  // sent. Without a match it becomes 0, and the search for the dot fails further down.
  const { inspectionId = 0 } = placed.find((one) => one.elementId === elementId) ?? {};

  const responsible = await as('ligong');
  await openBills(responsible);
  await openModel(responsible);
  await dot(responsible, inspectionId).click();
  // A list given to toHaveText must match completely and in order, so an additional action in the
  // menu would fail the test too.
  await expect(responsible.getByRole('menuitem')).toHaveText(['整改', '查看详情', '取消']);
  await responsible.getByRole('menuitem', { name: '整改' }).click();
  await responsible.getByLabel('现场情况描述').fill('已修补');
  await press(responsible, '提交');
  await expect(heading(responsible, '1号楼.rvt')).toBeVisible();
  await dot(responsible, inspectionId).click();
  // After the rectification it is the turn of the reviewer, and the responsible person can do no
  // more than look.
  await expect(responsible.getByRole('menuitem')).toHaveText(['查看详情', '取消']);

  const reviewer = await as('wangjian');
  await openBills(reviewer);
  await openModel(reviewer);
  await dot(reviewer, inspectionId).click();
  await reviewer.getByRole('menuitem', { name: '复查' }).click();
  await expect(heading(reviewer, '复查')).toBeVisible();
});

test('a form gets an element and a point, and its bill shows them again', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page);
  await button(page, '新建').click();
  await row(page, '关联模型').click();
  await expect(heading(page, '模型文件')).toBeVisible();
  await checkAccess(page);
  await file(page, '1号楼.rvt').click();
  // Here the model serves to choose an element for the form, so the dots of existing bills are
  // left out.
  await expect(dots(page)).toHaveCount(0);
  // Nothing has been selected yet, so confirming must show the notice and stay on the model.
  await press(page, '确定');
  await expect(notice(page, '请先选择构件')).toBeVisible();
  await touch(page);
  await press(page, '确定');
  await expect(heading(page, '新建质检问题')).toBeVisible();
  await expect(row(page, '关联模型')).toContainText('外墙');
  await expect(row(page, '部位')).toContainText('1号楼');

  await row(page, '关联图纸').click();
  await expect(heading(page, '图纸文件')).toBeVisible();
  await file(page, '一层平面图.dwg').click();
  await press(page, '确定');
  await expect(notice(page, '请先选择位置')).toBeVisible();
  // The drawing is touched left of the middle, at 40% of the width. The replacement below uses
  // 60%, a different point.
  await touch(page, 0.4);
  await press(page, '确定');
  await expect(row(page, '关联图纸')).toContainText('一层平面图.dwg');

  // The file opens at the selected place, which stays if nothing else is selected.
  await row(page, '关联模型').click();
  await expect(heading(page, '1号楼.rvt')).toBeVisible();
  await press(page, '确定');
  await expect(row(page, '关联模型')).toContainText('外墙');
  // A touch beside the building must not change the form.
  await row(page, '关联模型').click();
  await expect(viewer(page).getByRole('button', { name: '所选位置' })).toBeVisible();
  // This point near the upper left corner misses the building and clears the selection. Confirming
  // is refused then, and going back leaves the form with the element it had.
  await touch(page, 0.05, 0.1);
  await press(page, '确定');
  await expect(notice(page, '请先选择构件')).toBeVisible();
  await button(page, '返回').click();
  await expect(row(page, '关联模型')).toContainText('外墙');
  await row(page, '关联图纸').click();
  await expect(viewer(page).getByRole('button', { name: '所选位置' })).toBeVisible();
  await button(page, '更换图纸').click();
  // The same file is chosen again after the drawing was given up, and it needs a new point before
  // it can be confirmed.
  await file(page, '一层平面图.dwg').click();
  await touch(page, 0.6);
  await button(page, '确定').click();
  await expect(heading(page, '新建质检问题')).toBeVisible();

  await row(page, '质检项目').click();
  await chooseCheckpoint(page);
  await page.getByLabel('现场情况描述').fill('外墙抹灰开裂');
  await choosePerson(page, '责任人', '建工一公司', '李工');
  await choosePerson(page, '复查人', '监理公司', '王监');
  await press(page, '提交');
  await openBill(page, '外墙抹灰开裂');
  await row(page, '关联模型').click();
  await expect(heading(page, '1号楼.rvt')).toBeVisible();
  // Opened from a finished bill, the model is for looking only: no new bill can be started and no
  // other element confirmed.
  for (const name of ['新建', '确定']) await expect(button(page, name)).toBeHidden();
  await button(page, '返回').click();
  await row(page, '关联图纸').click();
  await expect(heading(page, '一层平面图.dwg')).toBeVisible();
});

test('several bills of one element are listed, and the list follows their changes', async ({ as }) => {
  const page = await as('ligong');
  await openBills(page);
  await openModel(page);
  // This bill shares its element with another one, so its dot opens a list instead of a menu. The
  // double click checks that the list is not put on top twice.
  await dot(page, 20004).dblclick();
  await expect(heading(page, '单据列表')).toBeVisible();
  await expect(card(page)).toHaveCount(2);
  await checkAccess(page);
  // After looking at the place of one bill, the user returns to all of them.
  await card(page).first().click();
  await row(page, '关联模型').click();
  await expect(viewer(page).getByRole('button', { name: '所选位置' })).toBeVisible();
  // The first step back leaves the model and the second leaves the bill, which leads to the list
  // again.
  await button(page, '返回').click();
  await button(page, '返回').click();
  await expect(heading(page, '单据列表')).toBeVisible();
  await expect(card(page)).toHaveCount(2);
  await row(page, '整改').click();
  await page.getByLabel('现场情况描述').fill('已修补');
  await press(page, '提交');
  await expect(heading(page, '单据列表')).toBeVisible();
  // The list has to reload after the bill was submitted, since the action is no longer offered for
  // it.
  await expect(row(page, '整改')).toBeHidden();
  // The double tap on the mark has opened the list only once.
  await button(page, '返回').click();
  await expect(heading(page, '1号楼.rvt')).toBeVisible();
});

test('hazards are marked on drawings', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page, '安全检查', '安全隐患');
  await openDrawing(page);
  await expect(dots(page).first()).toBeVisible();
  await checkAccess(page);
  await dot(page, 30001).click();
  // For this hazard the user has nothing to do, so the menu offers no more than looking at it.
  await expect(page.getByRole('menuitem')).toHaveText(['查看详情', '取消']);
  await page.getByRole('menuitem', { name: '取消' }).click();
  await touch(page, 0.4, 0.4);
  await button(page, '新建').click();
  await expect(heading(page, '新建安全检查单')).toBeVisible();
  await expect(row(page, '关联图纸')).toContainText('一层平面图.dwg');
  await row(page, '关联图纸').click();
  // Removing the mark empties the field of the form, which then asks for a choice again.
  await button(page, '删除标记').click();
  await expect(row(page, '关联图纸')).toContainText('请选择');
});

test('the user sees why drawings and models cannot be shown', async ({ as, server }) => {
  const lastReleased = '/construct-model/model/:projectId/docs/versions/lastReleased';
  const page = await as('zhangjian');
  await openBills(page);
  // The refusal has its own text about permissions, whereas the next fault leads to the general
  // one. Each is set just before the request that shall meet it, so every reload brings up the
  // following case.
  await server.fail(lastReleased, { status: 403 });
  await page.getByRole('tab', { name: '模型' }).click();
  await expect(page.getByText('您没有浏览权限，请联系管理员进行授权')).toBeVisible();
  await server.fail(lastReleased);
  // The message and the request to reload form one button, whose name consists of both.
  await press(page, '您没有浏览权限，请联系管理员进行授权 重新加载');
  await expect(page.getByText('获取最新版本信息失败')).toBeVisible();
  await press(page, '获取最新版本信息失败 重新加载');
  await button(page, '结构').click();

  await page.getByRole('button', { name: '筛选' }).click();
  await page.getByRole('checkbox', { name: '2号楼' }).click();
  await button(page, '确定').click();
  // The filter by building has to remove the files of the other building from the list.
  await expect(file(page, '1号楼.rvt')).toBeHidden();
  // This file was not prepared for the viewer.
  await server.fail('/kelvo/doc/viewing/containers/:containerId/files/viewToken', { status: 200, body: {} });
  await file(page, '2号楼.rvt').click();
  await expect(page.getByText('加载模型失败')).toBeVisible();
  // The fault has to be in place before the reload, because the bills are requested along with the
  // model.
  await server.fail('/quality/:projectId/qualityInventory/all/model/:fileId/elements');
  await page.getByRole('button', { name: '重新加载' }).click();
  await expect(viewer(page).getByRole('button', { name: '模型树' })).toBeVisible();
  // Without its bills, the model would look as if there were no problems.
  await press(page, '加载失败，点击重试');
  await expect(button(page, '加载失败，点击重试')).toBeHidden();
});

test('an integrated model can be replaced by that of another building', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '建筑模型').click();
  await button(page, '集成模型 施工图第二版').click();
  await button(page, '1号楼').click();
  await button(page, '访问集成模型').click();
  await touch(page);
  // The status names the touched element together with its floor. It is used here as proof that
  // something was selected.
  await expect(viewer(page).getByRole('status')).toContainText('层');
  await button(page, '1号楼').click();
  await page.getByRole('menuitem', { name: '2号楼' }).click();
  await expect(button(page, '2号楼')).toBeVisible();
  // The selected element belonged to the first building, so it must not survive the change.
  await expect(viewer(page).getByRole('status')).toBeHidden();
  await touch(page);
  await expect(viewer(page).getByRole('status')).toContainText('层');
  // Phones may clear the memory of a page while the user is in another app.
  await viewer(page)
    .locator('body')
    .evaluate(() => location.reload());
  // The reloaded frame must come back with the second building, to which the user had switched,
  // and not with the first.
  await expect(viewer(page).getByRole('application', { name: /^2号楼/ })).toBeVisible({ timeout: 60_000 });
});

test('a record opens its model even after a release that does not contain it', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page);
  await pushPage(page, 'RelevantModlePage', {
    relevantData: { pageType: 'PAGE_TYPE_DETAIL' },
    relevantFile: { kdocFileId: 'F9' },
  });
  // The file is given by its number alone, and the heading shows the release in which it was
  // found.
  await expect(heading(page, '1号楼.rvt（施工图第一版）')).toBeVisible();
  await touch(page);
  await expect(viewer(page).getByRole('status')).toContainText('层');
});

test('a problem is created at a viewpoint of an integrated model, and its bill returns there', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page);
  const [containerId, integrateId, baseUrl] = ['501', '6501', '/construct-model/model'];
  // Opens the model like a document that consists of several models.
  await pushPage(page, 'RelevantIntegrateModelPage', {
    fileOptions: { containerId, integrateId, baseUrl, versionId: '2', modelType: 'integrationModel' },
    relevantData: { baseUrl },
    relevantFile: { workspaceId: containerId, versionIndex: '2', integrateId, name: ' ' },
  });
  // The first press comes before any element is selected and must lead to a notice. After the
  // touch, the same button opens the form.
  await press(page, '新建');
  await expect(notice(page, '请先选择构件')).toBeVisible();
  await touch(page);
  // One bill is already marked in this model. The count is checked before the new bill is made, so
  // that two dots at the end prove that it was added.
  await expect(dots(page)).toHaveCount(1);
  await press(page, '新建');
  await expect(page.getByText('视点', { exact: true })).toBeVisible();
  await choosePlace(page);
  await chooseCheckpoint(page);
  await page.getByLabel('现场情况描述').fill('视点处开裂');
  await choosePerson(page, '责任人', '建工一公司', '李工');
  await choosePerson(page, '复查人', '监理公司', '王监');
  await press(page, '提交');
  await expect(heading(page, '操作成功')).toBeVisible();
  // A task can be created from the bill. The bill stays, whatever happens to the task.
  await press(page, '发起报事任务');
  await button(page, '工程管理').click();
  await button(page, '图纸会审').click();
  await press(page, '发送');
  // Sending the task leads back to the model, where the new bill has its dot.
  await expect(dots(page)).toHaveCount(2);

  await button(page, '返回').click();
  await openBill(page, '视点处开裂');
  await page.getByText('图纸会审').click();
  // The task opens as a web page in a frame of its own, above the others, so the last iframe is
  // searched.
  await expect(page.locator('iframe').last().contentFrame().getByRole('heading', { name: '图纸会审' })).toBeVisible();
  await page.goBack();
  await row(page, '集成模型').click();
  await expect(heading(page, '集成模型')).toBeVisible();
  // The bill has kept the selected place, and the model opens with it marked. From a bill, no
  // further one can be started here.
  await expect(viewer(page).getByRole('button', { name: '所选位置' })).toBeVisible();
  await expect(button(page, '新建')).toBeHidden();
});

test('a web module gets a point on a drawing of an older version', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '桥接演示').click();
  const module = page.locator('iframe').last().contentFrame();
  // Calls need a connection between the web module and the client, so the test waits until the
  // module reports it.
  await expect(module.getByRole('status')).toHaveText(/^已连接客户端/);
  await module.getByLabel('方法').fill('chooseBlueprintWithHistoryVersion');
  await module.getByLabel('参数').fill('{}');
  await module.getByRole('button', { name: '调用' }).click();
  await expect(heading(page, '图纸文件')).toBeVisible();
  await expect(button(page, '施工图纸')).toBeVisible();
  await checkAccess(page);
  // The files listed next belong to the version chosen here, so it has to be switched before the
  // drawing is opened.
  await button(page, 'V2.0').click();
  await page.getByRole('menuitem', { name: 'V1.0' }).click();
  await file(page, '一层平面图.dwg').click();
  await expect(heading(page, '一层平面图.dwg')).toBeVisible();
  await touch(page);
  await button(page, '确定').click();
  // The choice was made on pages of the client, and its result has to travel back into the frame
  // of the module that asked for it.
  await expect(module.getByRole('list', { name: '结果' }).getByRole('listitem').first()).toContainText('6011');
});
