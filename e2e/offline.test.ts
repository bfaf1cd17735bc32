/*
 * Follows forms for bills and hazards from a device without a network to the server. A user
 * downloads a project, goes offline and fills in a form, which is stored on the device; going
 * online offers to send it, and it ends up as synchronised or failed. The tests interrupt this
 * path with reloads, delays, refusals and lost replies, and several of them let two or more users
 * work on one bill. Results are checked twice: in the page, and by asking the server directly
 * through `server.as`. A to-do has to be downloaded before the switch, or `answerTodo` cannot open
 * it.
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
  row,
} from './billSteps';
import { expect, keeps, type Server, test } from './fixtures';
import {
  atOnce,
  confirm,
  findNetwork,
  goBack,
  goOffline,
  goOnline,
  longTimeout,
  loseNetwork,
  menu,
  openSettings,
  tab,
} from './offlineSteps';

// Each user first downloads about two dozen replies, one after the other.
test.describe.configure({ timeout: 300_000 });

const commit = '/quality/:projectId/qualityInspection/commit';

/**
 * Needs a page that is already offline: it waits for the notice that the form was stored, which a
 * form sent directly does not bring. It starts and ends on the project's start page, so callers
 * can look at the stored forms next.
 */
const createBill = async (page: Page, description: string) => {
  await openBills(page);
  await button(page, '新建').click();
  await addPhoto(page, [160, 90, 60]);
  await choosePlace(page, { isOpen: true, levels: ['1号楼', '1单元', '3层'] });
  await chooseCheckpoint(page);
  await page.getByLabel('现场情况描述').fill(description);
  await choosePerson(page, '责任人', '建工一公司', '李工');
  await choosePerson(page, '复查人', '监理公司', '王监');
  await press(page, '提交');
  await expect(notice(page, '已存入待同步单据')).toBeVisible();
  await goBack(page);
};

/** Answers a downloaded to-do. The answer then waits to be sent, and there can be no second one. */
const answerTodo = async (page: Page, title: string, step: string, text: string, end: string) => {
  // The pattern fixes just the start of the name, since more text can follow it on the button.
  await page.getByRole('button', { name: /^离线待办/ }).click();
  await page.getByRole('button', { name: title }).click();
  await button(page, step).click();
  await page.getByLabel('现场情况描述').fill(text);
  await press(page, end);
  await expect(notice(page, '已存入待同步单据')).toBeVisible();
  // Besides the notice, the bill itself must show an alert that its answer is waiting.
  await expect(page.getByRole('alert').getByText('已存入待同步单据')).toBeVisible();
  await expect(button(page, step)).toBeHidden();
  await goBack(page);
  await expect(page.getByText('待同步', { exact: true })).toBeVisible();
  // The first step back led to the list of to-dos, this one leads to the start page.
  await goBack(page);
};

/** The bills on the server with this description, and their photos. */
const billsOf = async (server: Server, description: string) => {
  // Asks the server under a fixed account, independent of the browser and of whoever is logged in
  // there. An empty result means that no bill has arrived.
  const ask = await server.as('zhanggong');
  const list = await ask(
    `/quality/2001/qualityInventory/fuzzyMatchResults?keywords=${encodeURIComponent(description)}`,
  );
  return list.json<{ content: { files: object[] }[] }>().content;
};

