/*
 * Plays the life of delivered materials and equipment through the screens of the people involved:
 * a contractor announces, a supervisor and the owner's side judge, and samples go to a laboratory.
 * Each role has its own signed-in page, and the state passes between them through the server, so a
 * step of one user appears as the status or button that the next one needs. Forms are often
 * submitted incomplete first, to see the refusal before the missing part is filled in. The later
 * tests cover the equipment register and the step-by-step record of arrivals, including edits by
 * two people at once.
 */
import type { Page } from '@playwright/test';
import { sitePhoto } from '../server/pictures';
import { button, heading, notice, press, refusal, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

/**
 * Must start on the page that offers 材设进场. The access check runs here, so each role that opens the
 * list has it checked.
 */
const openDeliveries = async (page: Page) => {
  await button(page, '材设进场').click();
  await expect(heading(page, '材设清单')).toBeVisible();
  await checkAccess(page);
};

/**
 * Works once per field and form: the final check expects a single picture button in the group, and
 * a second photo could give two.
 */
const addPhoto = async (page: Page, field: string) => {
  const photos = page.getByRole('group', { name: field });
  await photos.getByRole('button', { name: '添加照片' }).click();
  // The wait starts before the click and is awaited only afterwards. Awaiting it here would block,
  // and starting it after the click could miss the event.
  const dialog = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: '相册', exact: true }).click();
  await (await dialog).setFiles([{ name: '现场.png', mimeType: 'image/png', buffer: sitePhoto([90, 120, 60]) }]);
  await expect(photos.getByRole('button', { name: '查看照片' })).toBeVisible();
};

/** The newest delivery with this name, which is the first one. */
const card = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).first();

/**
 * Serves pickers for one person and for several. A radio closes the picker by itself, whereas
 * checkboxes need 确定.
 */
const choosePerson = async (page: Page, field: string, name: string) => {
  await row(page, field).click();
  const person = page.getByRole('radio', { name }).or(page.getByRole('checkbox', { name })).last();
  // The role is read before the click, because the element may be gone once a single choice has
  // closed the picker.
  const isSingle = (await person.getAttribute('role')) === 'radio';
  await person.click();
  if (!isSingle) await button(page, '确定').click();
  await expect(page.getByText(name, { exact: true }).last()).toBeVisible();
  // Waiting for the form keeps the next call from searching in the picker that is just closing.
  await expect(heading(page, '新增材设进场申请')).toBeVisible();
};

