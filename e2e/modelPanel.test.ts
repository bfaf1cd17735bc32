/*
 * Tries out the panel beside a model, with its floors, rooms, specialties, files, drawings and
 * properties, and then measurements that are shown in models and on drawings. Two documents are
 * involved: button, heading and tick search the page of the app, while model and inModel search
 * the frame that draws the picture. A choice in the panel therefore has to show its effect inside
 * the frame, and a click in the frame has to reach the panel. Where a test needs a certain
 * element, choose finds it by trying points of the picture.
 */
import type { Page } from '@playwright/test';
import { press } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const tick = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
/** The frame with the page that draws the model. */
const model = (page: Page) => page.frameLocator('iframe').last();
/**
 * The frame comes from the last iframe, because a drawing or model opened later lies above those
 * that are still in the document.
 */
const inModel = (page: Page, name: string) => model(page).getByRole('button', { name, exact: true });

const openModel = async (page: Page) => {
  await button(page, '质量检查').click();
  await page.getByRole('tab', { name: '模型' }).click();
  await page.getByText('结构', { exact: true }).click();
  await page.getByText('1号楼.rvt').click();
  // The mark of this bill is the sign that both the model and its bills have been loaded. Tests
  // that hide floors also rely on it being visible at the start.
  await expect(inModel(page, '单据 20004')).toBeVisible();
};

/** Presses the picture at many points, from the ground upwards, until the wanted element is selected. */
const choose = async (page: Page, element: string) => {
  // The box is measured from the corner of the whole page even though the canvas is inside a
  // frame, so its values can be passed to page.mouse directly.
  const picture = await model(page).locator('canvas').boundingBox();
  const { x: left, y: top, width, height } = picture ?? { x: 0, y: 0, width: 0, height: 0 };
  const chosen = model(page).getByRole('status').filter({ hasText: element });
  // Goes up in steps of 2% of the height and tries four points in each row. With a picture of 400
  // by 800 pixels in the corner of the page, the first click is at 88, 560 and the next row starts
  // at 88, 544.
  for (let y = 0.7; y > 0.2; y -= 0.02) {
    for (const x of [0.22, 0.35, 0.5, 0.65]) {
      await page.mouse.click(left + x * width, top + y * height);
      // Stops at the first hit, so the wanted element remains the selected one for the steps that
      // follow.
      if (await chosen.isVisible()) return;
    }
  }
  throw new Error(`${element} was not hit`);
};

test('floors that are hidden stay so until they are shown again', async ({ as }) => {
  const page = await as('zhangjian');
  await openModel(page);
  await inModel(page, '模型树').click();
  await button(page, '楼层').click();
  await checkAccess(page);
  await tick(page, '4层').click();
  // One hidden floor out of several leaves the box above them neither on nor off.
  await expect(tick(page, '楼层')).toHaveAttribute('aria-checked', 'mixed');
  // The bill is at an outer wall of that floor.
  await expect(inModel(page, '单据 20004')).toBeHidden();
  await button(page, '关闭').click();
  await inModel(page, '模型树').click();
  // The panel is built again when it opens and has to take the state of the floors from the model,
  // not start with all of them shown.
  await expect(tick(page, '4层')).not.toBeChecked();

  await page.getByRole('tab', { name: '图纸' }).click();
  await button(page, '一层平面图').click();
  await expect(heading(page, '一层平面图')).toBeVisible();
  // Pages below the drawing have a back button too, and the last one belongs to the page on top.
  await button(page, '返回').last().click();
  await expect(heading(page, '1号楼.rvt')).toBeVisible();
  await expect(inModel(page, '单据 20004')).toBeHidden();

  await inModel(page, '模型树').click();
  await page.getByRole('tab', { name: '构件' }).click();
  // The box is still in its mixed state here, and pressing it shows all floors again, which brings
  // the mark back.
  await tick(page, '楼层').click();
  await expect(inModel(page, '单据 20004')).toBeVisible();
  // The panel does not cover the back button, which closes the panel.
  await button(page, '返回').last().click();
  await expect(tick(page, '楼层')).toBeHidden();
});

