/*
 * Drives the client through work without a network and checks what reaches the server afterwards.
 * The first two tests download data in the hub, switch to offline mode, fill in forms while
 * requests are blocked, then reconnect and read the result through another user's requests, so the
 * server's state counts and not the client's. The last test only pauses and resumes a download.
 * The helpers depend on their order: basic data first, since the hub refuses its other entries
 * without them, then records, then offline mode. Each leaves the client on the page where the next
 * one starts.
 */
import type { Page } from '@playwright/test';
import { button, card, heading, notice, press, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';
import { findNetwork, goBack, longTimeout, loseNetwork, tab } from './offlineSteps';

// All data of the project are downloaded first, one reply after the other.
test.describe.configure({ timeout: 300_000 });

const openHub = async (page: Page) => {
  await tab(page, '我的').click();
  await button(page, '离线管理').click();
  await expect(heading(page, '离线管理')).toBeVisible();
};

/**
 * Must run before anything else in the hub. The notice gets the long timeout because it appears
 * only after the whole series of replies has arrived.
 */
const cacheBasics = async (page: Page) => {
  await button(page, '基础数据缓存').click();
  await page.getByRole('dialog', { name: '是否开始缓存？' }).getByRole('button', { name: '开始' }).click();
  await expect(notice(page, '缓存完成')).toBeVisible(longTimeout);
};

const goHome = async (page: Page) => {
  await goBack(page);
  await tab(page, '首页').click();
};

/** Downloads the records of one kind and waits until they are stored. */
const cacheRecords = async (page: Page, name: string, range?: string) => {
  await button(page, '离线设置').click();
  await button(page, `缓存${name}`).click();
  // Not every kind of record asks for a range: 质检问题 is cached with 近3天, 停止点见证点 without one.
  if (range) await page.getByRole('radio', { name: range }).click();
  await checkAccess(page);
  await press(page, '缓存');
  await expect(button(page, `已缓存${name}`)).toBeVisible();
  await button(page, `已缓存${name}`).click();
  // Matches a whole text such as 12条, so the test does not depend on how many records the server
  // holds.
  await expect(page.getByText(/^\d+条$/)).toBeVisible(longTimeout);
  await checkAccess(page);
  // Two pages were opened, the settings and the list of this kind. Both must be left again,
  // because openHub needs the tabs.
  await goBack(page);
  await goBack(page);
};

/**
 * The mode is switched while the network still works, as the expected text itself says that it is
 * available. Requests are blocked only after that.
 */
const leaveNetwork = async (page: Page) => {
  await openHub(page);
  await press(page, '进入离线模式');
  await expect(page.getByText('离线模式，网络可用')).toBeVisible(longTimeout);
  await loseNetwork(page);
};

/**
 * Reverses leaveNetwork: requests are let through before the mode is switched back. The text ends
 * at its comma, so it matches whatever the client reports about the network after it.
 */
const returnToNetwork = async (page: Page) => {
  await findNetwork(page);
  await button(page, '恢复网络模式').click();
  await expect(page.getByText('离线模式，')).toBeHidden(longTimeout);
};

test('bills are downloaded for a day offline, answered once, and sent automatically', async ({ as, server }) => {
  const page = await as('ligong');
  await openHub(page);
  await checkAccess(page);
  for (const name of ['离线数据缓存', '进入离线模式']) {
    await press(page, name);
    await expect(notice(page, '您需要先缓存基础数据')).toBeVisible();
    // Both entries give the same notice. Without waiting for it to go, the second round could pass
    // on the notice of the first.
    await expect(notice(page, '您需要先缓存基础数据')).toBeHidden();
  }
  await cacheBasics(page);
  await goHome(page);
  await cacheRecords(page, '质检问题', '近3天');
  await leaveNetwork(page);

  // The client restarts without a network.
  await page.reload();
  // loseNetwork still lets page loads and client files through, so the reload works, but the
  // records shown from here on must come from the device.
  await button(page, '质量检查').click();
  await tab(page, '全部').click();
  await card(page, '1层梁底露筋').first().click();
  await button(page, '整改').click();
  await page.getByLabel('现场情况描述').fill('已修补露筋');
  await press(page, '提交');
  await expect(notice(page, '已存入待同步单据')).toBeVisible();
  await expect(page.getByRole('alert').getByText('已存入待同步单据')).toBeVisible();
  // The record can be answered only once: its button goes as soon as the form is waiting, not when
  // the server has accepted it.
  await expect(button(page, '整改')).toBeHidden();
  await goBack(page);
  await expect(card(page, '1层梁底露筋').first()).toContainText('待同步');
  await goBack(page);
  await openHub(page);
  await row(page, '离线进程跟踪').click();
  await expect(notice(page, '请在网络模式下查看离线跟踪进程')).toBeVisible();
  await goHome(page);

  const commit = '/quality/:projectId/qualityRectification/commit';
  // Has to be set before the network returns, because the waiting form is then sent without any
  // action of the user. The retry below is expected to succeed although the fault is not cleared.
  await server.fail(commit, { status: 400, body: { message: '标段已停用' } });
  // If the server refuses a form before the home page opens, a reminder appears there. It is closed here.
  const reminder = page.getByRole('dialog', { name: '离线数据同步提示' });
  // Playwright runs the handler whenever the dialog is in the way, so the test passes whether or
  // not the reminder appears.
  await page.addLocatorHandler(reminder, () => reminder.getByRole('button', { name: '确定' }).click());
  await returnToNetwork(page);
  await openHub(page);
  await row(page, '离线进程跟踪').click();
  await tab(page, '已失败').click();
  await expect(page.getByText('标段已停用').last()).toBeVisible(longTimeout);
  await press(page, '全部重试');
  await tab(page, '已成功').click();
  // The page below also shows this text, in the list of waiting forms.
  await expect(page.getByText('已修补露筋').last()).toBeVisible(longTimeout);
  await checkAccess(page);
  const ask = await server.as('zhanggong');
  const detail = await ask('/quality/2001/qualityInventory/20001/detail');
  // toMatchObject also compares the length of arrays, so exactly one entry may exist after the
  // refusal and the retry.
  expect(detail.json()).toMatchObject({ progressInfos: [{ description: '已修补露筋' }] });
  await button(page, '清除日志').click();
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click();
  await expect(page.getByText('暂无已成功任务')).toBeVisible();
});

test('places are added and checked for a day offline, and sent once as a whole', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openHub(page);
  await cacheBasics(page);
  await goHome(page);
  await cacheRecords(page, '停止点见证点');
  await leaveNetwork(page);

  // Every module stays in the menu, with the functions that work offline.
  await expect(button(page, '定点巡视')).toBeVisible();
  await button(page, '公司巡检').click();
  await expect(page.getByRole('button', { name: /^安全巡检 待复查/ }).first()).toBeVisible();
  await goBack(page);
  await button(page, '实测实量').click();
  await expect(button(page, '模型')).toBeVisible();
  // Offline, the module keeps its model but loses its search.
  await expect(button(page, '搜索')).toBeHidden();
  await goBack(page);

  const openForms = async () => {
    await button(page, '停止点见证点').click();
    await page.getByRole('button', { name: '地下室防水层（涂料）见证点检查表' }).click();
  };
  const kept = '已存入待同步单据，恢复在线模式后同步';
  // Records one check of a place and closes the confirmation, which leads back to the list of
  // places for the next call.
  const check = async (place: string, items: string[]) => {
    await button(page, `检查 ${place}`).click();
    for (const name of items) await page.getByRole('checkbox', { name }).click();
    await page.getByLabel('检查记录').fill('符合要求');
    await press(page, '提交');
    await expect(page.getByText(kept)).toBeVisible();
    await press(page, '完成');
  };
  await openForms();
  await button(page, '+添加检查部位').click();
  await page.getByLabel('单体').fill('1号楼');
  await page.getByLabel('部位').fill('地下一层');
  await press(page, '保存');
  // This place already exists in the section. The duplicate is noticed offline, from the
  // downloaded data, and changing 部位 to 夹层 is enough to save.
  await expect(page.getByText('同一标段的同一单体和部位的表单已存在！')).toBeVisible();
  await page.getByLabel('部位').fill('夹层');
  await press(page, '保存');
  await check('1号楼_夹层', ['基层平整', '基层干燥', '阴阳角抹圆', '杂物清理']);
  // The new place and its first check exist only on the device at this point, and both must
  // survive the restart. The next check continues with the second procedure.
  await page.reload();
  await openForms();
  await check('1号楼_夹层', ['涂刷均匀']);
  await check('1号楼_地下一层', ['基层干燥']);
  // A mistake can be corrected where it is shown.
  await page.getByRole('button', { name: /^1号楼_地下一层.*待同步/ }).click();
  await page.getByRole('button', { name: /^工序1/ }).click();
  await press(page, '修改');
  await expect(page.getByLabel('检查记录')).toHaveValue('符合要求');
  await page.getByLabel('检查记录').fill('复核后符合');
  await press(page, '提交');
  await expect(page.getByText('复核后符合')).toBeVisible();
  await goBack(page);
  await goBack(page);
  await goBack(page);

  // The client does not learn the outcome of its batch and has to send it again. The exact list of
  // places below shows that this adds no second 夹层.
  await server.loseReply('/statistic/:projectId/inspectionForms/inBatch');
  await returnToNetwork(page);
  const ask = await server.as('zhanggong');
  const forms = async () =>
    (await ask('/statistic/2001/inspectionForms?segmentId=1&typeId=71')).json<
      { id: number; building: string; position: string }[]
    >();
  await expect
    .poll(async () => (await forms()).map(({ position }) => position), longTimeout)
    .toEqual(['地下一层', '夹层']);
  // The index follows the order checked just above: 0 is 地下一层, 1 is 夹层. The list has to be
  // complete before this is called.
  const checks = async (index: number) => {
    const { procedures } = (await ask(`/statistic/2001/inspectionForms/${(await forms())[index]?.id}`)).json<{
      procedures: { state: string; records: object[] }[];
    }>();
    return procedures.map(({ state, records }) => `${state} ${records.length}`);
  };
  // The first procedure holds the record it had before and the one sent now. The correction
  // replaced the waiting record, otherwise there would be three.
  await expect.poll(() => checks(0), longTimeout).toEqual(['doing 2', 'todo 0', 'todo 0']);
  // The four items ticked first finished procedure one, and the single item after the restart
  // began procedure two.
  await expect.poll(() => checks(1), longTimeout).toEqual(['done 1', 'doing 1', 'todo 0']);
  const { procedures } = (await ask(`/statistic/2001/inspectionForms/${(await forms())[0]?.id}`)).json<{
    procedures: { records: { description: string }[] }[];
  }>();
  expect(procedures[0]?.records.at(-1)).toMatchObject({ description: '复核后符合' });
});