test('a delivery is announced, and then judged by both sides', async ({ as }) => {
  test.slow();
  const contractor = await as('ligong');
  await openDeliveries(contractor);
  await button(contractor, '新建').click();
  await expect(heading(contractor, '新增材设进场申请')).toBeVisible();
  await press(contractor, '提交');
  await expect(refusal(contractor, '请选择标段')).toBeVisible();
  await row(contractor, '标段').click();
  await contractor.getByRole('radio', { name: '一标段' }).click();
  // An entry that is missing in the dictionary can be added from the form.
  await row(contractor, '材设名称').click();
  await button(contractor, '钢筋').click();
  await expect(button(contractor, '螺纹钢 Φ12_HRB400')).toBeVisible();
  await button(contractor, '新建').click();
  await press(contractor, '保存并使用');
  await expect(refusal(contractor, '请选择材设类型')).toBeVisible();
  await row(contractor, '材设类型').click();
  await button(contractor, '钢筋').click();
  for (const [field, text] of Object.entries({ 材设编码: 'GJ-20', 材设名称: '圆钢', 计量单位: '吨' })) {
    await contractor.getByRole('textbox', { name: field }).fill(text);
  }
  await press(contractor, '保存并使用');
  await expect(heading(contractor, '新增材设进场申请')).toBeVisible();
  // Saving from the dictionary form returns to the delivery with the new entry already selected.
  // It is then replaced by 螺纹钢, the name that the later steps look for.
  await expect(row(contractor, '材设名称')).toContainText('圆钢');
  await row(contractor, '材设名称').click();
  await button(contractor, '钢筋').click();
  await contractor.getByRole('button', { name: /^螺纹钢/ }).click();

  const quantity = contractor.getByRole('textbox', { name: '进场数量' });
  // A range is not a quantity, so 3-5 is refused, and 60 is accepted.
  await quantity.fill('3-5');
  await press(contractor, '提交');
  await expect(refusal(contractor, '请填写合法的进场数量')).toBeVisible();
  await quantity.fill('60');
  await choosePerson(contractor, '接收人', '李工');
  await choosePerson(contractor, '监理', '王监');
  await choosePerson(contractor, '建设方验收人', '张检');
  await press(contractor, '提交');
  await expect(card(contractor, '钢筋-螺纹钢')).toContainText('待验收');

  const supervisor = await as('wangjian');
  await openDeliveries(supervisor);
  await button(supervisor, '进场验收 钢筋-螺纹钢').first().click();
  await expect(heading(supervisor, '进场验收')).toBeVisible();
  await row(supervisor, '验收内容').click();
  for (const point of ['规格相符', '表面无锈蚀']) await supervisor.getByRole('checkbox', { name: point }).click();
  await expect(supervisor.getByText('通过：2/2')).toBeVisible();
  await button(supervisor, '确定').click();
  // Both points are ticked, 2/2, yet approval is still refused because the required photos are
  // missing.
  await press(supervisor, '验收合格');
  await expect(refusal(supervisor, '请上传材料出厂证明')).toBeVisible();
  await addPhoto(supervisor, '材料出厂证明（必填项）');
  await addPhoto(supervisor, '现场验收情况（必填项）');
  await supervisor.getByRole('switch', { name: '是否送检' }).click();
  // Switching the test on fills in the supervisor as the sender, without a choice by the user.
  await expect(row(supervisor, '送检人')).toContainText('王监');
  await press(supervisor, '验收合格');
  await expect(supervisor.getByRole('dialog', { name: '验收合格确认' })).toContainText(
    /验收内容 通过：2\/2\s*确认后结果不可更改。/,
  );
  // A user who holds the phone with both hands may touch the opposite button while the question closes.
  const opposite = (await button(supervisor, '验收不合格').boundingBox())!;
  await button(supervisor, '确认合格').click();
  // Clicks at coordinates measured before the question was answered. A locator would wait until
  // the button can be pressed, which would hide the case of a touch during closing. No second
  // question may open.
  await supervisor.mouse.click(opposite.x + 20, opposite.y + 20);
  await expect(card(supervisor, '钢筋-螺纹钢')).toContainText('待确认');
  await expect(supervisor.getByRole('dialog')).toBeHidden();

  const owner = await as('zhangjian');
  await openDeliveries(owner);
  await button(owner, '验收确认 钢筋-螺纹钢').first().click();
  await expect(heading(owner, '验收确认')).toBeVisible();
  await addPhoto(owner, '现场验收情况（必填项）');
  await press(owner, '验收合格');
  await button(owner, '确认合格').click();
  // The supervisor had switched the laboratory test on, and the owner's approval leads to the wait
  // for it.
  await expect(card(owner, '钢筋-螺纹钢')).toContainText('待送检');
});

test('a rejected delivery leaves the site, and other users cannot take its steps', async ({ as, server }) => {
  const supervisor = await as('wangjian');
  await openDeliveries(supervisor);
  await button(supervisor, '进场验收 钢筋-螺纹钢').first().click();
  await addPhoto(supervisor, '材料出厂证明（必填项）');
  await addPhoto(supervisor, '现场验收情况（必填项）');
  await press(supervisor, '验收不合格');
  const question = supervisor.getByRole('dialog', { name: '验收不合格确认' });
  await expect(question).toContainText('确认后将导致材设退场，且结果不可更改。');
  await button(supervisor, '确认不合格').click();
  await expect(card(supervisor, '钢筋-螺纹钢')).toContainText('退场');
  // Goes straight to the server, past the buttons of the page. The status 403 shows that the
  // server itself refuses the step, even when a client still sends it.
  const again = await (await server.as('wangjian'))('/quality/2001/facilityAcceptances/8001/supervisorConfirm', {
    method: 'POST',
    body: { qualified: true },
  });
  expect(again.status).toBe(403);
});

