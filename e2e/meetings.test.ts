/*
 * Plays remote inspection meetings from both ends: an office user who watches, a person on site
 * who sends the picture, and a recording made on the device without a meeting. The browser's fake
 * camera and microphone supply the media. watchMedia wraps getUserMedia inside the page and
 * collects the streams, and openTracks reads that collection, so the wrapper has to be in place
 * before a device is opened, and again after a reload, which discards it. shows and isLive look at
 * the video elements instead and tell what has really arrived.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import config from './playwright.config';

const { launchOptions } = config.use ?? {};
const fakeCamera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
// The options given here replace those of the config as a whole, so its launch options and
// arguments are spread in first. Without that, they would be lost for the tests below.
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions?.args ?? []), ...fakeCamera] } });

/**
 * The last match is taken because a name can occur more than once in the document, and a click on
 * several matches would fail.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

interface Client {
  storage: { pushNext(navigation: null, name: string, params: object): void };
  /** Every stream that the page has opened. */
  opened: MediaStream[];
}

/** Records the streams that the page opens for the camera and the microphone. */
const watchMedia = (page: Page) =>
  page.evaluate(() => {
    const client = globalThis as unknown as Client;
    const { mediaDevices } = navigator;
    // The native method throws when it is called apart from its mediaDevices object, hence the
    // bind.
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    client.opened = [];
    mediaDevices.getUserMedia = async (wish) => {
      const stream = await open(wish);
      // A refused request throws in the line above, so the list holds granted streams and nothing
      // else.
      client.opened.push(stream);
      return stream;
    };
  });
const openTracks = (page: Page) =>
  page.evaluate(() => {
    // This needs watchMedia to have run in the same document. Otherwise opened is undefined and
    // the call fails, instead of reporting that no device is on.
    const tracks = (globalThis as unknown as Client).opened.flatMap((stream) => stream.getTracks());
    // Stopped tracks are in the state ended and drop out. A stream whose camera was stopped while
    // its microphone still runs gives ['audio'], and an empty list means that all recorded devices
    // are released.
    return tracks.filter(({ readyState }) => readyState === 'live').map(({ kind }) => kind);
  });

/** Whether the page shows the picture of another member, and how many voices it plays. */
const shows = (page: Page) =>
  page.evaluate(() => {
    const screens = [...document.querySelectorAll('video')];
    // Videos up to 100 pixels wide are not taken for the main picture, but their sound still
    // counts in the next line.
    const large = screens.find(({ clientWidth }) => clientWidth > 100);
    const voices = screens.flatMap(({ srcObject }) => (srcObject as MediaStream | null)?.getAudioTracks() ?? []);
    // videoWidth stays 0 until the video knows the size of its picture, so an element that merely
    // exists does not count. A remote track is muted while no sound data arrives for it.
    return { hasPicture: Boolean(large?.videoWidth), voices: voices.filter(({ muted }) => !muted).length };
  });

/** Whether new frames arrive. */
const isLive = async (page: Page) => {
  // Without a large video the count is 0 both times, so isLive answers false and a poll simply
  // tries again.
  const frames = () =>
    page.evaluate(() => {
      const large = [...document.querySelectorAll('video')].find(({ clientWidth }) => clientWidth > 100);
      return large?.getVideoPlaybackQuality().totalVideoFrames ?? 0;
    });
  const before = await frames();
  await page.waitForTimeout(500);
  // A frozen picture keeps its size and would still satisfy shows. A growing count of frames
  // within half a second proves that the stream is running.
  return (await frames()) > before;
};

/** Opens the meeting as a message or a web module does. */
const goToSite = async (page: Page) => {
  // The second call in the first test follows a reload, which has thrown away both the wrapper and
  // the list of streams.
  await watchMedia(page);
  await page.evaluate(() => {
    const item = { roomId: 'r1', creatorId: 3001 };
    (globalThis as unknown as Client).storage.pushNext(null, 'RTCClientLocalPage', { item });
  });
  await expect(page.getByText('会议中：张工')).toBeVisible();
  // Announcing the meeting must not switch on the camera or the microphone; that waits for the
  // button.
  expect(await openTracks(page)).toEqual([]);
  await button(page, '进入会议').click();
};

