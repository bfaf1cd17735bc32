/*
 * Drives the measurement pages in a browser, from an empty bill form through readings, result,
 * rectification and review, and compares some outcomes with what the server holds. The page
 * helpers build on each other: the list leads to the form, the form to the choice of items, and
 * from there to the measuring page. Tests also use the server directly, to prepare bills, lose
 * replies or act as a second device. Steps share the bill that earlier steps have left behind, so
 * their order within a test matters.
 */
import type { Page } from '@playwright/test';
import { addPhoto } from './billSteps';
import { expect, keeps, logIn, type Server, test } from './fixtures';
import { confirm, findNetwork, longTimeout, loseNetwork } from './offlineSteps';

/**
 * With a string, the whole name has to match, so '删除' does not find '删除 垂直度'. A regular expression
 * ignores the exact option.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Matches only the start of the name, because a row also shows its value: '责任人' is still found
 * once the row contains '李工'. The title becomes part of a pattern, so it must not contain special
 * characters.
 */
const row = (page: Page, title: string) => page.getByRole('button', { name: new RegExp(`^${title}`) });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * Looks only inside status elements, so the same words elsewhere on the page do not count. A part
 * of the message is enough.
 */
const notice = (page: Page, text: string) => page.getByRole('status').getByText(text);
const press = (page: Page, name: string) => button(page, name).click();
/**
 * The exact match keeps '测区1 1' from also finding a name such as '测区1 10'.
 */
const reading = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

/** The newest card of a bill in this state. */
const card = (page: Page, state: string, title = '_') =>
  page.getByRole('button', { name: new RegExp(`${title}.*[层 ]${state}`) }).first();

/**
 * The page must show the 实测实量 button, so tests go back or reload before they call this again.
 */
const openList = async (page: Page) => {
  await button(page, '实测实量').click();
  await expect(heading(page, '抽检清单')).toBeVisible();
};

/**
 * Expects the page of items to be opening already. A click toggles a checkbox, so only items that
 * are not selected yet may be passed.
 */
const chooseItems = async (page: Page, content: string, ...items: string[]) => {
  await expect(heading(page, '实测细项')).toBeVisible();
  // The group with the selected items is already open.
  const group = button(page, content);
  // Another click on an open group would fold it and hide the checkboxes that are needed next.
  if ((await group.getAttribute('aria-expanded')) !== 'true') await group.click();
  for (const item of items) await page.getByRole('checkbox', { name: item }).click();
  await press(page, '确定');
};

/** Fills in a new bill for the first room and its items. Each choice opens the next one. */
const fillBill = async (page: Page, content: string, ...items: string[]) => {
  await openList(page);
  await button(page, '新建').click();
  await expect(row(page, '检查类型')).toContainText('必填项');
  await row(page, '检查类型').click();
  // The check type comes first, then the area from the building down to the room. The order is
  // fixed, as each list appears only after the choice before it.
  for (const name of ['过程检查', '1号楼', '1单元', '3层', '301']) {
    // Without the exact match, '3层' would also fit '13层', and '301' would fit '1301'.
    await page.getByRole('radio', { name, exact: true }).click();
  }
  await page.getByText('混凝土工程').click();
  await chooseItems(page, content, ...items);
  // The last four choices are joined to one path. Seeing it here proves that none of them was lost
  // on the way.
  await expect(row(page, '实测区域')).toContainText('1号楼_1单元_3层_301');
};

/**
 * Ends on the measuring page. Its heading has the same words as the button that was pressed, so
 * the role is what tells the two pages apart.
 */
const begin = async (page: Page, content: string, ...items: string[]) => {
  await fillBill(page, content, ...items);
  await press(page, '开始测量');
  await expect(heading(page, '开始测量')).toBeVisible();
};