test('a bill that was recorded offline reaches the server once, despite several interruptions', async ({
  as,
  server,
}) => {
  const page = await as('zhangjian');
  await goOffline(page);
  await createBill(page, '地下室渗水');
  const forms = page.getByRole('button', { name: '待同步单据' });
  await expect(forms).toContainText('1');

  const form = page.getByRole('button', { name: '现场内容：地下室渗水' });

  // The client restarts and still has no network.
  await page.reload();
  // The offline mode is stored, so it is still on after the reload.
  await expect(button(page, '离线模式切换')).toBeVisible();
  await forms.click();
  await expect(form).toBeVisible();
  await goBack(page);
  // Cuts the real connection, which is separate from the offline mode of the client. Leaving that
  // mode needs a reachable server, so the switch is refused and the mode stays on.
  await page.context().setOffline(true);
  await button(page, '离线模式切换').click();
  await confirm(page, '要切换至在线模式吗?');
  await expect(notice(page, '当前无法访问网络，无法切换至在线模式')).toBeVisible();
  await page.context().setOffline(false);

  // The client ends while the photo is being uploaded.
  await server.delay('/pfo/v1/upload', 60_000);
  await expect(page.getByText('离线模式，使用已下载的数据')).toBeVisible();
  await findNetwork(page);
  await button(page, '恢复网络模式').click();
  await confirm(page, '您有1条离线单据未同步, 是否立即同步', '是');
  // Waits until the server has received the upload. The delayed reply is then still open for up to
  // a minute, so the reload below surely interrupts the transfer.
  await expect
    .poll(async () => (await server.requests()).filter(({ path }) => path === '/pfo/v1/upload').length)
    .toBe(1);
  // Ends the delay before the restart, so that the next attempt to upload the photo can finish.
  await server.clearFaults();
  await page.reload();

  // The server stores the bill, but the reply is lost, even if the browser repeats the request.
  await server.loseReply(commit, { always: true });
  // The restarted client still counts the form as unsent and asks again by itself.
  await confirm(page, '您有1条离线单据未同步, 是否立即同步', '是');
  await forms.click();
  // The server has not refused the form, so it goes on waiting.
  await expect.poll(async () => (await server.requests()).some(({ path }) => path.endsWith('/commit'))).toBe(true);
  await expect(button(page, '待同步')).toBeVisible();
  await expect(form).toBeVisible();
  await server.clearFaults();
  // Sends a form that the server has already stored, since the client never learned of its
  // success.
  await menu(page, '全部同步');
  await tab(page, '已同步').click();
  await expect(form).toBeVisible();
  // `toMatchObject` also compares the length of arrays. One element therefore proves that the
  // repeated requests created no second bill, and one file that the interrupted upload left no
  // second photo.
  expect(await billsOf(server, '地下室渗水')).toMatchObject([
    {
      files: [{ name: '现场.png' }],
      inspectionCompanyName: '业主工程部',
      constructionCompanyName: '建工一公司',
      floorName: '3层',
    },
  ]);
  await goBack(page);
  await expect(forms).not.toContainText('1');
});

test('three users work on a bill offline, and the last one sees that it was already reviewed', async ({
  as,
  server,
}) => {
  const inspector = await as('zhanggong');
  await goOffline(inspector);
  await createBill(inspector, '机房漏水');
  await goOnline(inspector);
  await confirm(inspector, '是否立即同步', '是');
  // The bill must be on the server before the next user downloads to-dos, or there would be
  // nothing to answer.
  await expect(notice(inspector, '离线单据同步完成')).toBeVisible(longTimeout);

  const responsible = await as('ligong');
  await goOffline(responsible, '机房漏水');
  await answerTodo(responsible, '机房漏水', '整改', '已堵漏', '提交');
  await goOnline(responsible);
  await confirm(responsible, '是否立即同步', '是');
  await expect(notice(responsible, '离线单据同步完成')).toBeVisible(longTimeout);

  // The bill now waits for its reviewer and for its creator.
  const reviewer = await as('wangjian');
  await goOffline(reviewer, '机房漏水');
  // Both users download before either of them answers, so both hold the bill as one that still
  // waits for a review.
  await goOffline(inspector, '机房漏水');
  await answerTodo(reviewer, '机房漏水', '复查', '合格', '问题关闭');
  await answerTodo(inspector, '机房漏水', '复查', '我看也合格', '问题关闭');

  // The order of going online decides, not the order of the answers: the reviewer answered first,
  // but the inspector's form arrives first and counts.
  await goOnline(inspector);
  await confirm(inspector, '是否立即同步', '是');
  await expect(notice(inspector, '离线单据同步完成')).toBeVisible(longTimeout);
  await goOnline(reviewer);
  await confirm(reviewer, '是否立即同步', '是');
  await expect(notice(reviewer, '您有1条离线单据同步失败')).toBeVisible(longTimeout);
  await reviewer.getByRole('button', { name: '待同步单据' }).click();
  await tab(reviewer, '已失败').click();
  // The refusal tells the reviewer who was faster and what state the bill has now.
  await expect(reviewer.getByText('单据已由张工复查，现为“已关闭”')).toBeVisible();

  const [bill] = await billsOf(server, '机房漏水');
  expect(bill).toMatchObject({ qcState: 'reviewed' });
});

