import type { Page } from '@playwright/test';
import { addPhoto, button, heading, notice, press, refusal, row } from './billSteps';
import { codeCamera, holdUp } from './codes';
import { checkAccess, expect, test } from './fixtures';
import config from './playwright.config';

const { launchOptions } = config.use ?? {};
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions?.args ?? []), ...codeCamera] } });

const open = async (page: Page, tile: string, title = tile) => {
  await button(page, tile).click();
  await expect(heading(page, title)).toBeVisible();
  await checkAccess(page);
};

const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const filter = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

test('users clock in at their position, and see their records', async ({ as }) => {
  const page = await as('zhanggong');
  await open(page, '项目打卡');
  await press(page, '打卡');
  await expect(notice(page, '打卡失败，未能获取到GPS信息')).toBeVisible();
  await page.context().setGeolocation({ latitude: 31.2304, longitude: 121.4737 });
  await page.context().grantPermissions(['geolocation']);
  await press(page, '打卡');
  await expect(notice(page, '打卡成功')).toBeVisible();
  // The records open by themselves after a second, but only once if the user opens them sooner.
  await press(page, '打卡记录');
  await expect(heading(page, '打卡记录')).toBeVisible();
  await page.waitForTimeout(1500);
  await button(page, '返回').click();
  await expect(heading(page, '项目打卡')).toBeVisible();
  await press(page, '打卡');
  await expect(heading(page, '打卡记录')).toBeVisible();
  await expect(page.getByText('首次')).toBeVisible();
  await checkAccess(page);
  await press(page, '下一周');
  await expect(page.getByText('暂无数据')).toBeVisible();
  await press(page, '上一周');
  await press(page, '上一周');
  await expect(page.getByText(/^08:/).first()).toBeVisible();
  await expect(page.getByText('无', { exact: true }).first()).toBeVisible();
  await button(page, '月度').click();
  await expect(page.getByText(/^\d{4}年度\d+月$/)).toBeVisible();
  await button(page, '上个月').click();
  await expect(page.getByText(/^\d+月1日$/)).toBeVisible();
});

test('if the tenant requires a photo, users must agree to it before they clock in', async ({ as, server }) => {
  holdUp('nobody');
  const page = await as('chenxi', '云杉里');
  await page.context().setGeolocation({ latitude: 31.2304, longitude: 121.4737 });
  await page.context().grantPermissions(['geolocation', 'camera']);
  await open(page, '项目打卡');
  await press(page, '打卡');
  const question = page.getByRole('dialog', { name: '提示' });
  await expect(question).toContainText('您即将进行自拍打卡，APP将获取您的人脸信息，同意继续');
  await question.getByRole('button', { name: '否' }).click();
  await press(page, '打卡');
  await question.getByRole('button', { name: '是' }).click();
  await button(page, '拍照').click();
  await button(page, '完成').click();
  await expect(heading(page, '打卡记录')).toBeVisible();
  const sent = (await server.requests()).filter(({ path }) => path.endsWith('/signIn/records'));
  expect(sent.map(({ body }) => typeof JSON.parse(body).picture.objectId)).toEqual(['string']);
});