// Takes one bill through a full round: the inspector measures, the responsible person rectifies,
// and the inspector reviews. Both pages stay open, so the inspector's list has to be refreshed
// before it shows what the other person did.
test('walls that are out of plumb are measured, rectified and measured again', async ({ as, server }) => {
  // Two people work one after the other.
  test.slow();
  const inspector = await as('zhangjian');
  await openList(inspector);
  await button(inspector, '新建').click();
  await expect(heading(inspector, '新建实测实量单据')).toBeVisible();
  // An empty form is refused, and one message names all three missing parts.
  await press(inspector, '开始测量');
  await expect(notice(inspector, '您还未选择检查类型、实测区域、实测细项!')).toBeVisible();
  // Items depend on the kind of work, so they cannot be added before that is selected.
  await button(inspector, '添加实测细项').click();
  await expect(notice(inspector, '未选择分部分项')).toBeVisible();
  // The form and the list have to be left, because the next helper starts again from the 实测实量
  // button.
  await button(inspector, '返回').click();
  await button(inspector, '返回').click();

  await begin(inspector, '墙面', '垂直度');
  // No result is available while the only item has no readings.
  await press(inspector, '实测结果');
  await expect(notice(inspector, '还有部分实测细项未完成，全部测量完成后再点击下一步')).toBeVisible();
  await button(inspector, '添加测量记录 垂直度').click();
  await expect(heading(inspector, '1/1')).toBeVisible();
  await expect(inspector.getByText('测量记录项（mm）')).toBeVisible();
  await button(inspector, '标准说明').click();
  // This range decides the verdicts below: 2 lies between -3 and 5 and passes, while 8 is above 5
  // and fails.
  await expect(inspector.getByText('【-3，5】 mm').last()).toBeVisible();
  await button(inspector, '关闭').click();
  await reading(inspector, '测区1 1').fill('2');
  // A measuring device that acts as a keyboard may type faster than the browser processes the focus.
  await reading(inspector, '测区1 2').evaluate(async (field) => {
    // The focus and the first character happen in one go, so work that the page has postponed
    // until after the focus cannot run between them.
    field.focus();
    document.execCommand('insertText', false, '4');
    // Gives postponed work time to run in the middle of the number. If it selected the content of
    // the field now, '.6' would replace the '4' instead of following it.
    await new Promise((done) => setTimeout(done, 50));
    document.execCommand('insertText', false, '.6');
  });
  await expect(reading(inspector, '测区1 2')).toHaveValue('4.6');
  await reading(inspector, '测区1 2').fill('8');
  // Both fields are judged while the page is still open for input, before anything is saved.
  await expect(reading(inspector, '测区1 1')).toHaveAttribute('aria-invalid', 'false');
  await expect(reading(inspector, '测区1 2')).toHaveAttribute('aria-invalid', 'true');
  await press(inspector, '保存');
  await expect(inspector.getByLabel('8 不合格')).toBeVisible();

  // Removing an item would also remove its readings.
  await button(inspector, '返回').click();
  // Replaces the measured item by another one, so that starting again would drop the saved reading
  // of 8.
  await button(inspector, '删除 垂直度').click();
  await button(inspector, '添加实测细项').click();
  await chooseItems(inspector, '墙面', '平整度');
  await press(inspector, '开始测量');
  await expect(inspector.getByText('删除后对应的测量细项及数据也将一并删除')).toBeVisible();
  // Cancelling returns to the form without deleting anything. The original item is then put back,
  // and its reading must still be there.
  await button(inspector, '取消').click();
  await button(inspector, '删除 平整度').click();
  await button(inspector, '添加实测细项').click();
  await chooseItems(inspector, '墙面', '垂直度');
  // The bill is now about the whole floor above, and no longer about one room.
  await row(inspector, '实测区域').click();
  await inspector.getByRole('radio', { name: '4层', exact: true }).click();
  await press(inspector, '确定');
  await press(inspector, '开始测量');
  // The reading has survived both the exchange of the item and the move from room 301 to the 4th
  // floor.
  await expect(inspector.getByLabel('8 不合格')).toBeVisible();

  await press(inspector, '实测结果');
  await expect(heading(inspector, '测量结果')).toBeVisible();
  // One failed item is enough to make the whole bill fail.
  await expect(inspector.getByRole('img', { name: '不合格' })).toBeVisible();
  // Failed items need a rectification, unless the user decides otherwise.
  await expect(inspector.getByRole('switch', { name: '需要整改' })).toBeChecked();
  // While the switch is on, a bill cannot be submitted without a responsible company and person.
  await press(inspector, '提交');
  await expect(notice(inspector, '您还未选择责任单位、责任人!')).toBeVisible();
  await row(inspector, '责任单位').click();
  await inspector.getByRole('radio', { name: '建工一公司' }).click();
  await row(inspector, '责任人').click();
  await inspector.getByRole('radio', { name: '李工' }).click();
  // Going back to a reading loses nothing of this, and asks no question.
  await button(inspector, '返回').click();
  await press(inspector, '实测结果');
  await expect(row(inspector, '责任人')).toContainText('李工');
  await press(inspector, '提交');
  await expect(notice(inspector, '提交成功')).toBeVisible();
  await expect(heading(inspector, '抽检清单')).toBeVisible();
  // The card leaves out the unit and shows 1号楼_4层, while the opened bill shows the full path
  // 1号楼_1单元_4层.
  await expect(card(inspector, '待整改', '1号楼_4层')).toBeVisible();

  const responsible = await as('ligong');
  await openList(responsible);
  // This user may rectify bills but not create them. The heading that openList waits for makes
  // sure that the list is really there when the button is found to be absent.
  await expect(button(responsible, '新建')).toBeHidden();
  await card(responsible, '待整改', '1号楼_4层').click();
  await expect(responsible.getByText('1号楼_1单元_4层', { exact: true })).toBeVisible();
  await press(responsible, '整改');
  const description = responsible.getByPlaceholder('现场情况描述...');
  await description.fill('已打磨');
  // Leaving with text in the form asks for confirmation. The question has a cancel button of its
  // own, which comes last on the page and leads back to the form.
  await button(responsible, '取消').click();
  await expect(responsible.getByText('是否确认退出当前页面？')).toBeVisible();
  await button(responsible, '取消').last().click();
  await press(responsible, '提交');
  await expect(heading(responsible, '检查单')).toBeVisible();
  await expect(button(responsible, '整改')).toBeHidden();

  // This list was loaded before the rectification and would still show 待整改.
  await button(inspector, '刷新').click();
  await card(inspector, '待复查', '1号楼_4层').click();
  await press(inspector, '复查');
  await expect(heading(inspector, '新建复查单')).toBeVisible();
  // The next step is offered only after the failed item has been measured again.
  await expect(button(inspector, '下一步')).toBeHidden();
  await button(inspector, '添加测量记录 垂直度').click();
  // The review starts without the readings that have failed.
  await expect(reading(inspector, '测区1 2')).toHaveValue('');
  // Both values now lie within -3 and 5, so the review passes and the round is finished.
  await reading(inspector, '测区1 1').fill('2');
  await reading(inspector, '测区1 2').fill('4');
  await press(inspector, '保存');
  await press(inspector, '下一步');
  await expect(heading(inspector, '复查结果')).toBeVisible();
  await inspector.getByLabel('备注信息').fill('复测合格');
  await press(inspector, '提交');
  await expect(notice(inspector, '提交成功')).toBeVisible();
  await expect(heading(inspector, '检查单')).toBeVisible();
  // The comment belongs to a folded entry of the bill's history and appears only after a click on
  // that entry.
  await expect(inspector.getByText('复测合格')).toBeHidden();
  // A click needs exactly one match, so this also relies on the button that starts a review being
  // gone.
  await inspector.getByRole('button', { name: /复查/ }).click();
  await expect(inspector.getByText('复测合格')).toBeVisible();

  const sent = (await server.requests()).filter(({ path }) =>
    path.startsWith('/measurement/2001/measurementInspection'),
  );
  // The first request was sent before the area was changed, so it still names room 301 on the 3rd
  // floor. If nothing was sent, parsing the empty text throws and the test fails. Additional
  // fields are ignored, but the lists must have the same length.
  expect(JSON.parse(sent[0]?.body ?? '')).toMatchObject({
    baseInfo: {
      checkTypeCode: 'process',
      deptTypes: [{ code: 'Tellan_Measurement_Dept_Type_Tellan' }],
      buildingId: 11,
      floorName: '3层',
      roomName: '301',
      partialId: 10,
      items: [{ itemId: 701, itemName: '垂直度' }],
      inspectionCompanyName: '业主工程部',
    },
  });
});