test('a project goes offline only with all its data; a hazard is sent while the user is in another one', async ({
  as,
  server,
}) => {
  // One of the downloads keeps failing, so the basic data of the project stays incomplete.
  await server.fail('/pmbasic/projects/:projectId/supporters', { always: true });
  const page = await as('zhangjian');
  await openSettings(page);
  await expect(button(page, '继续下载').first()).toBeVisible(longTimeout);
  await press(page, '切换到离线模式');
  await confirm(page, '要切换至离线模式吗?', atOnce);
  // The user may confirm the switch, but it is refused as long as a part of the basic data is
  // missing.
  await expect(notice(page, '基础数据未下载，请下载后重试')).toBeVisible();
  await row(page, '基础数据').click();
  await tab(page, '已失败').click();
  // The `s` flag lets the dot match line breaks, because title and error can stand on separate
  // lines of the button.
  await expect(page.getByRole('button', { name: /^施工单位信息.*测试故障/s })).toBeVisible();
  await server.clearFaults();
  await menu(page, '全部重试');
  await tab(page, '已成功').click();
  await expect(page.getByRole('button', { name: /^施工单位信息/ })).toBeVisible(longTimeout);
  // Two steps back: from the list of downloads to the settings, then to the project.
  await goBack(page);
  await goBack(page);

  await goOffline(page);
  await openSettings(page);
  await row(page, '清理离线缓存').click();
  // The downloaded data is in use while offline, so it cannot be cleared in this mode.
  await expect(notice(page, '离线模式不支持清理')).toBeVisible();
  await goBack(page);
  await openBills(page, '安全检查', '安全隐患');
  await button(page, '新建').click();
  await addPhoto(page, [90, 60, 160]);
  for (const name of ['一标段', '办公区']) await page.getByRole('radio', { name }).click();
  await page.getByRole('checkbox', { name: '配电箱' }).click();
  await button(page, '确定').click();
  await page.getByLabel('现场情况描述').fill('办公区私拉电线');
  // The usual responsible person is also known offline.
  await expect(row(page, '责任人')).toContainText('李工');
  await press(page, '提交');
  await expect(notice(page, '已存入待同步单据')).toBeVisible();
  await goBack(page);

  // The reply arrives when the user is already in another project.
  await server.delay('/safety/:projectId/safetyInspection/commit', 8000);
  await goOnline(page);
  await confirm(page, '是否立即同步', '是');
  // The request has to be at the server before the user leaves the project. The delay of 8000 ms
  // then leaves time to open another project before the reply.
  await expect
    .poll(async () => (await server.requests()).filter(({ path }) => path.endsWith('safetyInspection/commit')).length)
    .toBe(1);
  // Opens another project from within the current one. The heading shows that the change is
  // complete, so the next click cannot land in the old project.
  const goTo = async (project: string) => {
    await button(page, '项目').click();
    await page.getByRole('dialog').getByRole('button', { name: '项目中心' }).click();
    await page.getByRole('button', { name: project }).click();
    await expect(heading(page, project)).toBeVisible();
  };
  await goTo('滨江花园二期');
  await page.getByRole('button', { name: '待同步单据' }).click();
  // Stored forms belong to their project: the one being sent must not appear in the list of
  // another.
  await expect(page.getByText('暂无数据')).toBeVisible();
  await goBack(page);
  await goTo('滨江花园一期');
  await page.getByRole('button', { name: '待同步单据' }).click();
  await tab(page, '已同步').click();
  const form = page.getByRole('button', { name: '现场内容：办公区私拉电线' });
  // The late reply must have been credited to the project in which the form was written, not to
  // the one open at that moment.
  await expect(form).toBeVisible(longTimeout);
  // Holds the button down for 800 ms. This long press asks about deletion, where a short click
  // would open the form.
  await form.click({ delay: 800 });
  await confirm(page, '确定要删除吗？');
  await expect(notice(page, '删除成功')).toBeVisible();
  const ask = await server.as('zhanggong');
  const sent = await ask(`/safety/2001/safetyInventory/fuzzyMatchResults?keywords=${encodeURIComponent('私拉电线')}`);
  // Deleting the synchronised form on the device leaves the hazard on the server, still once and
  // with its photo.
  expect(sent.json<{ content: object[] }>().content).toMatchObject([{ files: [{ name: '现场.png' }] }]);
});

