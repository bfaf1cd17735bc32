/*
 * Takes quality bills through their life in the browser: creation, rectification, review, closing,
 * and also editing, delegation and deletion. Each person works on a page of their own while the
 * bills live on the shared server, so what one page stores becomes visible to another only after
 * it loads again. Several tests use that gap to show a stale form or list. Others plan faults,
 * lost replies or delays on the server and check that input is kept and that no bill is stored
 * twice.
 */
import type { Page } from '@playwright/test';
import {
  addPhoto,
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
  rectify,
  row,
} from './billSteps';
import { expect, keeps, test } from './fixtures';

/**
 * Expects the list of problems to be open, and waits for the heading so that the next step does
 * not act on the list.
 */
const createBill = async (page: Page) => {
  await button(page, '新建').click();
  await expect(heading(page, '新建质检问题')).toBeVisible();
};

/** Fills in everything that a problem needs. Its checkpoint fills in the rest. */
const fillBill = async (page: Page, description: string, isOpen?: boolean) => {
  await choosePlace(page, { isOpen });
  await chooseCheckpoint(page);
  // The description comes after the checkpoint, because choosing a checkpoint can write its own
  // standard text into this field.
  await page.getByLabel('现场情况描述').fill(description);
  await choosePerson(page, '责任人', '建工一公司', '李工');
  await choosePerson(page, '复查人', '监理公司', '王监');
};

test('a problem is created, sent back by a review, and finally closed', async ({ as, server }) => {
  // Three people work one after the other.
  test.slow();
  const inspector = await as('zhangjian');
  await openBills(inspector);
  await createBill(inspector);
  await addPhoto(inspector, [160, 90, 60]);
  // The photo has already opened the choice of the place, so the helper must not open it again.
  await choosePlace(inspector, { isOpen: true });
  await chooseCheckpoint(inspector);
  // The standard of the checkpoint fills in the rest.
  await expect(inspector.getByLabel('现场情况描述')).toHaveValue('梁底露筋');
  await expect(inspector.getByLabel('整改要求')).toHaveValue('凿除后修补');
  // Replaces the standard text, so that the later steps can find this bill by its description.
  await inspector.getByLabel('现场情况描述').fill('三层梁底露筋');
  await choosePerson(inspector, '责任人', '建工一公司', '李工');
  await choosePerson(inspector, '复查人', '监理公司', '王监');
  await press(inspector, '提交');
  await expect(heading(inspector, '质检问题')).toBeVisible();
  // The screens show names, while the server works with ids. The request itself is therefore
  // checked for the ids behind the chosen place, checkpoint and people.
  const sent = (await server.requests()).find(({ path }) => path === '/quality/2001/qualityInspection/commit');
  expect(JSON.parse(sent?.body ?? '')).toMatchObject({
    inspectionType: 'inspection',
    segmentId: 1,
    buildingId: 11,
    qualityCheckpointId: 101,
    qualityCheckpointFullPath: '主体结构/',
    inspectionCompanyId: 400,
    constructionCompanyId: 200,
    responsibleUserId: 41,
    reviewers: [{ userId: 51, userName: '王监' }],
    needRectification: true,
    flawLevel: 'GENERAL',
    files: [{ objectId: expect.any(String), name: '现场.png', index: 0 }],
  });
  await openBill(inspector, '三层梁底露筋');
  await expect(button(inspector, '编辑')).toBeVisible();
  // The inspector may edit the new bill, but the rectification belongs to the responsible person.
  await expect(button(inspector, '整改')).toBeHidden();

  const responsible = await as('ligong');
  await openBills(responsible);
  await openBill(responsible, '三层梁底露筋');
  for (const text of ['一标段', '主体结构/钢筋保护层', '1号楼', '业主工程部', '凿除后修补', '一般']) {
    await expect(responsible.getByText(text, { exact: true }).first()).toBeVisible();
  }
  await button(responsible, '整改').click();
  await addPhoto(responsible, [60, 120, 90]);
  await responsible.getByLabel('现场情况描述').fill('已修补');
  // The form for the rectification shows the problem.
  await expect(responsible.getByRole('group', { name: '处理内容' })).toContainText(/三层梁底露筋.*1号楼.*整改期限/);
  // Looks at the details from within the form and then submits, which must still send the photo
  // and the text entered before.
  await button(responsible, '单据详情').click();
  await press(responsible, '提交');
  await expect(notice(responsible, '提交成功')).toBeVisible();
  await expect(responsible.getByText('已修补')).toBeVisible();
  await expect(button(responsible, '整改')).toBeHidden();

  const reviewer = await as('wangjian');
  await openBills(reviewer);
  await openBill(reviewer, '三层梁底露筋');
  await button(reviewer, '复查').click();
  await reviewer.getByLabel('现场情况描述').fill('仍有露筋');
  // With this switch on, the review sends the problem back instead of closing it, and then a new
  // deadline is required.
  await reviewer.getByRole('switch', { name: '需要整改' }).click();
  await press(reviewer, '问题退回');
  // A single expected string also means a single alert: the description is filled in, so the
  // deadline is all that is missing.
  await expect(reviewer.getByRole('alert')).toHaveText('您还未选择整改期限!');
  await button(reviewer, '整改期限 增加').click();
  await press(reviewer, '问题退回');
  await expect(notice(reviewer, '提交成功')).toBeVisible();
  await expect(button(reviewer, '复查')).toBeHidden();

  // The responsible person sees the review after opening the bill again.
  await button(responsible, '返回').click();
  await openBill(responsible, '三层梁底露筋');
  await expect(responsible.getByText('仍有露筋')).toBeVisible();
  await rectify(responsible, '重新浇筑');
  await expect(notice(responsible, '提交成功')).toBeVisible();

  await button(reviewer, '返回').click();
  await openBill(reviewer, '三层梁底露筋');
  await button(reviewer, '复查').click();
  await reviewer.getByLabel('现场情况描述').fill('合格');
  // The switch stays untouched this time, so the review closes the bill and asks for no deadline.
  await press(reviewer, '问题关闭');
  await expect(notice(reviewer, '提交成功')).toBeVisible();
  const steps = reviewer.getByRole('list', { name: '处理记录' }).getByText(/^(检查|整改|复查)$/);
  // The newest step comes first, so the list reads backwards: inspection, rectification, rejected
  // review, second rectification, final review. An array requires exactly these five in this
  // order, and the anchors in the pattern keep out longer texts that merely contain one of the
  // words.
  await expect(steps).toHaveText(['复查', '整改', '复查', '整改', '检查']);
  // A closed bill offers no further step, not even to its reviewer.
  for (const name of ['复查', '整改']) await expect(button(reviewer, name)).toBeHidden();
});