test('an unfinished measurement can be continued later, and a failed one can be set to qualified', async ({
  as,
  server,
}) => {
  test.slow();
  const inspector = await as('zhangjian');
  await openList(inspector);
  await inspector.getByRole('tab', { name: '待提交' }).click();
  // Relies on the four unfinished bills that the server has from the start. The count also waits
  // until the tab is filled.
  await expect(button(inspector, '提交')).toHaveCount(4);
  // The incomplete bill is refused from the list here, and from its own page further down.
  await button(inspector, '提交').first().click();
  await expect(notice(inspector, '请填写完整测量信息')).toBeVisible();
  await card(inspector, '待提交').click();
  await expect(heading(inspector, '检查单')).toBeVisible();
  await press(inspector, '提交');
  await expect(notice(inspector, '请填写完整测量信息')).toBeVisible();
  await button(inspector, '添加测量记录 平整度').click();
  // Opening the second item directly shows its position among all items of the bill, not a count
  // of what is left.
  await expect(heading(inspector, '2/2')).toBeVisible();
  // The index starts at 0 and the fields at 1, so '3' goes to 测区1 1, '-9' to 测区1 2 and '2' to 测区1
  // 3.
  for (const [index, value] of ['3', '-9', '2'].entries()) await reading(inspector, `测区1 ${index + 1}`).fill(value);
  await press(inspector, '保存');
  // A bill with failed items is only submitted after the user has decided what follows.
  await press(inspector, '提交');
  // Turns the rectification off. The bill then ends as 不合格 instead of waiting for somebody, and no
  // responsible person is needed.
  await inspector.getByRole('switch', { name: '需要整改' }).click();
  // The server stores the bill, but the reply is lost. The bill must be submitted only once.
  await server.loseReply('/measurement/:projectId/measurementInspection/:id/commit');
  await press(inspector, '提交');
  // The user sees a success and no error, although the first reply never arrived.
  await expect(notice(inspector, '提交成功')).toBeVisible();

  const manager = await as('zhanggong');
  await openList(manager);
  await card(manager, '不合格').click();
  await press(manager, '设为合格');
  await expect(manager.getByText('是否确认设为合格？')).toBeVisible();
  await expect(manager.getByText('设为合格后，数据不可恢复哦！')).toBeVisible();
  // The dialog's button has the same name as the one on the page, and comes after it.
  await button(manager, '设为合格').last().click();
  await expect(manager.getByText('特批')).toBeVisible();
  await expect(button(manager, '设为合格')).toBeHidden();
  await button(manager, '历史单据').click();
  await expect(heading(manager, '历史记录')).toBeVisible();
  // The pattern of a card wants a space or 层 right before the state, so 合格 is not found inside
  // 不合格.
  await expect(card(manager, '合格')).toBeVisible();
  await expect(button(manager, '删除')).toBeHidden();
});