test('a sample is sent to the laboratory, fails, and passes the second time', async ({ as, server }) => {
  test.slow();
  const sender = await as('wangjian');
  await openDeliveries(sender);
  const name = '配电设备-配电箱';
  // The same locator serves for the whole test. Each check searches again, so it follows the
  // delivery through its states.
  const waits = sender.getByRole('button', { name: `${name} ` });
  // The button and the page it opens can have different names: 报告结果 opens 送检报告, and both 取样送检 and
  // 取样复检 open 取样送检.
  const take = async (step: string, page: string) => {
    await button(sender, `${step} ${name}`).first().click();
    await expect(heading(sender, page)).toBeVisible();
  };
  // Runs for the first test and for the repeat. Both must start with an empty form, since it
  // expects the refusal for the quantity and then the one for the photo.
  const sendSample = async () => {
    await press(sender, '提交送检记录');
    await expect(refusal(sender, '请填写送检数量')).toBeVisible();
    await sender.getByRole('textbox', { name: '送检数量' }).fill('3');
    await press(sender, '提交送检记录');
    await expect(refusal(sender, '请添加送检照片')).toBeVisible();
    await addPhoto(sender, '送检照片（必填项）');
    await press(sender, '提交送检记录');
  };
  await take('取样送检', '取样送检');
  await sendSample();
  await expect(waits.first()).toContainText('送检中');
  await take('报告结果', '送检报告');
  // The quantity 3 entered in `sendSample` comes back on the report page, now with its unit.
  await expect(sender.getByText('3组')).toBeVisible();
  await press(sender, '送检不合格');
  await expect(refusal(sender, '请添加送检报告照片')).toBeVisible();
  await addPhoto(sender, '送检报告（必填项）');
  await press(sender, '送检不合格');
  const question = sender.getByRole('dialog', { name: '送检不合格' });
  await expect(question).toContainText(name);
  // Searched inside the question, so that a button of the same kind on the page behind cannot be
  // hit.
  await question.getByRole('button', { name: '确认不合格' }).click();
  await expect(waits.first()).toContainText('待复检');
  await take('取样复检', '取样送检');
  await sendSample();
  await expect(waits.first()).toContainText('复检中');
  await take('报告结果', '送检报告');
  await addPhoto(sender, '送检报告（必填项）');
  await press(sender, '送检合格');
  await button(sender, '确认合格').click();
  await expect(waits.first()).toContainText('送检合格');
  // Collects the writes for this delivery as pairs of the last path part and `sendOrder`. The
  // round goes from 1 to 2 after the failed result. The five presses refused by the form must not
  // appear, as exactly four requests are expected.
  const orders = (await server.requests())
    .filter(({ method, path }) => method !== 'GET' && path.startsWith('/quality/2001/facilityAcceptances/8003/'))
    .map(({ path, body }) => [path.split('/').at(-1), JSON.parse(body).sendOrder]);
  expect(orders).toEqual([
    ['test', 1],
    ['report', 1],
    ['test', 2],
    ['report', 2],
  ]);

  const contractor = await as('ligong');
  await openDeliveries(contractor);
  await button(contractor, `材设退场 ${name}`).click();
  await press(contractor, '提交');
  await expect(refusal(contractor, '请添加现场照片')).toBeVisible();
  await addPhoto(contractor, '退场照片（必填项）');
  await press(contractor, '提交');
  await expect(heading(contractor, '材设清单')).toBeVisible();
  await expect(button(contractor, `材设退场 ${name}`)).toBeHidden();
});