test('a hazard is rectified and reviewed offline, and a refused form waits until the user corrects it', async ({
  as,
  server,
}) => {
  const ask = await server.as('ligong');
  const todos = await ask('/statistic/offline/app/queryCurrentOffLines/2001');
  const hazard = todos
    .json<{ title: string; dataType: string; formId: number }[]>()
    .find(({ dataType }) => dataType === 'safety');
  // Stops with a clear message if the test data has no such hazard, and lets TypeScript treat
  // `hazard` as defined below.
  if (!hazard) throw new Error('no hazard waits for its contractor');

  const responsible = await as('ligong');
  await goOffline(responsible, hazard.title);
  await answerTodo(responsible, hazard.title, '整改', '已整改到位', '提交');
  const rectification = '/safety/:projectId/safetyRectification/commit';
  // There is no `always` here, so the refusal does not last: the corrected form goes through later
  // without a call of `clearFaults`.
  await server.fail(rectification, { status: 400, body: { message: '整改期限已过，请联系检查人' } });
  await goOnline(responsible);
  await confirm(responsible, '是否立即同步', '是');
  await expect(notice(responsible, '您有1条离线单据同步失败')).toBeVisible(longTimeout);
  await responsible.reload();
  // The failure is stored too. After a restart the client points to it instead of offering to send
  // the same form again.
  await confirm(responsible, '您有1条离线单据同步失败，请进入【离线数据】模块处理', '确定');
  await responsible.getByRole('button', { name: '待同步单据' }).click();
  await expect(tab(responsible, '已失败')).toContainText('1');
  await tab(responsible, '已失败').click();
  // The form opens with its input and with the server's reason.
  await responsible.getByRole('button', { name: '整改期限已过，请联系检查人' }).click();
  await expect(responsible.getByRole('alert').getByText('整改期限已过，请联系检查人')).toBeVisible();
  const words = responsible.getByLabel('现场情况描述');
  await expect(words).toHaveValue('已整改到位');
  await words.fill('已整改到位，检查人已同意延期');
  await press(responsible, '提交');
  // The client is online now, so the corrected form is sent directly and the notice differs from
  // that of a stored one.
  await expect(notice(responsible, '提交成功')).toBeVisible();
  await expect(tab(responsible, '已同步')).toContainText('1');

  const reviewer = await as('wangjian');
  // No title is given here; the third argument picks the button that downloads the to-dos as part
  // of the switch.
  await goOffline(reviewer, undefined, '下载待办后切换');
  await answerTodo(reviewer, hazard.title, '复查', '现场已确认', '问题关闭');
  await goOnline(reviewer);
  await confirm(reviewer, '是否立即同步', '是');
  await expect(notice(reviewer, '离线单据同步完成')).toBeVisible(longTimeout);
  const detail = await ask(`/safety/2001/safetyInventory/${hazard.formId}/detail`);
  // Two entries in this order: the corrected text and the review. The refused first wording has
  // left no trace on the server.
  expect(detail.json()).toMatchObject({
    inspectionInfo: { qcState: 'reviewed' },
    progressInfos: [{ description: '已整改到位，检查人已同意延期' }, { description: '现场已确认' }],
  });
});