test('a room is located in the model, and can be deselected in the panel or in the model', async ({ as }) => {
  const page = await as('zhangjian');
  // The same steps select the room or deselect it, depending on its state. Three calls in a row
  // therefore give selected, deselected and selected. The panel closes by itself each time, which
  // the last line waits for.
  const findRoom = async () => {
    await inModel(page, '模型树').click();
    await button(page, '101室').click();
    await expect(button(page, '101室')).toBeHidden();
  };
  const inSight = model(page).getByRole('button', { name: /^101室/ });
  await openModel(page);
  await inModel(page, '模型树').click();
  await page.getByRole('tab', { name: '房间' }).click();
  // The floor stays unfolded after the panel is closed, so findRoom can press the room without
  // opening its floor first.
  await button(page, '1层').click();
  await button(page, '关闭').click();
  await findRoom();
  await expect(inSight).toBeVisible();
  await findRoom();
  await expect(inSight).toBeHidden();

  await findRoom();
  // Pressing the label in the model is the other way to deselect, and the panel must know about it
  // when it opens again.
  await inSight.click();
  await inModel(page, '模型树').click();
  await expect(button(page, '101室')).toHaveAttribute('aria-pressed', 'false');
});

test('an integrated model can be browsed by specialty, file and drawing', async ({ as, server }) => {
  const page = await as('zhanggong');
  await button(page, '建筑模型').click();
  await button(page, '集成模型 施工图第二版').click();
  await button(page, '1号楼').click();
  // The fault stays until clearFaults, so repeated requests by the app cannot hide the message
  // before the test has seen it.
  await server.fail('/kelvo/model/modelVersions/:versionId/integrations/:integrateId/tree', { always: true });
  await button(page, '访问集成模型').click();
  await inModel(page, '模型树').click();
  const again = page.getByRole('button', { name: /^加载失败/ });
  await expect(again).toBeVisible();
  await server.clearFaults();
  await again.click();
  await button(page, '专业').click();
  await expect(tick(page, '系统')).toBeVisible();
  await tick(page, '机电').click();
  await expect(tick(page, '系统')).toBeHidden();
  await page.getByRole('tab', { name: '文件' }).click();
  await button(page, '结构').click();
  await tick(page, '1号楼结构.rvt').click();
  // Switching off the file must also take the tick from the group that contains it.
  await expect(tick(page, '结构')).not.toBeChecked();
  await page.getByRole('tab', { name: '图纸' }).click();
  await button(page, '1号楼.rvt').click();
  await button(page, '二层平面图').click();
  await expect(heading(page, '二层平面图')).toBeVisible();
});

test('the properties of an element are shown, and can be reloaded after a failure', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openModel(page);
  await inModel(page, '属性').click();
  await expect(page.getByText('请选择构件')).toBeVisible();
  await button(page, '关闭').click();

  await choose(page, '外墙');
  // The fault is set after the element was chosen and just before the panel asks for its
  // properties, so it hits that request. The retry then succeeds.
  await server.fail('/kelvo/model/data/containers/501/files/F1/elements/property');
  await inModel(page, '属性').click();
  await page.getByRole('button', { name: /^加载失败/ }).click();
  // Loaded properties are still folded away under their group, and the value appears when the
  // group is pressed.
  await expect(page.getByText('外墙200')).toBeHidden();
  await button(page, '标识').click();
  await expect(page.getByText('外墙200')).toBeVisible();
});