test('devices are added to the register, and arrivals on site are recorded step by step', async ({ as, server }) => {
  const page = await as('zhanggong');
  await button(page, '设备清单').click();
  await button(page, '新建').click();
  await press(page, '提交');
  await expect(refusal(page, '请输入设备名称')).toBeVisible();
  await page.getByRole('textbox', { name: '设备名称' }).fill('龙门吊');
  await addPhoto(page, '设备合格证、出厂证');
  await addPhoto(page, '设备照片');
  await press(page, '提交');
  // The page and the dialog both have a button 提交, so the dialog is named to reach the right one.
  await page.getByRole('dialog', { name: '是否确认提交？' }).getByRole('button', { name: '提交' }).click();
  await page.getByText('龙门吊').click();
  await expect(heading(page, '设备详情')).toBeVisible();
  await press(page, '删除');
  await page.getByRole('dialog', { name: '是否确认删除？' }).getByRole('button', { name: '删除' }).click();
  await expect(notice(page, '删除成功')).toBeVisible();
  await expect(page.getByText('龙门吊')).toBeHidden();
  // Uses the browser's own history, as the back key of a device would, and not a button of the
  // page.
  await page.goBack();

  await button(page, '材设进场记录').click();
  await button(page, '新建').click();
  // The next step needs all required fields.
  await press(page, '下一步');
  // The heading belongs to the first step. Seeing it again shows that the empty form did not move
  // on.
  await expect(heading(page, '请依次完成下列内容输入')).toBeVisible();
  for (const [field, text] of Object.entries({ 批次编号: 'B77', 材设编码: 'C77', 材设名称: '防火门' })) {
    await page.getByRole('textbox', { name: field }).fill(text);
  }
  await press(page, '下一步');
  // If the user skips a step by mistake, its input is still there.
  await page.getByRole('textbox', { name: '厂家' }).fill('示例门业');
  await press(page, '跳过');
  // Skipping moved to the next step, and history leads back to the skipped one, where the
  // manufacturer must still be filled in.
  await page.goBack();
  await expect(page.getByRole('textbox', { name: '厂家' })).toHaveValue('示例门业');
  await press(page, '跳过');
  await press(page, '下一步');
  await page.goBack();
  // At this step, going back asks first. Saving here creates the draft that the colleague finds
  // below.
  await page
    .getByRole('dialog', { name: '是否确认退出当前页面？' })
    .getByRole('button', { name: '保存', exact: true })
    .click();
  await expect(notice(page, '保存成功')).toBeVisible();
  // A change that a colleague makes meanwhile is kept.
  const colleague = await server.as('zhanggong');
  const records = '/quality/2001/facilityAcceptance';
  // Asks only for records that are not submitted yet, and the draft is then found by its name.
  const list = await colleague(`${records}?committed=false&page=0&size=50`);
  const saved = list
    .json<{ content: { id: number; facilityName: string }[] }>()
    .content.find(({ facilityName }) => facilityName === '防火门');
  // Sends the whole draft back with one field changed, while the page still holds the state from
  // before.
  await colleague(`${records}/${saved?.id}`, { method: 'PUT', body: { ...saved, specification: '甲级' } });
  await press(page, '提交');
  await expect(page.getByRole('button', { name: /防火门/ }).first()).toContainText('合格');
  // Both changes must survive: the specification from the colleague and `committed` from the page.
  // If the page submitted its old copy of the record, 甲级 would be lost.
  expect((await colleague(`${records}/${saved?.id}`)).json()).toMatchObject({ specification: '甲级', committed: true });
});

test('the record of an arrival can be corrected before it is submitted', async ({ as }) => {
  const page = await as('ligong');
  const fill = (name: string, text: string) => page.getByRole('textbox', { name }).fill(text);
  await button(page, '材设进场记录').click();
  await button(page, '新建').click();
  await fill('批次编号', 'B78');
  await fill('材设编码', 'C78');
  // The last character is wrong on purpose. It gives the correction below something to change.
  await fill('材设名称', '防火们');
  await press(page, '下一步');
  // Digits are required: 三樘 is refused on pressing 下一步, and the user stays on the step to enter 3.
  await fill('进场数量', '三樘');
  await press(page, '下一步');
  await expect(refusal(page, '请填写合法的进场数量')).toBeVisible();
  await fill('进场数量', '3');
  await press(page, '下一步');
  await press(page, '下一步');
  // The summary opens a finished step for editing. 确定 returns to it, and only 提交 submits the
  // record.
  await button(page, '编辑 基本信息').click();
  await fill('材设名称', '防火门');
  await press(page, '确定');
  await press(page, '提交');
  // The pattern does not match the misspelled name, so the card proves that the corrected one was
  // submitted.
  await expect(page.getByRole('button', { name: /防火门/ }).first()).toContainText('合格');
});