test('the user sees stored data and later changes, and clears the data without losing a form', async ({
  as,
  server,
}) => {
  const ask = await server.as('ligong');
  const todos = await ask('/statistic/offline/app/queryCurrentOffLines/2001');
  // The first to-do is the one to download and answer. The others stay undownloaded and supply a
  // bill that can change on the server.
  const [answered, ...others] = todos.json<{ title: string; formId: number; dataType: string }[]>();
  const page = await as('ligong');
  await goOffline(page, answered?.title);
  await answerTodo(page, answered?.title ?? '', '整改', '已处理，待同步', '提交');
  await goOnline(page);
  // Declining keeps the form on the device, which the overview and the clearing below depend on.
  await confirm(page, '是否立即同步', '否');
  // The client asks again whenever the project opens anew.
  await page.addLocatorHandler(page.getByText('是否立即同步'), () => confirm(page, '是否立即同步', '否'));

  const inspector = await server.as('zhangjian');
  // Tries the remaining quality bills in turn until the server accepts a change, and returns false
  // if it refuses them all or there are none.
  const changeOne = async () => {
    for (const { formId } of others.filter(({ dataType }) => dataType === 'quality')) {
      const detail = await inspector(`/quality/2001/qualityInventory/${formId}/detail`);
      // The request carries the full inspection data with one field replaced, so the other values
      // of the bill stay as they were.
      const body = { ...detail.json<{ inspectionInfo: object }>().inspectionInfo, issueNote: '两天内完成' };
      const answer = await inspector(`/quality/2001/qualityInspection/${formId}/commit`, { method: 'PUT', body });
      // A bill that was sent back can no longer be changed.
      if (answer.status === 200) return true;
    }
    return false;
  };
  // Without a real change on the server the notice about changed to-dos could not appear, so the
  // test fails here first.
  expect(await changeOne()).toBe(true);
  await openSettings(page);
  await expect(notice(page, '有1条待办数据变更，需要您重新下载')).toBeVisible();

  await row(page, '离线概况').click();
  // `\1` repeats the number captured before it: a total of 20 needs 20 downloaded items. The test
  // thus demands completeness without knowing the total.
  await expect(page.getByText(/^基础数据共(\d+)项，已下载\1项，错误0项$/)).toBeVisible();
  await expect(page.getByText('离线单据数据共1项，已同步0项，错误0项')).toBeVisible();
  // The total is left open because it depends on the test data; one item is downloaded, the
  // answered to-do.
  await expect(page.getByText(/^离线待办数据共\d+项，已下载1项，错误0项$/)).toBeVisible();
  await expect(page.getByText('离线单据数据未同步完，建议及时处理，完成数据同步')).toBeVisible();
  await goBack(page);

  await row(page, '清理离线缓存').click();
  await confirm(page, '离线基础数据，离线待办数据都将删除！！！');
  await expect(notice(page, '清理完成')).toBeVisible();
  // The form must still be there and must still be sendable, although the to-do it answers has
  // just been deleted from the device.
  await page.getByRole('button', { name: '待同步单据' }).click();
  await menu(page, '全部同步');
  await expect(tab(page, '已同步')).toContainText('1', longTimeout);
  const { progressInfos } = (await ask(`/quality/2001/qualityInventory/${answered?.formId}/detail`)).json<{
    progressInfos: object[];
  }>();
  // Exactly one entry means that the answer arrived, and arrived once.
  expect(progressInfos).toMatchObject([{ description: '已处理，待同步' }]);
});