test('the next problem of a round starts with the place and the people of the last one', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page);
  await createBill(page);
  await addPhoto(page, [160, 90, 60]);
  // The place is already open because a photo was added just before.
  await fillBill(page, '一层露筋', true);
  await press(page, '提交并创建下一个');
  await expect(notice(page, '提交成功')).toBeVisible();
  // The place and the people carry over to the next form. The checkpoint, the description and the
  // photos belong to a single problem and must start empty.
  await expect(row(page, '部位')).toContainText('1号楼');
  await expect(row(page, '责任人')).toContainText('李工');
  await expect(row(page, '质检项目')).toContainText('请选择');
  await expect(page.getByLabel('现场情况描述')).toHaveValue('');
  await expect(button(page, '查看照片')).toHaveCount(0);

  // The photo opens the choice for the next missing field, which starts at the last checkpoint.
  await addPhoto(page, [60, 90, 160]);
  // Clicked directly, without going through the levels above it, which works only because the
  // choice opens beside the last checkpoint.
  await button(page, '钢筋绑扎').click();
  // If a standard has several phrases, the user selects some of them.
  await expect(page.getByLabel('现场情况描述')).toHaveValue('');
  await page.getByText('常用描述').first().click();
  await page.getByRole('checkbox', { name: '搭接长度不足' }).click();
  await button(page, '确定').click();
  await expect(page.getByLabel('现场情况描述')).toHaveValue('搭接长度不足');
  await press(page, '提交');
  // Both bills must be in the list: the one sent with the button for the next problem, and the one
  // sent normally.
  for (const description of ['一层露筋', '搭接长度不足'])
    await expect(page.getByText(description).first()).toBeVisible();
});

