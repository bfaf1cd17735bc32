/*
 * Tests against a local server which lines a watermark shows, what they say, and when kept texts
 * are dropped or requested again. Before each test the server and the client's storage are reset,
 * the device gets a fixed position, and a user logs in and enters a project. The reset has to come
 * first, or it would wipe that login. Settings arrive in the background, so tests that depend on
 * them poll until they are there.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import type { WatermarkContent } from './api';

/**
 * The modules are required inside a function, so they load when it is called and not together with
 * the imports above.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('../tenant') as typeof import('../tenant')),
  ...(require('.') as typeof import('.')),
});

const { server, client } = clientAndServer(load);

const locate = (answer: Partial<Geolocation>) =>
  Object.defineProperty(navigator, 'geolocation', { value: answer, configurable: true });
const at = (latitude: number, longitude: number): Partial<Geolocation> => ({
  getCurrentPosition: (found) => found({ coords: { latitude, longitude } } as GeolocationPosition),
});
const atTheSite = at(31.2304, 121.4737);
/**
 * Code 1 means that permission was denied, according to the Geolocation standard. The error
 * callback is optional there, hence the `?.`.
 */
const refused: Partial<Geolocation> = {
  getCurrentPosition: (_found, fail) => fail?.({ code: 1, message: 'denied' } as GeolocationPositionError),
};
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  locate(atTheSite);
  await client.loginUser('zhanggong', 'demo1234');
  await client.changeTenantAndProject('101', '2001', true);
});

/** The settings arrive only after the call has resolved, so this waits for them. */
const updateSettings = async () => {
  const { WaterMarkManager, watermarkRows } = client;
  await WaterMarkManager.updateWatermarkSetting();
  const contents = () => WaterMarkManager.watermarkContents(WaterMarkManager.CODE_QUALITY_INSPECTION);
  const user = () => watermarkRows([{ code: 'shoot_user', name: '', opened: true }])[0]?.text ?? '';
  // Lines and photographer come from separate requests, so both are awaited. Until role and firm
  // are known the text is the bare account name, and the hyphen appears only in the joined one.
  while (!contents().length || !user().includes('-')) await new Promise((next) => setTimeout(next, 10));
  return contents();
};
const texts = (contents: WatermarkContent[]) => client.watermarkRows(contents).map(({ label, text }) => label + text);

const today = /^拍摄时间：\d{4}\/\d\d\/\d\d \d\d:\d\d$/;

test('a watermark shows project, time, person, weather and place, and nothing of another project or day', async () => {
  const contents = await updateSettings();
  await client.WaterMarkManager.updateAddressAndWeather();
  const whole = [
    '滨江花园一期',
    expect.stringMatching(today),
    '拍摄人：张工-项目经理-示例建设集团',
    '天气：晴  18 - 26 ℃',
    '地点：上海市黄浦区人民大道',
  ];
  expect(texts(contents)).toEqual(whole);

  // A day later weather and place are no longer valid, because their origin includes the day. The
  // photographer's origin is the project alone, so that text stays.
  jest.useFakeTimers({ now: Date.now() + 86_400_000 });
  expect(texts(contents).slice(2)).toEqual([whole[2], '天气：', '地点：']);
  jest.useRealTimers();

  // Role and firm were stored for project 2001, so only the account name is left in 2002.
  await client.changeTenantAndProject('101', '2002', true);
  expect(texts(contents)).toEqual(['滨江花园二期', expect.stringMatching(today), '拍摄人：张工', '天气：', '地点：']);
  await client.WaterMarkManager.updateAddressAndWeather();
  expect(texts(contents).slice(3)).toEqual(whole.slice(3));
});

test.each([
  ['user', () => client.loginUser('ligong', 'demo1234'), '李工'],
  ['project', () => client.changeTenantAndProject('101', '2002', true), '张工-项目经理-示例建设集团'],
])('a name that arrives late does not replace the one for the next %s', async (_, change, name) => {
  // The title is read from this reply, the last one needed for the photographer's text, so the
  // delay holds back the whole text.
  const path = '/pmbasic/projects/2001/coperationCorps';
  await server.delay(path, 1000);
  await client.WaterMarkManager.updateWatermarkSetting();
  // The change must happen while the old request is under way. Otherwise no late reply would exist
  // that could replace the new name.
  while (!(await server.requests()).some((request) => request.path === path))
    await new Promise((next) => setTimeout(next, 10));
  await change();
  await client.WaterMarkManager.updateWatermarkSetting();
  // Outlasts the delay of 1000 ms, so the late reply has arrived before the check.
  await new Promise((next) => setTimeout(next, 1500));
  expect(client.watermarkRows([item('shoot_user')])[0]?.text).toContain(name);
});

test('photos also have a watermark if the user refuses to be located', async () => {
  locate(refused);
  const contents = await updateSettings();
  // The rejection comes before any search, so weather and place still have their lines, only
  // without a newly found text.
  await expect(client.WaterMarkManager.updateAddressAndWeather()).rejects.toThrow('没有定位权限');
  expect(texts(contents)).toHaveLength(5);
});

test('the place is looked up again if it was not found, and after ten minutes if it was', async () => {
  const { updateAddressAndWeather } = client.WaterMarkManager;
  const lookUps = async () =>
    (await server.requests()).filter(({ path }) => path.startsWith('/statistic/location/convert')).length;
  // Each number is the total of look-ups after one more call. With 1, 2, 2 the first call fails,
  // the second therefore asks again and succeeds, and the third falls within the ten minutes.
  const expectLookUps = async (...counts: number[]) => {
    await server.fail('/statistic/location/convert');
    for (const asked of counts) {
      await updateAddressAndWeather();
      expect(await lookUps()).toBe(asked);
    }
  };
  await expectLookUps(1, 2, 2);
  // Otherwise the photos would keep the address of the former place.
  locate(at(31.3, 121.5));
  // The interval is over once 600,000 ms have passed, as the code compares with `<`. Time alone
  // would not raise the count, because an unchanged position with known texts is not looked up
  // again.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 600_000);
  await expectLookUps(3, 4, 4);
  clock.mockRestore();
});

const item = (code: string, opened = true) => ({ code, name: '', opened });
const [name, time] = [item('project_name'), item('shoot_time')];
// The records are passed in directly, so no kept settings are involved. The first row shows that
// `watermarkContents` leaves the order alone; only `watermarkRows` sorts the lines.
test.each([
  ['the module has a watermark', { opened: true }, [time, name], ['shoot_time', 'project_name']],
  ['single lines are off', { opened: true }, [item('weather', false), name], ['project_name']],
  ['every line is off', { opened: true }, [item('weather', false)], []],
  ['the module has none', { opened: false }, [name], []],
  ['the module is unknown', null, [name], []],
])('when %s', (_name, watermarkSetting, watermarkContentSetting, shown) => {
  const contents = client.WaterMarkManager.watermarkContents({ watermarkSetting, watermarkContentSetting });
  expect(contents.map(({ code }) => code)).toEqual(shown);
});

// The address line is off and comes first in the list, yet it appears, and in second place. The
// empty project name counts as not given, so the usual one is shown.
test('texts from the caller replace the usual ones, even if their line is off, and keep the order of lines', () => {
  const rows = client.watermarkRows([item('shoot_address', false), name], { shoot_address: 'A座', project_name: '' });
  expect(rows.map(({ text }) => text)).toEqual(['滨江花园一期', 'A座']);
});