test('a bill that was begun offline is finished online, and keeps its photo', async ({ as, server }) => {
  const page = await as('zhangjian');
  await goOffline(page);
  await openBills(page);
  await button(page, '新建').click();
  await addPhoto(page, [60, 90, 160]);
  await page.getByLabel('现场情况描述').fill('电梯井积水');
  // Saving the draft takes a moment. The reload has to wait until the photo is stored under its
  // local id, or it would be lost.
  await expect.poll(() => keeps(page, 'local-')).toBe(true);
  await page.reload();
  await expect(page.getByText('存在未完成的单据')).toBeVisible();
  // Closes the question without an answer. The draft must survive this, because the test restores
  // it after going online.
  await page.keyboard.press('Escape');
  await goOnline(page);
  // The question about an unfinished bill comes up when the client starts, so a second reload
  // brings it back.
  await page.reload();
  await confirm(page, '存在未完成的单据', '恢复');
  await expect(button(page, '查看照片')).toBeVisible();
  // Section, place and checkpoint were left open offline and are now chosen from the rows of the
  // restored form.
  await row(page, '标段').click();
  await page.getByRole('radio', { name: '一标段' }).click();
  await row(page, '部位').click();
  await page.getByRole('radio', { name: '1号楼' }).click();
  await button(page, '确定').click();
  await row(page, '质检项目').click();
  await chooseCheckpoint(page);
  await page.getByLabel('现场情况描述').fill('电梯井积水');
  await choosePerson(page, '责任人', '建工一公司', '李工');
  await press(page, '提交');
  await expect(notice(page, '提交成功')).toBeVisible();
  const [bill] = await billsOf(server, '电梯井积水');
  // The photo was recorded under a local id. After the submission the bill must name another one,
  // which shows that the file was really uploaded.
  expect(bill).toMatchObject({ files: [{ name: '现场.png', objectId: expect.not.stringContaining('local') }] });
});

test('without a network a listed bill can be answered and corrected, and the answer is sent automatically', async ({
  as,
  server,
}) => {
  const ask = await server.as('ligong');
  const todos = await ask('/statistic/offline/app/queryCurrentOffLines/2001');
  const bill = todos
    .json<{ title: string; dataType: string; formId: number }[]>()
    .find((one) => one.dataType === 'quality');
  if (!bill) throw new Error('no bill waits for its contractor');
  const page = await as('ligong');
  await openBills(page);
  // The list has to be loaded while there is still a network, since the bill is opened from it
  // afterwards.
  await expect(card(page, bill.title).first()).toBeVisible();
  // The user does not switch to the offline mode here; the connection just fails. That is why the
  // submission below asks before it stores the form, and why the form is sent without a question
  // later.
  await loseNetwork(page);
  await openBill(page, bill.title);
  await button(page, '整改').click();
  await addPhoto(page, [60, 160, 90]);
  const words = page.getByLabel('现场情况描述');
  await words.fill('已修补，');
  await press(page, '提交');
  await confirm(page, '暂无网络，是否存入待同步单据？', '存入');
  await expect(notice(page, '已存入待同步单据，有网络后自动提交')).toBeVisible();
  // A waiting answer blocks a second one, as in the offline mode.
  await expect(button(page, '整改')).toBeHidden();
  await goBack(page);
  await goBack(page);

  await page.getByRole('button', { name: '待同步单据' }).click();
  await page.getByRole('button', { name: '现场内容：已修补，' }).click();
  await expect(page.getByRole('group', { name: '现场照片' }).getByRole('button', { name: '查看照片' })).toBeVisible();
  // The stored form opens again with its photo and text, and submitting it replaces the waiting
  // version instead of adding another.
  await expect(words).toHaveValue('已修补，');
  await words.fill('已修补，请复查');
  await press(page, '提交');
  await expect(page.getByRole('button', { name: '现场内容：已修补，请复查' })).toBeVisible();

  await findNetwork(page);
  // Nothing is pressed after the network returns: the client notices this and sends the form on
  // its own.
  await expect(tab(page, '已同步')).toContainText('1', longTimeout);
  const detail = await ask(`/quality/2001/qualityInventory/${bill.formId}/detail`);
  // One entry with the final text: the first wording, 已修补，, was never sent as an answer of its
  // own.
  expect(detail.json<{ progressInfos: object[] }>().progressInfos).toMatchObject([
    { description: '已修补，请复查', files: [{ name: '现场.png', objectId: expect.not.stringContaining('local') }] },
  ]);
});
