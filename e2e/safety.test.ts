import type { Page } from '@playwright/test';
import { addPhoto, button, heading, notice, openBill, openBills, press, rectify, row } from './billSteps';
import { expect, test } from './fixtures';

const openHazards = (page: Page) => openBills(page, '安全检查', '安全隐患');

const createBill = async (page: Page) => {
  await button(page, '新建').click();
  await expect(heading(page, '新建安全检查单')).toBeVisible();
};

const choose = async (page: Page, field: string, option: string) => {
  await row(page, field).click();
  await page.getByRole('radio', { name: option }).click();
};

/** Selects items in the catalogue, which opens after the place. */
const chooseItems = async (page: Page, ...items: string[]) => {
  for (const item of items) await page.getByRole('checkbox', { name: item }).click();
  await button(page, '确定').click();
  await expect(heading(page, '新建安全检查单')).toBeVisible();
};

test('a hazard is recorded, sent back by a review, and finally closed', async ({ as, server }) => {
  // Three people work one after the other.
  test.slow();
  const inspector = await as('zhangjian');
  await openHazards(inspector);
  await createBill(inspector);
  await press(inspector, '提交');
  for (const text of ['您还未选择地点！', '您还未选择检查项！']) {
    await expect(inspector.getByText(text).first()).toBeVisible();
  }
  await addPhoto(inspector, [160, 90, 60]);
  // The photo opens the choice for the next missing field, and so does each choice.
  for (const name of ['一标段', '施工现场', '1号楼']) await inspector.getByRole('radio', { name }).click();
  await button(inspector, '确定').click();
  await chooseItems(inspector, '临边防护');
  // The item fills in its type and its standard, the building its people.
  await expect(row(inspector, '隐患类型')).toContainText('现场防护');
  await expect(inspector.getByLabel('现场情况描述')).toHaveValue('临边无防护栏杆');
  await expect(inspector.getByLabel('整改要求')).toHaveValue('补齐防护栏杆');
  await expect(row(inspector, '隐患程度')).toContainText('重大');
  await expect(row(inspector, '责任人')).toContainText('李工');
  await inspector.getByLabel('现场情况描述').fill('三层临边缺栏杆');
  await press(inspector, '提交');
  await expect(heading(inspector, '安全隐患')).toBeVisible();
  const sent = (await server.requests()).find(({ path }) => path === '/safety/2001/safetyInspection/commit');
  expect(JSON.parse(sent?.body ?? '')).toMatchObject({
    addressCode: 'Tellan_Safety_Address_Job',
    buildingId: 11,
    lurkingPerilTypeCode: 'Tellan_Safety_Type_Site_Protection',
    lurkingPerilItems: [{ id: 301, name: '临边防护' }],
    responsibleUserId: 41,
    reviewers: [{ userId: 51, userName: '王监' }],
    flawLevel: 'MAJOR',
    files: [{ objectId: expect.any(String) }],
  });

  const responsible = await as('ligong');
  await openHazards(responsible);
  await openBill(responsible, '三层临边缺栏杆', '安全整改');
  for (const text of ['施工现场', '1号楼', '现场防护', '巡检单位：', '补齐防护栏杆', '重大']) {
    await expect(responsible.getByText(text, { exact: true }).first()).toBeVisible();
  }
  await rectify(responsible, '已装栏杆');
  await expect(notice(responsible, '提交成功')).toBeVisible();

  const reviewer = await as('wangjian');
  await openHazards(reviewer);
  await openBill(reviewer, '三层临边缺栏杆', '安全整改');
  await button(reviewer, '复查').click();
  await reviewer.getByLabel('现场情况描述').fill('栏杆松动');
  await reviewer.getByRole('switch', { name: '需要整改' }).click();
  await button(reviewer, '整改期限 增加').click();
  await press(reviewer, '问题退回');
  await expect(notice(reviewer, '提交成功')).toBeVisible();

  await button(responsible, '返回').click();
  await openBill(responsible, '三层临边缺栏杆', '安全整改');
  await rectify(responsible, '已加固');
  await expect(notice(responsible, '提交成功')).toBeVisible();

  await button(reviewer, '返回').click();
  await openBill(reviewer, '三层临边缺栏杆', '安全整改');
  await button(reviewer, '复查').click();
  await reviewer.getByLabel('现场情况描述').fill('合格');
  await press(reviewer, '问题关闭');
  await expect(notice(reviewer, '提交成功')).toBeVisible();
  const steps = reviewer.getByRole('list', { name: '处理记录' }).getByText(/^(巡检|整改|复查)$/);
  await expect(steps).toHaveText(['复查', '整改', '复查', '整改', '巡检']);
  for (const name of ['复查', '整改']) await expect(button(reviewer, name)).toBeHidden();
});