test('a worker is found in the register, and the certificates are judged', async ({ as }) => {
  test.slow();
  const page = await as('zhangjian');
  await open(page, '人证合一');
  await press(page, '确定');
  await expect(notice(page, '请输入姓名或身份证号！')).toBeVisible();
  await field(page, '姓名').fill('周强');
  await press(page, '确定');
  await page.getByRole('radio', { name: '000000198505050033' }).click();
  await expect(page.getByText('未查到此人证书情况')).toBeVisible();
  await press(page, '人证不合');
  await expect(heading(page, '认证问题填报')).toBeVisible();
  await press(page, '提交');
  await expect(refusal(page, '认证问题描述不能为空')).toBeVisible();
  await page.getByPlaceholder('认证问题描述（必填项)').fill('无证上岗');
  await addPhoto(page, [80, 80, 120]);
  await press(page, '提交');
  await page
    .getByRole('dialog', { name: '一但提交将无法修改，是否确认提交？' })
    .getByRole('button', { name: '确认' })
    .click();
  await expect(page.getByText('未查到此人证书情况')).toBeVisible();
  await expect(button(page, '人证不合')).toBeHidden();
  await button(page, '返回').click();

  await expect(field(page, '姓名')).toHaveValue('');
  await field(page, '身份证').fill('000000199001010011');
  await press(page, '确定');
  await expect(page.getByText('证书名称: 特种作业操作证')).toBeVisible();
  await checkAccess(page);
  await press(page, '人证合一');
  await button(page, '确认').click();
  await expect(notice(page, '提交成功')).toBeVisible();
  await field(page, '姓名').fill('无此人');
  await press(page, '确定');
  await expect(notice(page, '身份证号不匹配')).toBeVisible();

  await button(page, '检查记录').click();
  await expect(heading(page, '检查记录')).toBeVisible();
  await expect(page.getByRole('button', { name: /^周强.*人证合一/ }).first()).toBeVisible();
  await checkAccess(page);
  await page.getByRole('tab', { name: '人证不合' }).click();
  await page
    .getByRole('button', { name: /^周强.*人证不合/ })
    .last()
    .click();
  await expect(page.getByText('无证上岗').or(page.getByText('证书过期'))).toBeVisible();
});

test('emergency contacts are found by the type of emergency', async ({ as }) => {
  const page = await as('wangjian');
  await open(page, '应急通讯');
  await expect(page.getByRole('link', { name: '010-12345678' })).toBeVisible();
  // A contact without a number has no link.
  await expect(page.getByText('何平')).toBeVisible();
  await expect(page.getByRole('link')).toHaveCount(2);
  await page.getByRole('tab', { name: '防汛' }).click();
  await expect(page.getByText('暂无数据')).toBeVisible();
  await button(page, '返回').click();

  // The enterprise has its own contacts.
  await button(page, '组织').click();
  await page.getByRole('dialog').getByText('示例建设集团').click();
  await expect(heading(page, '进入项目')).toBeVisible();
  await button(page, '应急通讯').last().click();
  await expect(page.getByRole('link', { name: '010-11112222' })).toBeVisible();
});

test('temperatures are taken of workers in the register, and visitors are registered at the gate', async ({
  as,
  server,
}) => {
  test.slow();
  const page = await as('zhanggong');
  await open(page, '体温检测', '人员体温检测列表');
  await expect(filter(page, '日期')).toContainText('近7天');
  // The filters need one line of the page. The rest is for the list.
  expect((await filter(page, '日期').boundingBox())?.y).toBeLessThan(100);
  await filter(page, '体温').click();
  await page.getByRole('radio', { name: '体温异常' }).click();
  await expect(page.getByText('38.2 ℃')).toBeVisible();
  await expect(page.getByText(/^36/)).toHaveCount(0);
  await button(page, '添加').click();
  await expect(heading(page, '人员登记信息')).toBeVisible();
  await checkAccess(page);
  await field(page, '姓名').fill('郑刚');
  // Moving to the next field starts one search in the register.
  await field(page, '身份证号').click();
  await page.getByRole('radio', { name: /^郑刚/ }).click();
  await expect(page.getByRole('radio', { name: /^郑刚/ })).toHaveCount(0);
  // Another number belongs to another worker.
  await field(page, '身份证号').fill('000000198808080000');
  await press(page, '确定');
  await expect(refusal(page, '不存在此人')).toBeVisible();
  await page.getByRole('radio', { name: /^郑刚/ }).click();
  await expect(field(page, '身份证号')).toHaveValue('00000019880808004X');
  await row(page, '地点').click();
  await page.getByRole('radio', { name: '东门' }).click();
  await field(page, '体温').fill('37.9');
  await page.getByRole('radio', { name: '是' }).click();
  await field(page, '症状描述：').fill('咳嗽');
  await page.getByRole('radio', { name: '否' }).click();
  await press(page, '确定');
  await expect(notice(page, '保存成功')).toBeVisible();
  await expect(page.getByText('37.9 ℃')).toBeVisible();
  // A record without symptoms has no description.
  await expect(page.getByText('症状：咳嗽')).toHaveCount(1);
  await button(page, '查看台账').click();
  await expect(heading(page, '人员体温检测台账')).toBeVisible();
  await expect(page.getByText('发热').first()).toBeVisible();
  await checkAccess(page);
  await button(page, '返回').click();

  // If the user has left the form, a late result from the register is not shown.
  const register = '/health/:projectId/antiepidemic/laborSystem/staff';
  await server.delay(register, 2000);
  await button(page, '添加').click();
  await field(page, '姓名').fill('郑刚');
  const found = page.waitForResponse(/laborSystem\/staff/);
  await button(page, '返回').click();
  await button(page, '放弃新建').click();
  await found;
  await page.waitForTimeout(500);
  await expect(page.getByRole('radio', { name: /^郑刚/ })).toHaveCount(0);
  await button(page, '返回').click();

  await open(page, '外来登记');
  await button(page, '添加').click();
  await press(page, '确定');
  await expect(refusal(page, '请填写出发地点')).toBeVisible();
  await field(page, '身份证号').fill('12345678901234567');
  await press(page, '确定');
  await expect(refusal(page, '身份证号为18位')).toBeVisible();
  await button(page, '返回').click();
  await button(page, '放弃新建').click();
  await page.getByRole('tab', { name: '车辆' }).click();
  await button(page, '添加').click();
  await expect(heading(page, '外来车辆登记')).toBeVisible();
  for (const [name, text] of Object.entries({ 车牌号: '沪B88888', 司机姓名: '秦师傅', 联系方式: '13800007777' })) {
    await field(page, name).fill(text);
  }
  await press(page, '确定');
  await expect(page.getByText('沪B88888')).toBeVisible();
});