test('a model shows the results of measurements in colours, and an element can be measured from there', async ({
  as,
}) => {
  // Pictures are drawn without a graphics card.
  test.slow();
  const page = await as('zhangjian');
  await button(page, '实测实量').click();
  await button(page, '模型').click();
  await page.getByRole('button', { name: '1号楼.rvt' }).click();
  await expect(heading(page, '选择分部分项工程')).toBeVisible();
  await button(page, '关闭').click();
  // Without a chosen kind of work there is nothing to measure against, so the press must lead to a
  // notice and not to a form.
  await button(page, '新建').click();
  await expect(page.getByRole('status').getByText('请先选择分部分项工程')).toBeVisible();
  await button(page, '分部分项').click();
  await button(page, '混凝土工程').click();

  await choose(page, '外墙1层');
  await inModel(page, '属性').click();
  await button(page, '实测细项').click();
  await expect(page.getByRole('dialog').getByText('不合格')).toBeVisible();
  await button(page, '关闭').click();

  await button(page, '新建').click();
  await expect(heading(page, '新建实测实量单据')).toBeVisible();
  // Building and kind of work were settled in the model, and the form must not ask for them again.
  await expect(page.getByRole('button', { name: /^实测区域/ })).toContainText('1号楼');
  await expect(page.getByRole('button', { name: /^分部分项/ })).toContainText('混凝土工程');
  // No items for slabs are offered for a wall.
  await button(page, '添加实测细项').click();
  await expect(button(page, '墙面')).toBeVisible();
  await expect(button(page, '楼板')).toBeHidden();
});

test('measured areas are marked on the drawing of their bill', async ({ as }) => {
  // Pictures are drawn without a graphics card.
  test.slow();
  const page = await as('zhangjian');
  // The name of such a button goes on with the value chosen so far, so it is matched by its
  // beginning.
  const row = (title: string) => page.getByRole('button', { name: new RegExp(`^${title}`) });
  const choice = (name: string) => page.getByRole('radio', { name, exact: true });
  await button(page, '实测实量').click();
  await button(page, '新建').click();
  await row('检查类型').click();
  await choice('过程检查').click();
  // The order matters, as each choice leads to the next level: building, unit, floor.
  for (const name of ['1号楼', '1单元', '1层']) await choice(name).click();
  await button(page, '确定').click();
  await page.getByText('混凝土工程').click();
  // The items are not needed before the drawing.
  await expect(button(page, '墙面')).toBeVisible();
  await button(page, '返回').click();
  await row('图纸选择').click();
  await row('一层平面图').click();
  await expect(model(page).getByRole('img', { name: '一层平面图' })).toBeVisible();
  await button(page, '确定').click();
  await button(page, '添加实测细项').click();
  await button(page, '墙面').click();
  await page.getByRole('checkbox', { name: '垂直度' }).click();
  await press(page, '确定');
  await press(page, '开始测量');

  await button(page, '添加测量记录 垂直度').click();
  // entries yields the position together with the value, so '2' goes into the box 测区1 1 and '8'
  // into 测区1 2.
  for (const [place, value] of ['2', '8'].entries()) {
    await page.getByRole('textbox', { name: `测区1 ${place + 1}`, exact: true }).fill(value);
  }
  await button(page, '测区1 标记图纸').click();
  // Confirming without a point must keep the drawing open and explain what is missing.
  await button(page, '确定').click();
  await expect(page.getByRole('status').getByText('请先选择位置')).toBeVisible();
  // A click without a position hits the middle of the drawing.
  await model(page).getByRole('application').click();
  await press(page, '确定');
  await expect(button(page, '测区1 已经标记')).toBeVisible();
  // The drawing for the next area also shows the first one.
  await button(page, '+ 测区').click();
  await button(page, '测区2 标记图纸').click();
  await expect(inModel(page, '垂直度 测区1')).toBeVisible();
  await button(page, '返回').last().click();
  // The second area has neither values nor a mark and is removed, so that the bill is saved with
  // the first area alone.
  await button(page, '删除 测区2').click();
  await press(page, '保存');

  await expect(heading(page, '开始测量')).toBeVisible();
  await button(page, '返回').last().click();
  await button(page, '返回').last().click();
  await page
    .getByRole('button', { name: /1号楼_1层.*待提交/ })
    .first()
    .click();
  await row('图纸定位').click();
  // The mark is read from the saved bill this time, which shows that its position was stored and
  // not just kept by the form.
  await expect(inModel(page, '垂直度 测区1')).toBeVisible();
});