// Lets the page show a passed result, then changes the stored verdict behind its back. Submitting
// must notice the difference, show the new result and leave the decision to the user again.
test('a reading that was changed on another device is judged before the bill is submitted', async ({ as, server }) => {
  const page = await as('zhangjian');
  await begin(page, '墙面', '垂直度');
  await button(page, '添加测量记录 垂直度').click();
  await reading(page, '测区1 1').fill('2');
  await reading(page, '测区1 2').fill('4');
  await press(page, '保存');
  await press(page, '实测结果');
  // 合格 is also a part of 不合格, so only an exact match proves that the item has passed.
  await expect(page.getByRole('img', { name: '合格', exact: true })).toBeVisible();

  // Takes the latest request that saved readings. The path has to end with the number of the bill,
  // which leaves out requests that end with /commit.
  const saved = (await server.requests()).findLast(
    ({ method, path }) => method === 'PUT' && /Inspection\/\d+$/.test(path),
  );
  const [record] = JSON.parse(saved?.body ?? '').records;
  // Everything but the verdict is copied, so the readings 2 and 4 stay as they are and only isOk
  // differs from what the page knows.
  const body = { records: [{ ...record, isOk: false }] };
  await (await server.as('zhangjian'))(saved?.path ?? '', { method: 'PUT', body });
  await press(page, '提交');
  await expect(notice(page, '测量数据已变化，请核对结果后重新提交')).toBeVisible();
  await expect(page.getByRole('img', { name: '不合格' })).toBeVisible();
  await expect(page.getByRole('switch', { name: '需要整改' })).toBeChecked();
});