test('areas are disinfected, and protective goods are taken in, handed out and counted', async ({ as }) => {
  test.slow();
  const page = await as('zhanggong');
  await open(page, '防疫消杀', '公共区域消杀');
  await button(page, '添加').click();
  await press(page, '保存');
  await expect(notice(page, '请先填写必填字段，再提交！')).toBeVisible();
  await row(page, '消杀区域').click();
  await page.getByRole('radio', { name: '食堂' }).click();
  await field(page, '具体位置').fill('后厨通道');
  await field(page, '消杀方式').fill('喷洒');
  await press(page, '保存');
  await expect(page.getByRole('dialog', { name: '是否确定保存？' })).toContainText('保存后将无法删除');
  await button(page, '确定').click();
  await page.getByRole('button', { name: /^食堂.*后厨通道/ }).click();
  await expect(heading(page, '消杀记录详情')).toBeVisible();
  await button(page, '返回').click();
  await button(page, '返回').click();

  await open(page, '防疫物资');
  await expect(page.getByText('+100')).toBeVisible();
  await page.getByRole('tab', { name: '领用' }).click();
  await expect(page.getByText('-5')).toBeVisible();
  await button(page, '添加').click();
  await expect(heading(page, '领用记录')).toBeVisible();
  await checkAccess(page);
  await press(page, '保存');
  await expect(refusal(page, '请先将每一条数据填写完整，或者删除后不填写数据！')).toBeVisible();
  await page.getByRole('button', { name: /物品名称1$/ }).click();
  await page.getByRole('radio', { name: '口罩' }).click();
  await field(page, '数量1').fill('500');
  await button(page, '增加一行').click();
  await field(page, '数量2').fill('3');
  await press(page, '保存');
  await expect(refusal(page, '请先将每一条数据填写完整')).toBeVisible();
  await button(page, '删除一行').last().click();
  await page.getByRole('dialog', { name: '是否确定删除本条记录？' }).getByRole('button', { name: '确定' }).click();
  await row(page, '领用单位').click();
  await page.getByRole('radio', { name: '建工一公司' }).click();
  await press(page, '保存');
  await button(page, '确定').click();
  // This is more than the stock.
  await expect(notice(page, '库存不足')).toBeVisible();
  await field(page, '数量1').fill('1.06');
  await press(page, '保存');
  await button(page, '确定').click();
  await expect(page.getByText('-1.06')).toBeVisible();
  await page.getByRole('tab', { name: '盘点' }).click();
  await expect(page.getByText('已领用 (个)')).toBeVisible();
  await expect(page.getByText('93.94', { exact: true })).toBeVisible();
  await button(page, '返回').click();
  await open(page, '全部防护用品');
  await expect(page.getByText('-6.06', { exact: true })).toBeVisible();
});
