/*
 * Follows models and drawings that are stored on the device: a problem recorded at an element
 * offline, a room found again by another user, and a download that is cut off by a restart. The
 * open helper leads from the home page to the files, and an iframe address with /offline/ proves
 * that the viewer uses the stored copy. The loops with goBack have to match the number of pages
 * opened before, because the next steps start from the page below.
 */
import type { Page } from '@playwright/test';
import { chooseCheckpoint, choosePerson, heading, openBills, press, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';
import { goBack, goOffline, openSettings } from './offlineSteps';

/**
 * For a regular expression the exact option has no effect, so patterns such as /^版本/ match names
 * that continue with other text.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name }).click();

/** A browser needs some time to unpack a package. */
const arrived = (page: Page) => expect(page.getByText('已缓存', { exact: true })).toHaveCount(1, { timeout: 40_000 });

/** Starts at the home page and opens the version of drawings or models that forms use, too. */
const open = async (page: Page, entry: string) => {
  await openSettings(page);
  await button(page, entry).click();
  await expect(button(page, /^版本/)).toContainText(/V1.0|施工图第二版/);
  await checkAccess(page);
  await button(page, '查看文档').click();
};

test('a problem is recorded at a model element offline, and the model can be removed from the device', async ({
  as,
}) => {
  test.setTimeout(300_000);
  const page = await as('zhangjian');
  // A frame locator is looked up anew at each use, so this one still works after the viewer was
  // closed and opened again.
  const viewer = page.frameLocator('iframe');
  await open(page, '缓存模型');
  await button(page, '结构').click();
  await checkAccess(page);
  // The other files of the viewer come with the client on phones, and load with the first visit in browsers.
  await button(page, /^1号楼.rvt/).click();
  await expect(viewer.getByRole('button', { name: '模型树' })).toBeVisible();
  await goBack(page);

  await tick(page, '1号楼.rvt');
  await tick(page, '2号楼.rvt');
  await button(page, '缓存').click();
  // One of the two packages is not ready yet, which the notice tells. That is why a single mark is
  // expected next: 1号楼.rvt arrives and is used offline below, while 2号楼.rvt must be missing from
  // the stored models at the end.
  await expect(page.getByText('正在生成离线包，请稍后重试')).toBeVisible();
  await arrived(page);

  // Leaves the folder and the pages that open has put on top of the home page.
  for (let pages = 0; pages < 4; pages++) await goBack(page);
  await goOffline(page);
  await openBills(page);
  await page.getByRole('tab', { name: '模型' }).click();
  await button(page, '结构').click();
  await button(page, /^1号楼.rvt/).click();
  await expect(page.locator('iframe')).toHaveAttribute('src', /\/offline\//);
  await expect(viewer.getByRole('button', { name: '单据 20004' })).toBeVisible();
  await viewer.getByRole('button', { name: '模型树' }).click();
  await button(page, '楼层').click();
  await expect(page.getByText('5层', { exact: true })).toBeVisible();
  await button(page, '关闭').click();
  // The click is repeated until the wall is reported as selected, since a click that comes too
  // early for the viewer has no effect.
  await expect(async () => {
    await viewer.locator('canvas').first().click();
    await expect(viewer.getByText('外墙')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await viewer.getByRole('button', { name: '属性' }).click();
  await button(page, '尺寸').click();
  await expect(page.getByText('厚度')).toBeVisible();
  await button(page, '关闭').click();
  await button(page, '新建').click();
  // The new form has to take over the element that was selected in the viewer.
  await expect(button(page, /^关联模型/)).toContainText('外墙');

  await page.reload();
  await page.getByRole('heading', { name: '滨江花园一期' }).waitFor();
  await open(page, '已缓存模型');
  await button(page, '结构').click();
  await expect(button(page, /^2号楼.rvt/)).toHaveCount(0);
  await page.getByRole('checkbox', { name: '全选' }).click();
  await button(page, '移除').click();
  // The button in the dialog has the same name as the one that opened it, so the search is limited
  // to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: '移除' }).click();
  await expect(page.getByText('暂无模型').last()).toBeVisible();
});

test('a problem in a room is shown to another user in the same room, even offline', async ({ as }) => {
  test.setTimeout(300_000);
  const inspector = await as('zhangjian');
  await openBills(inspector);
  await inspector.getByRole('tab', { name: '模型' }).click();
  await button(inspector, '结构').click();
  await button(inspector, /^1号楼.rvt/).click();
  const model = inspector.frameLocator('iframe');
  await model.getByRole('button', { name: '模型树' }).click();
  await inspector.getByRole('tab', { name: '房间' }).click();
  await button(inspector, '3层').click();
  await button(inspector, '301室').click();
  await expect(async () => {
    await model.locator('canvas').click();
    await expect(model.getByText('楼板')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await button(inspector, '新建').click();
  // The place is filled in from the selected room, down from the building through unit and floor:
  // 1号楼, 1单元, 3层, 301.
  await expect(row(inspector, '部位')).toContainText('1号楼-1单元-3层-301');
  await row(inspector, '质检项目').click();
  await chooseCheckpoint(inspector);
  await inspector.getByLabel('现场情况描述').fill('房间地面开裂');
  await choosePerson(inspector, '责任人', '建工一公司', '李工');
  await choosePerson(inspector, '复查人', '监理公司', '王监');
  await press(inspector, '提交');
  await expect(heading(inspector, '1号楼.rvt')).toBeVisible();

  const responsible = await as('ligong');
  // This runs once with a connection and once from the stored package. It starts at a list that
  // contains the bill and ends there, as it goes back over the two pages it has opened, the bill
  // and the model.
  const findRoom = async () => {
    await responsible.getByRole('button', { name: '房间地面开裂' }).first().click();
    await row(responsible, '关联模型').click();
    const found = responsible.frameLocator('iframe');
    // Without its room, the building would be closed and hide the place.
    await expect(found.getByRole('button', { name: /^301室/ })).toBeVisible({ timeout: 60_000 });
    // Being in the document is not enough: the view must have moved so that the marked place is on
    // the screen.
    await expect(found.getByRole('button', { name: '所选位置' })).toBeInViewport();
    for (let pages = 0; pages < 2; pages++) await goBack(responsible);
  };
  await openBills(responsible);
  await findRoom();
  await goBack(responsible);
  await open(responsible, '缓存模型');
  await button(responsible, '结构').click();
  await tick(responsible, '1号楼.rvt');
  await button(responsible, '缓存').click();
  await arrived(responsible);
  for (let pages = 0; pages < 4; pages++) await goBack(responsible);
  await goOffline(responsible, '房间地面开裂');
  await row(responsible, '离线待办').click();
  await findRoom();
});

test('a drawing that was being downloaded when the client ended arrives after the next start', async ({
  as,
  server,
}) => {
  const page = await as('zhangjian');
  await open(page, '缓存图纸');
  // Five seconds of delay keep the download unfinished until the page is reloaded. The pause
  // button below confirms that it had begun.
  await server.delay('/packages/:code/:name', 5000);
  await tick(page, '一层平面图.dwg');
  await button(page, '缓存').click();
  await expect(button(page, '暂停 一层平面图.dwg')).toBeVisible();
  await page.reload();
  await page.getByRole('heading', { name: '滨江花园一期' }).waitFor();
  await open(page, '已缓存图纸');
  // The button for storing is not pressed again after the reload, so the download must have
  // continued by itself.
  await arrived(page);
  await button(page, /^一层平面图.dwg/).click();
  await expect(page.locator('iframe')).toHaveAttribute('src', /\/offline\//);
  await expect(page.frameLocator('iframe').getByRole('button', { name: '全图' })).toBeVisible();
});