// Types readings without saving them and then puts obstacles in their way one by one. Until the
// user discards them, they have to stay in the fields and count as unsaved.
test('readings survive a reload, an expired login and a failed request, until they are saved or discarded', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('zhangjian');
  await begin(page, '墙面', '垂直度', '截面尺寸');
  await button(page, '添加测量记录 垂直度').click();
  // These two values are deliberately left unsaved, so after the reload they can only come from
  // the device.
  await reading(page, '测区1 1').fill('3');
  await reading(page, '测区1 2').fill('-4');
  // The next morning, the login has expired.
  await server.expire('zhangjian');
  await page.reload();
  await logIn(page, 'zhangjian');

  await openList(page);
  await page.getByRole('tab', { name: '待提交' }).click();
  await card(page, '待提交', '1号楼_3层').click();
  // A bill cannot be submitted while an item has unsaved readings, and the message names that
  // item.
  await press(page, '提交');
  await expect(notice(page, '垂直度 有未保存的测量数据')).toBeVisible();
  await button(page, '添加测量记录 垂直度').click();
  await expect(reading(page, '测区1 1')).toHaveValue('3');
  await expect(reading(page, '测区1 2')).toHaveValue('-4');

  // A successful status does not prove that the readings are saved.
  const refusal = { method: 'PUT', status: 200, body: { success: false } };
  await server.fail('/measurement/:projectId/measurementInspection/:id', refusal);
  await press(page, '保存');
  await expect(notice(page, '保存测量数据失败')).toBeVisible();
  await button(page, '返回').click();
  // The refused readings still count as unsaved, so leaving the page asks first.
  await expect(page.getByText('您还未保存当前数据！')).toBeVisible();
  await button(page, '取消').click();
  await press(page, '下一项');
  await expect(heading(page, '2/2')).toBeVisible();

  await press(page, '保存');
  // This item is judged against a design value, so its readings cannot be saved without one.
  await expect(notice(page, '请先填写设计值')).toBeVisible();
  await button(page, '测区 1').click();
  // 100 is refused with this message, so a permitted number is lower.
  await page.getByRole('textbox', { name: '设置测区数' }).fill('100');
  await button(page, '确定').click();
  await expect(notice(page, '请输入0~100之间的整数')).toBeVisible();
  await reading(page, '设计值').fill('200');
  await reading(page, '测区1 1').fill('203');
  await button(page, '返回').click();
  // Discarding removes the typed 200 and 203 for good. The empty design value after the item is
  // opened again proves it.
  await button(page, '不保存').click();
  await button(page, '添加测量记录 截面尺寸').click();
  await expect(reading(page, '设计值')).toHaveValue('');

  await button(page, '返回').click();
  // Has the number of the real item, but a way of judging that the client does not know. Saving
  // has to stop with an error that names the item, instead of producing a verdict.
  const unknown = { id: 703, name: '截面尺寸', judgeType: { code: 'Guess' }, checkPointCount: 1 };
  // The client may be downloading the standards for offline work at the same time.
  await server.fail('/measurement/measurementDict/items/703', { status: 200, body: unknown, always: true });
  await button(page, '添加测量记录 截面尺寸').click();
  await press(page, '保存');
  await expect(notice(page, '标准数据错误!')).toContainText('id:703');
});