test('the office sees the video of the person on site', async ({ as, server }) => {
  test.slow();
  const office = await as('zhanggong');
  await watchMedia(office);
  await button(office, '远程巡检').click();
  await expect(office.getByRole('heading', { name: '远程巡检待办' })).toBeVisible();
  await office.getByRole('button', { name: '进入巡检会议' }).first().click();
  await expect(office.getByText('等待现场画面')).toBeVisible();
  // A screenshot before anybody is on site has nothing to capture and has to say so.
  await button(office, '截图').click();
  await expect(office.getByText('没有远程视频')).toBeVisible();

  const site = await as('ligong');
  await goToSite(site);
  await expect.poll(() => shows(office), { timeout: 20_000 }).toEqual({ hasPicture: true, voices: 1 });
  await expect(button(office, '成员 (2)')).toBeVisible();
  // A member who only watches sends no video, and sound only after switching the microphone on.
  expect(await openTracks(office)).toEqual(['audio']);

  await button(office, '截图').click();
  await expect(office.getByText('截图成功')).toBeVisible();
  // The server is asked directly, so the test does not rely on the notice alone. Arrays must match
  // in length here: exactly one task in progress, with exactly one image.
  const ask = await server.as('zhanggong');
  const tasks = await ask('/lum-ora/acquisitionTask/queryByCondition?projectId=2001&taskStatusList=inProgress');
  expect(tasks.json<{ content: object[] }>().content).toMatchObject([{ files: [{ fileType: 'image' }] }]);

  await button(office, '录制').click();
  await expect(office.getByText('录制中')).toBeVisible();
  await button(office, '结束录制').click();
  await expect(office.getByText('录制中')).toBeHidden();
  await expect(button(site, '录制')).toBeHidden();

  // The connection of the site is lost without notice and comes back.
  await site.reload();
  await expect(site.getByRole('heading', { name: '滨江花园一期' })).toBeVisible();
  await goToSite(site);
  await expect(button(site, '静音')).toBeEnabled();
  // The last frame from before the reload might still be on the screen, so hasPicture would prove
  // nothing here.
  await expect.poll(() => isLive(office), { timeout: 20_000 }).toBe(true);

  await button(site, '成员 (2)').click();
  await expect(site.getByText('参会成员（2）')).toBeVisible();
  await button(office, '结束').click();
  await expect(office.getByText('确认结束会议吗？')).toBeVisible();
  await button(office, '结束会议').click();
  await expect(site.getByText('可能会议结束或者其它终端登录')).toBeVisible();
  // The camera must be off while this message is shown.
  await expect.poll(() => openTracks(site)).toEqual([]);
  await button(site, '离开').click();
  await expect(site.getByText('参会成员（2）')).toBeHidden();
  for (const page of [office, site]) await expect.poll(() => openTracks(page)).toEqual([]);
  await expect(office.getByText('地下室渗漏复核')).toBeHidden();
});

test('leaving a meeting while it still opens leaves no microphone on', async ({ as, server }) => {
  const page = await as('zhanggong');
  await watchMedia(page);
  // The answer to joining is held back for 1.5 seconds, which leaves time to go back while the
  // microphone is already on.
  await server.delay('/lum-ora/meeting/:roomId/join', 1500);
  await button(page, '远程巡检').click();
  await button(page, '进入巡检会议').click();
  await expect.poll(() => openTracks(page)).toEqual(['audio']);
  await button(page, '返回').click();
  await expect.poll(() => openTracks(page)).toEqual([]);
  // Two seconds outlast the delay of 1.5 seconds, so the late answer has come in by then. It must
  // neither reopen the microphone nor start an exchange of signals.
  await page.waitForTimeout(2000);
  expect(await openTracks(page)).toEqual([]);
  expect((await server.requests()).filter(({ path }) => path.includes('/signals'))).toEqual([]);
});

/** Records on the device itself, as a user without a network does. */
test('a recording that is made on site without a meeting is stored, and the page says so', async ({ as }) => {
  const page = await as('zhangjian');
  await page.evaluate(() => {
    const client = globalThis as unknown as Client;
    const item = { roomId: 'r2', creatorId: 31, userKey: 902, fileNoticeKey: 'recorded' };
    client.storage.pushNext(null, 'RTCModeChooserPage', { item, landscape: false });
  });
  await expect(page.getByText('请选择工作模式')).toBeVisible();
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    mediaDevices.getUserMedia = async () => {
      // The first call puts the real method back before it throws. So the first attempt reports a
      // busy camera, and the retry button gets the fake one.
      mediaDevices.getUserMedia = open;
      throw new DOMException('', 'NotReadableError');
    };
  });
  await button(page, '进入离线模式').click();
  await expect(page.getByRole('heading', { name: '现场采集(离线)' })).toBeVisible();
  await expect(page.getByText('摄像头正被其他应用占用，请关闭后重试。')).toBeVisible();
  await button(page, '重试').click();
  await expect.poll(async () => (await shows(page)).hasPicture).toBe(true);
  await button(page, '截图').click();
  await expect(page.getByText('截屏成功')).toBeVisible();
  await button(page, '录制').click();
  await expect(page.getByText('录制中')).toBeVisible();
  // A slow machine needs some time until the recording contains more than sound.
  await page.waitForTimeout(5000);
  // The first press ends the recording and stores it, the second leaves.
  await button(page, '离开').click();
  await expect(page.getByText('录制成功')).toBeVisible();
  await expect(page.getByText('录制中')).toBeHidden();
  await button(page, '离开').click();
  await expect(page.getByRole('heading', { name: '现场采集(离线)' })).toBeHidden();
});
