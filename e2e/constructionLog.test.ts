/*
 * Follows construction logs from creation to deletion or approval, as users see them in the
 * browser. The changes of a colleague come from a second page or directly from requests to the
 * server, timed while a form is open, to check how texts are merged, conflicts are asked about and
 * late entries are refused. The tests rely on the newest log being first, both in the list on the
 * page and in the server's reply.
 */
import type { Page } from '@playwright/test';
import { addPhoto, button, heading, press, refusal, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

const openLogs = async (page: Page) => {
  await button(page, '施工日志').click();
  await expect(heading(page, '施工日志')).toBeVisible();
  await checkAccess(page);
};

/**
 * The cards are recognised by the day at the start of their names, which keeps other buttons of
 * the page out of the counts.
 */
const logs = (page: Page) => page.getByRole('button', { name: /^\d{4}-\d\d-\d\d/ });
const summary = (page: Page, name: string) => page.getByRole('textbox', { name });

test('a log is created with an entry and a summary, and then deleted', async ({ as, server }) => {
  test.slow();
  const page = await as('zhanggong');
  await openLogs(page);
  await expect(logs(page).first()).toContainText('未审批');
  await button(page, '新建').click();
  await expect(heading(page, '施工日志录入')).toBeVisible();
  // The temperature is already filled in when the form opens. The details checked after saving
  // must show the same 26.
  await expect(page.getByRole('textbox', { name: '最高气温' })).toHaveValue('26');
  await page.getByRole('textbox', { name: '气候' }).fill('多云');
  await checkAccess(page);
  await press(page, '下一步');
  await expect(heading(page, '情况记录')).toBeVisible();

  // After going back, the user continues the same log.
  await button(page, '返回').click();
  await page.getByRole('textbox', { name: '气候' }).fill('大风');
  await press(page, '下一步');
  await expect(heading(page, '情况记录')).toBeVisible();
  // Submitting the empty entry must report both missing fields together, not one after the other.
  await press(page, '提交');
  await expect(refusal(page, '请选择专业')).toBeVisible();
  await expect(refusal(page, '请填写现场描述情况！')).toBeVisible();
  await row(page, '专业').click();
  await page.getByRole('radio', { name: '土建' }).click();
  await page.getByPlaceholder('现场情况描述(必填项)').fill('三层梁钢筋绑扎');
  await addPhoto(page, [120, 120, 90]);
  await press(page, '提交');
  await expect(page.getByRole('dialog', { name: '是否确认提交？' })).toContainText('情况一旦提交将无法修改！');
  await button(page, '确定').click();
  await expect(heading(page, '施工日志')).toBeVisible();
  await expect(logs(page).first()).toContainText('大风');
  // The first weather text must be gone. If going back had created a second log, its card would
  // still show that text.
  await expect(page.getByText('多云')).toBeHidden();

  await logs(page).first().click();
  await expect(page.getByText('26 摄氏度')).toBeVisible();
  await expect(page.getByText('土建专业')).toBeVisible();
  await expect(button(page, '查看照片')).toHaveCount(1);
  await checkAccess(page);

  // Two users summarise the same day, and both texts are kept.
  await button(page, '编辑日志总结').click();
  // This text is still unsaved when the colleague's request below changes the same field. Saving
  // it afterwards must keep both problems and also the description that this user did not touch.
  await summary(page, '存在问题').fill('钢筋间距偏大');
  const colleague = await server.as('ligong');
  const all = '/construction-log/2001/logs';
  const [newest] = (await colleague(all)).json<{ content: { id: number }[] }>().content;
  const path = `${all}/${newest?.id}`;
  const log = (await colleague(path)).json<object>();
  // The request sends the whole log as just read, with two fields replaced, so the other fields
  // keep their values.
  await colleague(path, { method: 'PUT', body: { ...log, exitProblem: '模板漏浆', otherDescription: '塔吊检修' } });
  await press(page, '完成');
  for (const text of ['钢筋间距偏大', '模板漏浆', '塔吊检修']) await expect(page.getByText(text)).toBeVisible();

  // Only one temperature can be right, so the user is asked.
  await button(page, '编辑基本信息').click();
  await page.getByRole('textbox', { name: '最高气温' }).fill('28');
  // The log is read again because the summary has been saved since. Sending the earlier copy would
  // put back the old texts.
  const changed = (await colleague(path)).json<object>();
  // The colleague changes two fields, but the user has edited just one of them. The temperature is
  // a conflict, 27 against 28, while the weather has to be taken over without a question.
  await colleague(path, { method: 'PUT', body: { ...changed, highestTemperature: '27', weather: '小雨' } });
  await press(page, '确定');
  const question = page.getByRole('dialog', { name: '该日志已被他人修改，是否覆盖？' });
  await expect(question).toContainText('27');
  // Overwriting applies to the temperature alone: the page then shows 28 and also the colleague's
  // weather.
  await question.getByRole('button', { name: '覆盖' }).click();
  await expect(page.getByText('28 摄氏度')).toBeVisible();
  await expect(page.getByText('小雨', { exact: true })).toBeVisible();

  await button(page, '删除').click();
  await expect(page.getByRole('dialog', { name: /^请确定是否删除"\d{4}-\d\d-\d\d施工日志"\?$/ })).toBeVisible();
  await button(page, '是').click();
  await expect(heading(page, '施工日志')).toBeVisible();
  await expect(page.getByText('大风')).toBeHidden();
});

test('logs are filtered by date and sent for approval, and other users can only read them', async ({ as, server }) => {
  test.slow();
  const page = await as('zhanggong');
  await openLogs(page);
  await button(page, '筛选').click();
  await expect(heading(page, '选择时间')).toBeVisible();
  await checkAccess(page);
  await page.getByRole('radio', { name: '按日筛选' }).click();
  await press(page, '完成');
  await expect(logs(page)).toHaveCount(1);
  await button(page, '筛选').click();
  // Opening the filter again must show the choice in force, so that the user can see why the list
  // is short.
  await expect(page.getByRole('radio', { name: '按日筛选' })).toBeChecked();
  await button(page, '清空').click();
  await press(page, '完成');
  // A fourth card proves that clearing the filter has brought back more than the single log of one
  // day.
  await expect(logs(page).nth(3)).toBeVisible();

  const colleague = await as('ligong');
  await openLogs(colleague);
  await logs(colleague).first().click();
  await button(colleague, '编辑日志总结').click();
  // The colleague's text is typed before the log goes into approval and saved afterwards, so that
  // page still believes that the log can be edited.
  await summary(colleague, '存在问题').fill('模板漏浆');

  await logs(page).first().click();
  await press(page, '发起审批');
  await page.getByRole('radio').first().click();
  await expect(heading(page, '发起任务')).toBeVisible();
  await page.getByRole('link', { name: /施工日志$/ }).click();
  await expect(page.getByText('存在问题 :').nth(1)).toBeVisible();
  await button(page, '返回').click();
  await press(page, '发送');
  await expect(page.getByText('审批中').last()).toBeVisible();
  await expect(button(page, '+ 情况记录')).toBeHidden();
  for (const part of ['日志总结', '基本信息']) await expect(button(page, `编辑${part}`)).toBeHidden();
  // A log in approval accepts no new entries, even from a page that was opened before.
  await press(colleague, '完成');
  await expect(colleague.getByText('日志已提交审批，无法修改')).toBeVisible();
  await press(colleague, '知道了');
  await press(colleague, '返回');
  // After the refusal, the form still holds unsaved text, so leaving it needs a confirmation. The
  // page behind it must then show the new state and no longer offer editing.
  await press(colleague, '放弃编辑');
  await expect(colleague.getByText('审批中').last()).toBeVisible();
  await expect(button(colleague, '编辑日志总结')).toBeHidden();

  const reader = await as('wangjian');
  await openLogs(reader);
  await expect(button(reader, '新建')).toBeHidden();
  await logs(reader).nth(3).click();
  await expect(reader.getByText('存在问题 :')).toBeVisible();
  await expect(button(reader, '+ 情况记录')).toBeHidden();
  // A hidden button proves nothing about the server, so the deletion is also requested directly
  // and must be refused with 403.
  const refused = await (await server.as('wangjian'))('/construction-log/2001/logs/103', { method: 'DELETE' });
  expect(refused.status).toBe(403);
});

test('an entry for a log that a colleague has deleted meanwhile stays visible', async ({ as, server }) => {
  const page = await as('ligong');
  await openLogs(page);
  // The card's text is kept to recognise the log later, when it should have left the top of the
  // list.
  const deleted = (await logs(page).first().textContent()) ?? '';
  await logs(page).first().click();
  await button(page, '+ 情况记录').click();
  await row(page, '专业').click();
  await page.getByRole('radio', { name: '土建' }).click();
  await page.getByPlaceholder('现场情况描述(必填项)').fill('三层梁钢筋绑扎');
  const manager = await server.as('zhanggong');
  const all = '/construction-log/2001/logs';
  const [newest] = (await manager(all)).json<{ content: { id: number }[] }>().content;
  // The log disappears after the entry has been filled in but before it is submitted, so the
  // refusal comes from the submission.
  await manager(`${all}/${newest?.id}`, { method: 'DELETE' });
  await press(page, '提交');
  await button(page, '确定').click();
  await expect(page.getByText('该单据已更新为“已删除”，无需再提交')).toBeVisible();
  await expect(page.getByText('三层梁钢筋绑扎')).toBeVisible();
  await expect(button(page, '提交')).toBeHidden();
  await button(page, '返回').click();
  // The way back leads through the page of the deleted log, which must no longer accept entries,
  // to a list whose first card is a different one.
  await expect(button(page, '+ 情况记录')).toBeHidden();
  await button(page, '返回').click();
  await expect(logs(page).first()).not.toHaveText(deleted);
});