test('the form of an unfinished measurement is restored with its readings, but never over a submitted bill', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('zhangjian');
  await begin(page, '墙面', '垂直度');
  await button(page, '添加测量记录 垂直度').click();
  await reading(page, '测区1 1').fill('2');
  await reading(page, '测区1 2').fill('8');
  await press(page, '保存');
  await expect(page.getByLabel('8 不合格')).toBeVisible();
  await button(page, '返回').click();
  await button(page, '添加实测细项').click();
  await chooseItems(page, '墙面', '平整度');
  // The form is stored in the background. A reload before that is done would restore it without
  // the new item.
  await expect.poll(() => keeps(page, '平整度')).toBe(true);

  await page.reload();
  await page.getByText('恢复', { exact: true }).click();
  await expect(button(page, '删除 平整度')).toBeVisible();
  // The form still warns that an item is removed together with its readings.
  await button(page, '删除 垂直度').click();
  // The restored form has to remember that the removed item has saved readings. Otherwise it would
  // start without a warning, and 8 would be lost.
  await press(page, '开始测量');
  await expect(page.getByText('删除后对应的测量细项及数据也将一并删除')).toBeVisible();
  await button(page, '取消').click();
  await button(page, '添加实测细项').click();
  await chooseItems(page, '墙面', '垂直度');
  await press(page, '开始测量');
  await expect(page.getByLabel('8 不合格')).toBeVisible();
  await expect(button(page, '添加测量记录 平整度')).toBeVisible();

  // Meanwhile the bill is submitted on another device.
  await button(page, '返回').click();
  await button(page, '删除 平整度').click();
  // Makes sure that the stored form is the latest one before the bill changes elsewhere, as the
  // next reload restores it.
  await expect.poll(() => keeps(page, '平整度')).toBe(false);
  const ask = await server.as('zhangjian');
  const root = '/measurement/2001';
  const { content } = (await ask(`${root}/measurementInventory/all?qcState=staged`)).json<{
    content: { id: number }[];
  }>();
  // The list begins with the newest bill, which is the one that this test has started.
  const id = content[0]?.id;
  // Both items are sent, because the bill was started with both. Removing 平整度 has changed only the
  // form on the device.
  const records = [701, 702].map((itemId) => ({ itemId, isOk: false }));
  // Failed and without a rectification, the bill goes straight to the final state 不合格, which the
  // alert must name.
  const stateInfo = { isOk: false, needRectification: false };
  await ask(`${root}/measurementInspection/${id}/commit`, { method: 'PUT', body: { stateInfo, records } });
  await page.reload();
  await page.getByText('恢复', { exact: true }).click();
  await expect(page.getByRole('alert')).toHaveText('该单据已更新为“不合格”，无需再提交');
  await expect(button(page, '开始测量')).toBeHidden();
  await button(page, '返回').click();
  await page.reload();
  // The start page has to be visible first. Without this wait, the next check would also pass on a
  // page that is still loading.
  await expect(button(page, '实测实量')).toBeVisible();
  await expect(page.getByText('恢复提示')).toBeHidden();
});

/** A measurement of three items, two of which have failed and were rectified. */
const rectified = async (server: Server) => {
  // Measuring and rectifying belong to different users, so each request is sent with the login of
  // the one who may do it.
  const ask = { inspector: await server.as('zhangjian'), responsible: await server.as('ligong') };
  const send = async (who: keyof typeof ask, path: string, method: string, body: object) =>
    (await ask[who](`/measurement/2001/${path}`, { method, body })).json<{ id: number }>();
  // Gives 701 a pass, and 702 and 703 a failure. Only 703 gets a design value, 200, which a later
  // review has to show again.
  const records = [true, false, false].map((isOk, index) => ({
    itemId: 701 + index,
    itemName: ['垂直度', '平整度', '截面尺寸'][index],
    isOk,
    designValues: index === 2 ? [{ value: '200' }] : [],
  }));
  const place = { buildingId: 13, buildingName: '3号楼', floorId: 131, floorName: '1层' };
  const baseInfo = { ...place, checkTypeCode: 'process', deptTypes: [{}], items: records };
  const { id } = await send('inspector', 'measurementInspection', 'POST', { baseInfo });
  const rectification = { lastRectificationDate: Date.now(), constructionCompanyId: 200, responsibleUserId: 41 };
  const stateInfo = { isOk: false, needRectification: true, ...rectification };
  // Only a bill that was submitted with a rectification can be rectified, so this has to come
  // before the first call of rectify.
  await send('inspector', `measurementInspection/${id}/commit`, 'PUT', { stateInfo, records });
  // Returned to the tests as well, so that they can start another round after a review has failed.
  const rectify = (description: string) =>
    send('responsible', 'measurementRectification/commit', 'POST', { inspectionId: id, description });
  await rectify('已打磨');
  return { id, rectify, ask: ask.inspector };
};

