import { expect, test } from './fixtures';
import { bluetoothFlag, placeMeter } from './measuringDevice';
import config from './playwright.config';

const { launchOptions } = config.use ?? {};
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions?.args ?? []), bluetoothFlag] } });

test('a Bluetooth meter fills in one reading after the other, even after the connection was lost', async ({ as }) => {
  const page = await as('zhangjian');
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const reading = (name: string) => page.getByRole('textbox', { name, exact: true });
  const notice = (text: string) => page.getByRole('status').getByText(text);
  await button('实测实量').click();
  await button('新建').click();
  await button(/^检查类型/).click();
  await page.getByRole('radio', { name: '过程检查' }).click();
  for (const name of ['1号楼', '1单元', '3层', '301']) await page.getByRole('radio', { name, exact: true }).click();
  await page.getByText('混凝土工程', { exact: true }).click();
  await button('墙面').click();
  await page.getByRole('checkbox', { name: '垂直度' }).click();
  await button('确定').click();
  await button('开始测量').click();
  await button('添加测量记录 垂直度').click();
  await expect(reading('测区1 1')).toBeFocused();

  const meter = await placeMeter(page);
  await button('蓝牙设备 未连接').click();
  await expect(notice('已经连接')).toBeVisible();
  // Connecting the meter took the focus from the field, which has it again.
  await expect(reading('测区1 1')).toBeFocused();
  await meter.tells('0.002 m\r\n');
  await expect(reading('测区1 1')).toHaveValue('2');
  // The second reading is cut off. The next one must not be added to it.
  await meter.tells('0.0');
  await meter.goesAway();
  await expect(notice('LD-DEMO连接已经断开')).toBeVisible();
  await expect(reading('测区1 1')).toHaveValue('2');
  await meter.switchOn();
  await button('蓝牙设备 未连接').click();
  await expect(notice('已经连接')).toBeVisible();
  await expect(reading('测区1 2')).toBeFocused();
  await meter.tells('3.5 mm\n');
  await expect(reading('测区1 2')).toHaveValue('3.5');
});

test('a web module connects a meter, gets its readings, and is told what this client cannot do', async ({ as }) => {
  const page = await as('zhanggong');
  await page.getByRole('button', { name: '桥接演示' }).click();
  const module = page.locator('iframe').last().contentFrame();
  await expect(module.getByRole('status')).toHaveText(/^已连接客户端/);
  const call = async (method: string, data: object = {}) => {
    await module.getByLabel('方法').fill(method);
    await module.getByLabel('参数').fill(JSON.stringify(data));
    await module.getByRole('button', { name: '调用' }).click();
  };
  const newest = module.getByRole('list', { name: '结果' }).getByRole('listitem').first();

  const meter = await placeMeter(page);
  await call('addBleStateChange', { callbackName: 'onEvent' });
  await call('addBleDataUpdate', { callbackName: 'onProgress' });
  await call('isBleConnected');
  await expect(newest).toContainText('onEvent {"connected":false}');
  await call('bleSelectDevice');
  await expect(newest).toContainText('onEvent {"connected":true}');
  await meter.tells('1.25 m\n');
  await expect(newest).toContainText(/^onProgress \{"value":1.25,"unit":"m",.*"name":"激光测距仪"/);

  const refusals = {
    wifiInfo: 'onAnswer false, {}, {"callbackName":"onAnswer","errorMsg":"当前浏览器不支持Wi-Fi操作"}',
    wifiGetList: 'onAnswer false, [], {"callbackName":"onAnswer","errorMsg":"当前浏览器不支持Wi-Fi操作"}',
    robotStopScan: 'onAnswer false, "未安装机器人组件"',
  };
  for (const [method, answer] of Object.entries(refusals)) {
    await call(method);
    await expect(newest).toHaveText(answer);
  }
});
