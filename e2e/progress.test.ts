/*
 * Drives the progress screens in a browser as one account that reports floors by type of work. One
 * test takes a single record from an empty form to its deletion and then filters the records. The
 * other reports the next floor of a section, with server faults set just before the clicks that
 * meet them, and then looks for floor states in the other tabs. A later step relies on the records
 * and the screen that the earlier ones left.
 */
import { button, press, row } from './billSteps';
import { checkAccess, expect, test } from './fixtures';

test('a user reports the progress of a floor, and deletes the report again', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '形象进度').click();
  await page.getByRole('tab', { name: '填报记录' }).click();
  await button(page, '新建').click();
  await press(page, '提交');
  await expect(page.getByText('进度描述，进度状态，检查项，楼栋楼层。')).toBeVisible();
  await page.getByRole('dialog').getByRole('button').last().click();
  await page.getByRole('textbox', { name: '进度描述' }).fill('模板已拆除');
  await row(page, '进度状态').click();
  // The exact match keeps out longer texts that contain these words, and last() takes the match
  // that comes latest in the page.
  await page.getByText('进行中', { exact: true }).last().click();
  await row(page, '检查项').click();
  await button(page, '主体').click();
  await row(page, '楼栋楼层').click();
  await button(page, '22层').click();
  await expect(row(page, '楼栋楼层')).toContainText('1号楼_22层');
  // The state of that floor is unknown for the other type of work, so the floor is cleared.
  await row(page, '检查项').click();
  await button(page, '砌体').click();
  await expect(row(page, '楼栋楼层')).not.toContainText('22层');
  await row(page, '楼栋楼层').click();
  await button(page, '12层').click();
  await press(page, '提交');
  await page.getByRole('button', { name: '模板已拆除' }).click();
  await expect(page.getByText('1号楼_12层').last()).toBeVisible();
  await button(page, '删除').click();
  // The first click asks for confirmation, which brings a second button with the same name, later
  // in the page.
  await button(page, '删除').last().click();
  // Another record has to be visible first, because the check for the deleted text would also pass
  // on a list that is still empty.
  await expect(page.getByRole('button', { name: '混凝土已浇筑' }).first()).toBeVisible();
  await expect(page.getByText('模板已拆除')).toBeHidden();
  await checkAccess(page);

  // Matches the floor followed directly by the type of work, with or without a space, such as "12层
  // 砌体" or "12层砌体".
  const reports = (work: string) => page.getByRole('button', { name: new RegExp(`层 ?${work}`) });
  await expect(reports('砌体').first()).toBeVisible();
  await button(page, '检查阶段').click();
  await page.getByRole('checkbox', { name: '土方开挖' }).click();
  await press(page, '确定');
  await expect(reports('砌体')).toBeHidden();
  await expect(reports('土方开挖').first()).toBeVisible();
});

test('floors are reported as finished one after the other, and every overview shows them', async ({ as, server }) => {
  const page = await as('zhanggong');
  // Set before the tab opens, since opening it sends the request. The fault is used up by that one
  // request, so the reload succeeds.
  await server.fail('/statistic/graphicProgress/inspectionTypes');
  await button(page, '形象进度').click();
  await button(page, '重新加载').click();
  await expect(button(page, '主体结构-主体')).toBeVisible();
  await expect(page.getByText('31F', { exact: true })).toBeVisible();
  await checkAccess(page);
  await button(page, '进度填报 二标段').click();
  // Floor 31 is already finished, which makes 32 the next one to report.
  await expect(button(page, '31层')).toBeDisabled();
  await checkAccess(page);
  const path = '/statistic/2001/graphicProgress/summaryFilling';
  await server.fail(path, { status: 409, body: { message: '该楼层已锁定' } });
  await button(page, '32层').click();
  await press(page, '确定');
  await expect(page.getByText('该楼层已锁定').first()).toBeVisible();
  // The server stores the report, but the reply is lost.
  await server.loseReply(path);
  await button(page, '32层').click();
  await press(page, '确定');
  await expect(button(page, '32层')).toBeDisabled();
  await button(page, '返回').last().click();
  await expect(page.getByText('32F', { exact: true })).toBeVisible();

  await page.getByRole('tab', { name: '单体汇总' }).click();
  await row(page, '1号楼').click();
  await page.getByRole('checkbox', { name: '3号楼' }).click();
  // The summary is drawn inside an iframe, which locators of the page itself do not reach.
  await page.frameLocator('iframe').getByRole('button', { name: '32层 主体 已完成' }).click();
  await expect(page.getByText('3号楼32层主体完成')).toBeVisible();
  await button(page, '更多记录').click();
  await expect(page.getByRole('button', { name: '钢筋绑扎中' })).toBeVisible();
  await button(page, '返回').last().click();

  await page.getByRole('tab', { name: '楼层进度' }).click();
  await button(page, '进度填报 二标段').click();
  await page.getByRole('checkbox', { name: '砌体' }).click();
  // Floor 32 is finished for 主体 only. The state belongs to a floor and a type of work together, so
  // the same floor can still be reported for 砌体.
  await expect(button(page, '32层')).toBeEnabled();
  await button(page, '返回').last().click();
  await expect(button(page, '视频监控 1号楼')).toBeVisible();
  await checkAccess(page);
});