test('the download of measurements can be paused and continued', async ({ as, server }) => {
  const page = await as('zhangjian');
  await openHub(page);
  await cacheBasics(page);
  await button(page, '离线数据缓存').click();
  await checkAccess(page);
  await button(page, '实测实量').click();
  await press(page, '缓存');
  await expect(notice(page, '您选择的条件范围内无数据').or(heading(page, '离线数据缓存'))).toBeVisible();
  // Slows down every detail request, so that the download is still running when it is paused.
  await server.delay('/measurement/:projectId/measurementInventory/:id/detail', 1500, { always: true });
  await tab(page, '缓存中').click();
  await button(page, '暂停 实测实量单').click();
  await expect(button(page, '下载 实测实量单')).toBeVisible(longTimeout);
  // The pause must outlast a restart: the button to continue is expected again afterwards.
  await page.reload();
  await openHub(page);
  await button(page, '离线数据缓存').click();
  await tab(page, '缓存中').click();
  // The delay was set to apply always, so it has to be removed before the rest is downloaded.
  await server.clearFaults();
  await button(page, '下载 实测实量单').click();
  await expect(page.getByText('暂无缓存').last()).toBeVisible(longTimeout);
  await tab(page, '已缓存').click();
  await button(page, '实测实量').click();
  // No range was chosen above, so this is the one the client uses by default.
  await expect(page.getByText('近3天')).toBeVisible();
  await press(page, '删除');
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click();
  await expect(page.getByRole('main').getByText('暂无缓存')).toBeVisible();
});