test('a deleted floor disappears from a form that stays open', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openBills(page);
  await createBill(page);
  // Stops at the unit, one level above the floors, so the form itself does not refer to the floor
  // that is deleted later.
  await choosePlace(page, { levels: ['1号楼', '1单元'] });
  await chooseCheckpoint(page);
  const floor = page.getByRole('radio', { name: '3层' });
  await row(page, '部位').click();
  // Shows that the floor is offered before the deletion. Otherwise its absence at the end would
  // prove nothing.
  await expect(floor).toBeVisible();
  await press(page, '取消');
  // Talks to the server without a browser, so the page gets no sign of the change.
  const manager = await server.as('zhanggong');
  await manager('/pmbasic/projects/2001/buildings/11/floors?ids=113', { method: 'DELETE' });
  // The client uses its copy first, so this tries again.
  await expect(async () => {
    await row(page, '部位').click();
    // Waits for a neighbouring floor, because isVisible answers at once and would report false
    // while the list is still loading.
    await expect(page.getByRole('radio', { name: '2层' })).toBeVisible();
    const isOffered = await floor.isVisible();
    // Closes the choice before the expectation can throw, so that the next attempt starts from the
    // same form.
    await press(page, '取消');
    expect(isOffered).toBe(false);
  }).toPass({ timeout: 10_000 });
});

test('a form marks missing fields, and keeps its input if the server refuses it', async ({ as, server }) => {
  const commit = '/quality/:projectId/qualityInspection/commit';
  const page = await as('zhangjian');
  // The client also downloads data for offline work, so the faults stay until the page has met them.
  await server.fail('/uaa/auths/moduleAuthTargets/:moduleCode', { always: true });
  await page.getByRole('button', { name: '质量检查' }).click();
  await expect(notice(page, '加载权限失败，请稍后重试')).toBeVisible();
  // The rights have to load now, since the list of bills is opened next.
  await server.clearFaults();
  await openBills(page);

  await server.fail('/pmbasic/projects/:projectId/buildings', { always: true });
  await button(page, '新建').click();
  await expect(notice(page, '获取单体信息失败')).toBeVisible();
  await server.clearFaults();
  await page.getByText('加载失败').click();

  // Submitting the empty form must list all its missing fields at once, in the order of the form.
  // The array would fail on one alert more or less, so it also shows that neither a photo nor a
  // reviewer is required here.
  await press(page, '提交');
  await expect(page.getByRole('alert')).toHaveText([
    '您还未选择标段！',
    '您还未选择部位！',
    '您还未选择质检项目！',
    '您还未填写现场情况描述！',
    '您还未选择整改期限!',
    '您还未选择责任人！',
  ]);
  // No photo was added, so the place is not open yet and the flag is left out.
  await fillBill(page, '二层露筋');
  await expect(page.getByRole('alert')).toHaveCount(0);

  // A refusal with a message is shown to the user in the words of the server.
  await server.fail(commit, { status: 409, body: { message: '检查项已停用' } });
  await press(page, '提交');
  await expect(notice(page, '检查项已停用')).toBeVisible();
  // A reply without content says nothing about the bill, so the client must treat it as a failure
  // and use its own message.
  await server.fail(commit, { body: '' });
  await press(page, '提交');
  await expect(notice(page, '提交失败')).toBeVisible();
  await expect(page.getByLabel('现场情况描述')).toHaveValue('二层露筋');

  await button(page, '返回').click();
  await expect(page.getByText('是否放弃新建？')).toBeVisible();
  // Stays in the form. Its input is still needed for the attempt below.
  await page.getByText('再想想').click();
  // Keeps the request under way for two seconds, so that both the second click and the step back
  // fall into that time.
  await server.delay(commit, 2000);
  await button(page, '提交').dblclick();
  await expect(notice(page, '加载中...')).toBeVisible();
  await page.goBack();
  await expect(heading(page, '质检问题')).toBeVisible();
  // Going back during the sending must not ask about giving up the form, because the bill is
  // already on its way.
  await expect(page.getByText('是否放弃新建？')).toBeHidden();
  // One entry proves that the double click sent the bill a single time and that the two failed
  // attempts left nothing behind.
  await expect(page.getByText('二层露筋')).toHaveCount(1);
});