test('a review measures only the failed items, one after the other', async ({ as, server }) => {
  const { rectify } = await rectified(server);

  const page = await as('zhangjian');
  await openList(page);
  await card(page, '待复查', '3号楼_1层').click();
  await press(page, '复查');
  await expect(button(page, '添加测量记录 垂直度')).toBeHidden();
  await button(page, '添加测量记录 平整度').click();
  // Counts the two failed items only, although the bill has three.
  await expect(heading(page, '1/2')).toBeVisible();
  for (const point of [1, 2, 3]) await reading(page, `测区1 ${point}`).fill('1');
  await press(page, '下一项');
  await expect(heading(page, '2/2')).toBeVisible();
  // The design value is the same as before.
  await expect(reading(page, '设计值')).toHaveValue('200');
  // Against the design value 200, 201 is off by 1 and 220 by 20. The second one makes the item
  // fail.
  await reading(page, '测区1 1').fill('201');
  await reading(page, '测区1 2').fill('220');
  await press(page, '保存');
  await press(page, '下一步');
  await expect(page.getByRole('img', { name: '不合格' })).toBeVisible();
  // Another reading changes the result of the bill, but not the comment.
  await page.getByLabel('备注信息').fill('再量一次');
  // 202 is off by only 2, so the bill passes and the switch goes off. 220 fails it again, and the
  // bill has to end that way, because the state 待整改 is expected below.
  for (const [value, isFailed] of [
    ['202', false],
    ['220', true],
  ] as const) {
    await row(page, '截面尺寸').click();
    await reading(page, '测区1 2').fill(value);
    await press(page, '保存');
    await expect(page.getByRole('switch', { name: '需要整改' })).toBeChecked({ checked: isFailed });
    await expect(page.getByLabel('备注信息')).toHaveValue('再量一次');
  }
  // The server stores the review, but the reply is lost.
  await server.loseReply('/measurement/:projectId/measurementReviews/:id/commit', { always: true });
  // Every reply is lost, also those to repeated attempts, so the client takes it for a missing
  // network and offers to keep the review for later.
  await press(page, '提交');
  await confirm(page, '暂无网络，是否存入待同步单据？', '取消');
  // After the offer is declined, the page learns from the server that the review has arrived after
  // all.
  await expect(page.getByRole('alert')).toHaveText('该单据已更新为“待整改”，无需再提交');
  await server.clearFaults();
  await button(page, '返回').click();
  await expect(heading(page, '检查单')).toBeVisible();
  await expect(button(page, '复查')).toBeHidden();

  // The next review starts with the items that have failed this time.
  await rectify('重新浇筑');
  await button(page, '返回').click();
  await button(page, '刷新').click();
  await card(page, '待复查', '3号楼_1层').click();
  await press(page, '复查');
  await expect(button(page, '添加测量记录 截面尺寸')).toBeVisible();
  // 平整度 has passed this time, so only 截面尺寸 is left for the next round.
  await expect(button(page, '添加测量记录 平整度')).toBeHidden();
});

test('a review that was begun online is finished offline, and the next round starts without its readings', async ({
  as,
  server,
}) => {
  test.slow();
  const { id, rectify, ask } = await rectified(server);
  const page = await as('zhangjian');
  const openReview = async () => {
    await card(page, '待复查', '3号楼_1层').click();
    await press(page, '复查');
  };
  await openList(page);
  await openReview();
  await button(page, '添加测量记录 平整度').click();
  for (const point of [1, 2, 3]) await reading(page, `测区1 ${point}`).fill('1');
  await press(page, '保存');
  // The button changes its name once an item has saved readings, which shows that the first half
  // of the review is stored.
  await expect(button(page, '重新测量 平整度')).toBeVisible();
  await loseNetwork(page);
  await button(page, '返回').click();
  // Opened without a network, the review has to come from the device, including the readings that
  // were saved online.
  await press(page, '复查');
  await expect(button(page, '重新测量 平整度')).toBeVisible();
  await button(page, '添加测量记录 截面尺寸').click();
  await reading(page, '测区1 1').fill('201');
  await reading(page, '测区1 2').fill('220');
  await press(page, '保存');
  await press(page, '下一步');
  await page.getByLabel('备注信息').fill('墙角仍超差');
  await press(page, '提交');
  await expect(notice(page, '已存入待同步单据，有网络后自动提交')).toBeVisible();

  // The review can be opened again with all its data. Looking at it changes nothing.
  await expect(page.getByRole('main').getByText('待同步', { exact: true })).toBeVisible();
  await press(page, '修改');
  await expect(page.getByLabel('备注信息')).toHaveValue('墙角仍超差');
  await expect(row(page, '平整度')).toContainText('合格');
  await button(page, '返回').click();

  await findNetwork(page);
  await page.reload();
  const detail = async () =>
    (await ask(`/measurement/2001/measurementInventory/${id}/detail`)).json<{
      progressInfos: { items?: { isOk: boolean }[]; description: string }[];
    }>();
  // The rectification is the first entry and the review the second. A count of 2 therefore means
  // that the waiting review has arrived.
  await expect.poll(async () => (await detail()).progressInfos.length, longTimeout).toBe(2);
  expect((await detail()).progressInfos[1]).toMatchObject({
    description: '墙角仍超差',
    items: [{ isOk: true }, { isOk: false }],
  });
  // Has to wait for the review to arrive, since a new rectification only follows a failed review.
  await rectify('重新浇筑');
  await openList(page);
  await openReview();
  await expect(button(page, '添加测量记录 截面尺寸')).toBeVisible();
  // With readings left over from the last round, the next step would be offered at once.
  await expect(button(page, '下一步')).toBeHidden();
});