test('several hazards in the workers’ quarters form one bill, and the next one starts in the same place', async ({
  as,
  server,
}) => {
  const page = await as('zhangjian');
  await openHazards(page);
  await createBill(page);
  await choose(page, '标段', '一标段');
  await page.getByRole('radio', { name: '工人生活区' }).click();
  // A bill can only contain one type of hazard.
  const extinguisher = page.getByRole('checkbox', { name: '灭火器' });
  await extinguisher.click();
  await expect(page.getByRole('checkbox', { name: '配电箱' })).toBeDisabled();
  await extinguisher.click();
  await chooseItems(page, '配电箱');
  await expect(row(page, '部位')).toBeHidden();
  await expect(row(page, '隐患类型')).toContainText('临时用电');
  await row(page, '检查项').click();
  await chooseItems(page, '电缆敷设');
  // The more serious item determines the severity, whichever was selected first.
  await expect(row(page, '隐患程度')).toContainText('较大');
  await page.getByLabel('现场情况描述').fill('宿舍私拉电线');
  await press(page, '提交并创建下一个');
  await expect(notice(page, '提交成功')).toBeVisible();
  const sent = (await server.requests()).find(({ path }) => path === '/safety/2001/safetyInspection/commit');
  const bill = JSON.parse(sent?.body ?? '');
  expect(bill.lurkingPerilItems.map(({ name }: { name: string }) => name)).toEqual(['配电箱', '电缆敷设']);
  expect(bill.buildingId).toBeUndefined();

  await expect(row(page, '地点')).toContainText('工人生活区');
  await expect(row(page, '责任人')).toContainText('李工');
  await expect(row(page, '检查项')).toContainText('请选择');
  await expect(page.getByLabel('现场情况描述')).toHaveValue('');
  await choose(page, '地点', '办公区');
  // If the user leaves a page that has opened by itself, it does not open again.
  await expect(heading(page, '检查项')).toBeVisible();
  await button(page, '返回').click();
  await expect(row(page, '检查项')).toContainText('请选择');
  await press(page, '返回');
  await expect(page.getByRole('dialog', { name: '是否放弃新建单据？' })).toBeVisible();
  await button(page, '放弃新建').click();

  await button(page, '搜索').click();
  await page.getByRole('searchbox').fill('电缆敷设');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: /宿舍私拉电线/ })).toBeVisible();
});

test('hazard items are found by their type, and lead to their standard, their bills and a new bill', async ({ as }) => {
  const page = await as('zhangjian');
  await openHazards(page);
  await page.getByRole('tab', { name: '检查项' }).click();
  await page.getByRole('searchbox').fill('特种作业');
  await button(page, '查看规范').first().click();
  await expect(page.getByText('动火须持证，配看火人和灭火器')).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: /^动火作业/ }).click();
  await expect(heading(page, '检查项 动火作业')).toBeVisible();
  await expect(page.getByRole('button', { name: /动火作业无看火人/ }).first()).toBeVisible();
  await press(page, '新建');
  await expect(row(page, '隐患类型')).toContainText('特种作业');
  await expect(page.getByLabel('现场情况描述')).toHaveValue('动火作业无看火人');
});

test('good practice is commended, and the register of dangers can be read', async ({ as }) => {
  const page = await as('zhangjian');
  await openBills(page, '安全优秀做法', '优秀做法清单');
  await button(page, '新建').click();
  await expect(heading(page, '新建优秀做法')).toBeVisible();
  await choose(page, '标段', '一标段');
  await page.getByRole('radio', { name: '办公区' }).click();
  await page.getByRole('checkbox', { name: '灭火器' }).click();
  await button(page, '确定').click();
  // The standard describes defects, so it is not filled in.
  await expect(page.getByLabel('现场情况描述')).toHaveValue('');
  await page.getByLabel('现场情况描述').fill('灭火器定位摆放');
  await expect(page.getByText('上传附件')).toBeVisible();
  await press(page, '提交');
  await openBill(page, '灭火器定位摆放', '优秀做法');
  await expect(page.getByText('安检类型：')).toBeVisible();
  await expect(button(page, '整改')).toBeHidden();

  await page.goto('/');
  await openBills(page, '危险源清单', '危险源清单');
  await page.getByRole('button', { name: /一季度危险源辨识/ }).click();
  await expect(page.getByText('临边作业')).toBeVisible();
  await expect(page.getByText('攀登作业')).toBeHidden();
  await button(page, '已选项').click();
  await page.getByRole('menuitem', { name: '未选项' }).click();
  await page.getByRole('button', { name: '攀登作业' }).click();
  await expect(page.getByText('使用合格梯具，专人扶梯')).toBeVisible();
});