test('an interrupted form returns only where it was, and a bill whose reply was lost is not created twice', async ({
  as,
  server,
}) => {
  const page = await as('zhangjian');
  await openBills(page);
  await createBill(page);
  await fillBill(page, '五层露筋');
  // A browser repeats the request once by itself.
  await server.loseReply('/quality/:projectId/qualityInspection/commit', { always: true });
  await press(page, '提交');
  // Waits until the attempt has ended. Only then does the text in the form show that the input
  // survived it.
  await expect(notice(page, '加载中...')).toBeHidden();
  await expect(page.getByLabel('现场情况描述')).toHaveValue('五层露筋');
  await server.clearFaults();

  // The reload drops what the page holds only in memory, so the form gets a moment to store its
  // input first.
  await page.waitForTimeout(1000);
  await page.reload();
  await expect(page.getByText('恢复提示')).toBeVisible();
  // Closes the question without an answer. This must not count as giving up the input, which is
  // offered again below.
  await page.keyboard.press('Escape');
  await openBills(page);
  // A new form would replace the interrupted one, so that is offered again.
  await button(page, '新建').click();
  await page.getByText('恢复', { exact: true }).click();
  await expect(page.getByLabel('现场情况描述')).toHaveValue('五层露筋');
  await expect(row(page, '责任人')).toContainText('李工');
  // The server already has this bill from the attempt whose reply was lost. Sending it again must
  // be recognised as the same bill, which the count of one below confirms.
  await press(page, '提交');
  await expect(notice(page, '提交成功')).toBeVisible();
  await expect(heading(page, '质检问题')).toBeVisible();
  await expect(page.getByText('五层露筋')).toHaveCount(1);

  // After the successful submission nothing is left to restore, so a new form opens empty and
  // without a question.
  await createBill(page);
  await expect(page.getByLabel('现场情况描述')).toHaveValue('');
});

test('if two users take the same step, the second one sees what has happened to the bill', async ({ as }) => {
  // The same account on two separate pages, each with its own view of the bill.
  const [phone, tablet] = [await as('ligong'), await as('ligong')];
  for (const page of [phone, tablet]) {
    await openBills(page);
    await openBill(page, '1层梁底露筋');
  }
  await button(tablet, '整改').click();
  // The tablet has its form open and filled before the phone submits, so it still works from the
  // old state.
  await tablet.getByLabel('现场情况描述').fill('平板上的说明');
  await rectify(phone, '手机上的说明');
  await expect(notice(phone, '提交成功')).toBeVisible();

  await press(tablet, '提交');
  // The message names the state that the bill has reached by now, and the rejected text must not
  // replace the one from the phone.
  await expect(tablet.getByRole('alert')).toHaveText('该单据已更新为“待复查”，无需再提交');
  await expect(tablet.getByText('手机上的说明').last()).toBeVisible();
  await expect(button(tablet, '提交')).toBeHidden();
});

test('a step that was stored without a reply is not offered again', async ({ as, server }) => {
  const page = await as('ligong');
  await openBills(page);
  await openBill(page, '1层梁底露筋');
  await button(page, '整改').click();
  await page.getByLabel('现场情况描述').fill('已凿除，答复丢失');
  // The input is stored some time after typing, so this polls. Without the wait, the check at the
  // end could pass simply because nothing had been stored yet.
  await expect.poll(() => keeps(page, '答复丢失')).toBe(true);
  await server.loseReply('/quality/:projectId/qualityRectification/commit', { always: true });
  await press(page, '提交');
  // If the user does not want to queue the step, the client reports that the server already has it.
  await page.getByRole('dialog', { name: '暂无网络' }).getByRole('button', { name: '取消' }).click();
  await expect(page.getByRole('alert')).toHaveText('该单据已更新为“待复查”，无需再提交');
  await server.clearFaults();
  // Once the client knows that the server has the step, the kept input must go, or the form would
  // come back for a step that is already done.
  await expect.poll(() => keeps(page, '答复丢失')).toBe(false);
});

test('a rectification that fails keeps its text and its photo until it is sent', async ({ as, server }) => {
  const page = await as('ligong');
  await openBills(page);
  await openBill(page, '1层梁底露筋');
  await button(page, '整改').click();
  // The upload is tried when the photo is added and again on submission, so the fault has to last
  // for both.
  await server.fail('/kelvo/attachment/operationCode', { always: true });
  await addPhoto(page, [60, 120, 90]);
  await expect(notice(page, '上传图片失败')).toBeVisible();
  await page.getByLabel('现场情况描述').fill('已修补');
  // The step must not be sent without its photo, so a failed upload stops the whole submission.
  await press(page, '提交');
  await expect(notice(page, '上传图片失败！')).toBeVisible();
  await server.clearFaults();

  // The upload works again from here on, and this time the step itself fails once. The second
  // press sends the same text and photo without any new input.
  await server.fail('/quality/:projectId/qualityRectification/commit', { body: '' });
  await press(page, '提交');
  await expect(notice(page, '提交失败')).toBeVisible();
  await press(page, '提交');
  await expect(notice(page, '提交成功')).toBeVisible();
  const latest = page.getByRole('list', { name: '处理记录' }).getByRole('listitem').first();
  await expect(latest).toContainText('已修补');
  // The photo that could not be uploaded at first has arrived with the step.
  await expect(latest.getByRole('button', { name: '查看照片' })).toBeVisible();
});