test('a measurement that was made offline is sent once and as a whole, with its photo', async ({ as, server }) => {
  test.slow();
  const page = await as('zhangjian');
  await fillBill(page, '墙面', '垂直度');
  await loseNetwork(page);
  await press(page, '开始测量');
  await button(page, '添加测量记录 垂直度').click();
  // The first field has the focus, and after the last one another area is added.
  await expect(reading(page, '测区1 1')).toBeFocused();
  // An area has two fields here. 2 and 3 fill the first area, 1 and 4 the second, and the last
  // Enter opens a third one that stays empty.
  for (const value of ['2', '3', '1', '4']) {
    await page.keyboard.type(value);
    await page.keyboard.press('Enter');
  }
  await expect(reading(page, '测区3 1')).toBeFocused();
  await addPhoto(page, [120, 120, 120]);
  await press(page, '保存');
  await expect(page.getByText('测区2')).toBeVisible();
  // The empty third area is dropped when the readings are saved.
  await expect(page.getByText('测区3')).toBeHidden();

  // The list shows the bill, although it exists only on this device.
  await button(page, '返回').click();
  await button(page, '返回').click();
  await card(page, '待提交', '1号楼_3层').click();
  await press(page, '提交');
  await expect(notice(page, '已存入待同步单据，有网络后自动提交')).toBeVisible();

  // A waiting bill can be opened and corrected.
  await card(page, '待同步', '1号楼_3层').click();
  await expect(page.getByRole('main').getByText('待同步', { exact: true })).toBeVisible();
  await press(page, '修改');
  await button(page, '重新测量 垂直度').click();
  await expect(reading(page, '测区1 1')).toHaveValue('2');
  // 5 is the upper limit of the range and still passes, so the bill is later found among the
  // qualified ones.
  await reading(page, '测区1 1').fill('5');
  await press(page, '保存');
  await press(page, '提交');
  await expect(notice(page, '已存入待同步单据，有网络后自动提交')).toBeVisible();

  // The client restarts with a network.
  await findNetwork(page);
  await page.reload();
  const ask = await server.as('zhangjian');
  const found = async () => {
    const all = await ask('/measurement/2001/measurementInventory/all?qcState=qualified&size=50');
    const { content } = all.json<{ content: { id: number; floorName: string; roomName?: string }[] }>();
    // Other qualified bills may be in the list, so only those for the room of this test are
    // counted.
    return content.filter(({ roomName }) => roomName === '301');
  };
  await expect.poll(async () => (await found()).length, longTimeout).toBe(1);
  const [{ id } = { id: 0 }] = await found();
  const detail = await ask(`/measurement/2001/measurementInventory/${id}/detail`);
  // The value 5 proves that the correction was sent and not the first version with 2. An empty
  // object accepts any content, but there must be exactly two areas. The file's objectId shows
  // that the photo came along.
  expect(detail.json<object>()).toMatchObject({
    inspectionInfo: {
      items: [
        {
          itemName: '垂直度',
          isOk: true,
          measurementRecords: [{ areaRecords: [{ measureValues: [{ value: '5' }] }, {}] }, {}],
          files: [{ objectId: expect.any(String) }],
        },
      ],
    },
  });
});