test('concealed work is accepted at once, or after a rectification', async ({ as }) => {
  test.slow();
  const inspector = await as('zhangjian');
  await openBills(inspector, '隐蔽验收', '隐蔽验收清单');
  for (const description of ['钢筋已验收', '桩头未清理']) {
    // The first bill is accepted as it is. The second one asks for a rectification and needs a
    // deadline and people in addition.
    const isSecond = description === '桩头未清理';
    await button(inspector, '新建').click();
    // The second form starts with the place of the first one.
    if (isSecond) await row(inspector, '质检项目').click();
    else await choosePlace(inspector);
    await chooseCheckpoint(inspector, '隐蔽工程', '钢筋隐蔽');
    await inspector.getByLabel('现场情况描述').fill(description);
    if (isSecond) {
      await inspector.getByRole('switch', { name: '需要整改' }).click();
      await press(inspector, '提交');
      await expect(inspector.getByRole('alert')).toHaveText(['您还未选择整改期限!']);
      await button(inspector, '整改期限 增加').click();
      await choosePerson(inspector, '责任人', '建工一公司', '李工');
      await choosePerson(inspector, '复查人', '监理公司', '王监');
    }
    await press(inspector, '提交');
    // The list has to be back before the next round, which begins with its button for a new bill.
    await expect(card(inspector, description)).toBeVisible();
  }
  await expect(card(inspector, '钢筋已验收')).toContainText('已验收');
  await expect(card(inspector, '桩头未清理')).toContainText('待整改');

  // The rows run in this order because the review becomes possible only after the rectification.
  // Each row names the account, the step it may take and the button that sends it.
  for (const [account, step, send] of [
    ['ligong', '整改', '提交'],
    ['wangjian', '复查', '问题关闭'],
  ] as const) {
    const page = await as(account);
    await openBills(page, '隐蔽验收', '隐蔽验收清单');
    await openBill(page, '桩头未清理', '隐蔽验收');
    await button(page, step).click();
    await page.getByLabel('现场情况描述').fill('已清理');
    await press(page, send);
    await expect(notice(page, '提交成功')).toBeVisible();
    // The step must disappear from the page of the person who has just taken it.
    await expect(button(page, step)).toBeHidden();
  }
});

test('good practice is commended', async ({ as }) => {
  const inspector = await as('zhangjian');
  await openBills(inspector, '优秀做法', '优秀做法清单');
  await button(inspector, '新建').click();
  await choosePlace(inspector);
  await chooseCheckpoint(inspector, '主体结构', '混凝土浇筑');
  await inspector.getByLabel('现场情况描述').fill('养护到位');
  // Unlike a problem, this bill is accepted without a deadline, a responsible person or a
  // reviewer.
  await press(inspector, '提交');
  await openBill(inspector, '养护到位', '优秀做法');
  await expect(inspector.getByText('全部施工单位')).toBeVisible();
});

test('a changed bill keeps the data that its form does not show', async ({ as, server }) => {
  const ask = await server.as('zhangjian');
  // Holds fields that the form does not show, such as the model element and the drawing file, next
  // to ones that it does. The deadline lies one day ahead, as 86,400,000 milliseconds are 24
  // hours. The same object is compared with the bill at the end.
  const stored = {
    description: '视点处露筋',
    integrationModelElementId: 'e-1',
    segmentId: 1,
    segmentName: '一标段',
    buildingId: 11,
    buildingName: '1号楼',
    qualityCheckpointId: 101,
    qualityCheckpointName: '钢筋保护层',
    drawingKdocFileId: 'd-1',
    rectificationDescription: '凿除后修补',
    lastRectificationDate: Date.now() + 86_400_000,
    responsibleUserId: 41,
    responsibleUserName: '李工',
  };
  const bills = '/quality/2001/qualityInspection';
  // Sent without the commit path, this stores a draft that still waits to be submitted, which is
  // why both pages look for it under 待提交.
  const body = { ...stored, inspectionType: 'inspection' };
  const { id } = (await ask(bills, { method: 'POST', body })).json<{ id: number }>();

  const [page, tablet] = [await as('zhangjian'), await as('zhangjian')];
  for (const one of [page, tablet]) {
    await openBills(one);
    await one.getByRole('tab', { name: '待提交' }).click();
  }
  const draft = tablet.getByRole('button', { name: '视点处露筋' }).first();
  // The tablet must have loaded its list before the other page submits the bill. Otherwise it
  // would not show an outdated draft later.
  await expect(draft).toBeVisible();
  // Opening a draft leads straight to the edit form, so the expected heading differs from that of
  // a submitted bill.
  await openBill(page, '视点处露筋', '编辑质量检查单');
  await page.getByLabel('现场情况描述').fill('视点处露筋两处');
  await press(page, '提交');
  await page.getByRole('tab', { name: '全部' }).click();
  await openBill(page, '视点处露筋两处');
  const detail = (await ask(`/quality/2001/qualityInventory/${id}/detail`)).json<{ inspectionInfo: object }>();
  // Apart from the description, every field sent at the start must be back unchanged, and the
  // state shows that the draft has become a submitted bill.
  expect(detail.inspectionInfo).toMatchObject({ ...stored, description: '视点处露筋两处', qcState: 'unrectified' });

  // The list on the other device still shows a draft.
  await draft.click();
  // The outdated entry must lead to the current state of the bill instead of a form that could
  // submit it a second time.
  await expect(tablet.getByRole('alert')).toHaveText('该单据已更新为“待整改”，无需再提交');
});

test('users with the right can change, delegate and delete a bill', async ({ as }) => {
  test.slow();
  const inspector = await as('zhangjian');
  await openBills(inspector);
  await openBill(inspector, '1层梁底露筋');
  await button(inspector, '编辑').click();
  await expect(heading(inspector, '编辑质量检查单')).toBeVisible();
  // The form has to start with the stored values, so that changing the description alone is
  // enough.
  await expect(row(inspector, '部位')).toContainText('1号楼-1层');
  await expect(row(inspector, '责任人')).toContainText('李工');
  await inspector.getByLabel('现场情况描述').fill('一层梁底露筋三处');
  await press(inspector, '提交');
  // After the change the client returns to the details of the bill and not to the list.
  await expect(heading(inspector, '问题整改')).toBeVisible();
  await expect(inspector.getByText('一层梁底露筋三处').last()).toBeVisible();

  const responsible = await as('ligong');
  await openBills(responsible);
  await openBill(responsible, '一层梁底露筋三处');
  await button(responsible, '整改').click();
  await press(responsible, '分派任务');
  // Only the colleagues of the responsible person are offered.
  await expect(responsible.getByRole('radio')).toHaveText([/赵工/, /王五/]);
  // The check above fixes the order, so the first entry is 赵工, the name expected in the notice.
  await responsible.getByRole('radio').first().click();
  await button(responsible, '分派').click();
  await expect(notice(responsible, '任务分派成功, 整改任务已分派给赵工')).toBeVisible();
  await expect(heading(responsible, '问题整改')).toBeVisible();

  const manager = await as('zhanggong');
  await openBills(manager);
  await openBill(manager, '一层梁底露筋三处');
  await press(manager, '删除');
  await expect(manager.getByText('删除当前数据后，数据不可恢复哦！')).toBeVisible();
  // The search stays within the dialog and is exact, because the question there also contains the
  // word 删除, as does the button behind it.
  await manager.getByRole('dialog').getByText('删除', { exact: true }).click();
  await expect(heading(manager, '质检问题')).toBeVisible();
  await expect(manager.getByText('一层梁底露筋三处')).toHaveCount(0);

  // If a list still shows the deleted bill, opening it shows that it is gone.
  await button(inspector, '返回').click();
  // Clicked directly instead of through openBill, since no details can be shown for a bill that no
  // longer exists.
  await inspector.getByText('一层梁底露筋三处').click();
  await expect(inspector.getByText('单据不存在')).toBeVisible();
  await button(inspector, '返回').click();
  // Going back must also refresh the list, so that the deleted bill is not offered once more.
  await expect(inspector.getByText('一层梁底露筋三处')).toHaveCount(0);
});
