/*
 * Drives the camera page of the client with Chromium's fake camera and checks what comes back to
 * the caller. A test pushes the page through the client's storage object, the callbacks collect
 * their arguments in a global list, and the test polls that list from outside. For the watermark,
 * the stored photo is read back from the browser's private file system and its pixels are compared
 * with the place on the screen. Other tests replace getUserMedia in the page before the camera
 * opens, to shrink the picture or to raise errors.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import config from './playwright.config';

const { launchOptions } = config.use ?? {};
const fakeCamera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
// args replaces the configured list as a whole, so the flags from the config are spread in again
// before the two for the fake camera.
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions?.args ?? []), ...fakeCamera] } });

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const lines = ['project_name', 'shoot_time', 'shoot_user', 'weather', 'shoot_address'];
const marked = {
  watermarkSetting: {
    watermarkSetting: { opened: true },
    watermarkContentSetting: lines.map((code) => ({ code, opened: true })),
  },
};

interface Client {
  storage: { pushNext(navigation: null, name: string, params: object): void };
  /** The results of the camera, one for each call. */
  answers: unknown[][];
}

/** Opens the camera as a form does, and stores the results. */
const openCamera = async (page: Page, params: object) => {
  // Playwright serialises the params, and functions would not survive that. The callbacks are
  // therefore created inside the page.
  await page.evaluate((settings) => {
    const client = globalThis as unknown as Client;
    // A fresh list for each opening lets a test open the camera repeatedly and still wait for
    // exactly one result.
    client.answers = [];
    const callback = (...answer: unknown[]) => client.answers.push(answer);
    client.storage.pushNext(null, 'VisionCameraPage', {
      ...settings,
      callback,
      // Cancelling goes into the same list as a result, so a cancelled camera reads as
      // ['cancelled'].
      cancelCallback: () => callback('cancelled'),
    });
  }, params);
};
const answers = (page: Page) => page.evaluate(() => (globalThis as unknown as Client).answers);
const answer = async (page: Page) => {
  // The poll waits for a length of exactly 1, so a callback that has already run twice does not
  // pass as one result.
  await expect.poll(async () => (await answers(page)).length).toBe(1);
  return (await answers(page))[0] ?? [];
};

/** The size of a photo and its colours at some points, which are given as fractions of its width and height. */
const readPhoto = (page: Page, path: unknown, points: number[][]) =>
  page.evaluate(
    async ([file, places]) => {
      // For '/a/b/c.jpg', the empty part before the first slash is dropped, c.jpg is the file, and
      // a and b are the folders to open in turn from the root.
      const names = String(file).split('/').filter(Boolean);
      const name = names.pop() ?? '';
      let folder = await navigator.storage.getDirectory();
      for (const one of names) folder = await folder.getDirectoryHandle(one);
      const photo = await createImageBitmap(await (await folder.getFileHandle(name)).getFile());
      const { width, height } = photo;
      const pen = new OffscreenCanvas(width, height).getContext('2d');
      pen?.drawImage(photo, 0, 0);
      // Each point gives one pixel as red, green, blue and alpha. The fraction 0.5 of a width of
      // 1080 reads column 540.
      const colours = places.map(([x = 0, y = 0]) => [
        ...(pen?.getImageData(Math.round(x * width), Math.round(y * height), 1, 1).data ?? []),
      ]);
      return { width, height, colours };
    },
    [path, points] as const,
  );

/**
 * Points on and around the upright watermark, in screen pixels from its upper left corner, and the expected colours.
 */
const look = [
  { at: [4, 4], of: 'title', is: ([, , blue = 0]: number[]) => blue > 80 },
  { at: [3, 40], of: 'row', is: ([, green = 0, blue = 0]: number[]) => green < 115 && blue < 40 },
  { at: [-4, 10], of: 'picture left of it', is: ([, green = 0, blue = 0]: number[]) => green > 125 && blue < 60 },
  { at: [50, -4], of: 'picture above it', is: ([, green = 0, blue = 0]: number[]) => green > 125 && blue < 60 },
];

/**
 * The force is gravity along the x and y axes of the screen. Held on its side, the phone must
 * deliver a landscape picture although the page itself stays in portrait.
 */
const held = [
  { way: 'upright', force: [0, 9.8], size: [1080, 1920] },
  { way: 'with its left side down', force: [9.8, 0], size: [1920, 1080] },
  { way: 'with its right side down', force: [-9.8, 0], size: [1920, 1080] },
] as const;
for (const { way, force, size } of held) {
  test(`a phone held ${way} puts the watermark where the user has dragged it`, async ({ as }) => {
    const page = await as('zhanggong');
    await page.context().grantPermissions(['geolocation']);
    await page.context().setGeolocation({ latitude: 31.2304, longitude: 121.4737 });
    await openCamera(page, { cameraMode: 'ONLY_PHOTO', ...marked });
    const mark = page.getByRole('img', { name: '水印' });
    for (const text of ['滨江花园一期', '张工-项目经理-示例建设集团', '晴  18 - 26 ℃', '上海市黄浦区人民大道'])
      await expect(mark).toContainText(text);
    await expect(button(page, '拍照')).toBeEnabled();

    // The test sends the motion event itself, with the gravity of the chosen position. The mark is
    // measured after the pause below, because the drag has to start at the centre of the place
    // where the mark then is.
    await page.evaluate(([x, y]) => {
      dispatchEvent(new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity: { x, y, z: 0 } }));
    }, force);
    await page.waitForTimeout(400);
    const start = await mark.boundingBox();
    const preview = await page.locator('video').boundingBox();
    if (!start || !preview) throw new Error('The camera shows nothing');
    await page.mouse.move(start.x + start.width / 2, start.y + start.height / 2);
    await page.mouse.down();
    await page.mouse.move(preview.x + preview.width / 2, preview.y + 300, { steps: 3 });
    await page.mouse.up();
    const seen = await mark.boundingBox();
    if (!seen) throw new Error('The mark has gone');
    // With 0 digits, toBeCloseTo accepts a difference of less than half a pixel.
    expect(seen.y + seen.height / 2).toBeCloseTo(preview.y + 300, 0);

    // The upper left corner of the watermark in the upright picture, and the size of that picture, both in screen
    // pixels.
    const [left, top] = [seen.x - preview.x, seen.y - preview.y];
    const right = preview.width - left - seen.width;
    const bottom = preview.height - top - seen.height;
    // With the left side down, the top edge of the screen is the left edge of the upright picture,
    // and the right edge is its top. In a preview of 360 by 640, a mark 280 from the top and 100
    // from the right then has its corner at [280, 100] in a picture of 640 by 360.
    const corner = force[0] === 0 ? [left, top] : force[0] > 0 ? [top, right] : [bottom, left];
    const whole = force[0] === 0 ? [preview.width, preview.height] : [preview.height, preview.width];
    // Fractions make the points independent of the photo's resolution. With the corner [280, 100]
    // and the step [4, 4], the point is 284/640 and 104/360, which is pixel (852, 312) in a photo
    // of 1920 by 1080.
    const points = look.map(({ at }) => at.map((step, axis) => ((corner[axis] ?? 0) + step) / (whole[axis] ?? 1)));

    await button(page, '拍照').click();
    // With ONLY_PHOTO, the first argument of the callback is the path of the photo. Without that
    // mode, it is a list of captures, as the next test shows.
    const [path] = await answer(page);
    const photo = await readPhoto(page, path, points);
    expect([photo.width, photo.height]).toEqual(size);
    for (const [index, { of, is }] of look.entries()) {
      const colour = photo.colours[index] ?? [];
      expect(is(colour), `${of}: ${colour}`).toBe(true);
    }
  });
}

test('photos and videos are returned together, and going back does not lose them', async ({ as }) => {
  test.slow();
  const page = await as('zhanggong');
  // With eight other workers on the machine, recording a large picture would take too long.
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    const small = { width: 320, height: 180, frameRate: 5 };
    // A request that includes video is reduced to the small picture and loses its other
    // constraints, sound included. A request without video passes unchanged.
    mediaDevices.getUserMedia = (wanted) => open(wanted?.video ? { video: small } : wanted);
  });
  await openCamera(page, {});
  await button(page, '拍照').click();
  await expect(button(page, '完成')).toBeEnabled();
  // On a busy machine, the recording may contain some sound but no picture yet.
  await expect(async () => {
    // The delay holds the button down for five seconds, which records a video instead of taking a
    // photo. If the error message shows, toPass repeats the whole press.
    await button(page, '拍照').click({ delay: 5000 });
    await expect(button(page, '完成')).toBeEnabled();
    await expect(page.getByText('录像失败, 请重试')).toBeHidden({ timeout: 1 });
  }).toPass();

  // The button on the page and the browser's own way back must both ask before captures are lost.
  // Cancelling has to leave the camera open for the next round.
  for (const goBack of [() => button(page, '返回').click(), () => page.goBack()]) {
    await goBack();
    await expect(page.getByText('已拍摄的内容不会保留')).toBeVisible();
    await button(page, '取消').click();
    await expect(page.getByText('已拍摄的内容不会保留')).toBeHidden();
  }
  await button(page, '完成').click();
  const [captures] = await answer(page);
  // The array must match in length too, so a failed recording that was repeated may not leave an
  // extra capture behind.
  expect(captures).toMatchObject([{ extension: 'jpg' }, { extension: 'mp4', length: expect.any(Number) }]);
  await expect(page.getByRole('heading', { name: '滨江花园一期' })).toBeVisible();
});

test('a form gets several photos in a row, and each can be drawn on in the preview', async ({ as }) => {
  const page = await as('zhanggong');
  await page.evaluate(() => (globalThis as unknown as Client).storage.pushNext(null, 'MediaTrialPage', {}));
  await button(page, '添加照片').click();
  await page.getByRole('menuitem', { name: '拍照' }).click();
  // Waiting for the counter ensures that one photo has been taken before the next press.
  for (const taken of ['完成(1)', '完成(2)']) {
    await button(page, '拍照').click();
    await expect(page.getByText(taken)).toBeVisible();
  }
  await button(page, '完成').click();
  // Two photos were taken but three are expected, so the form holds one from the start. The index
  // 2 below picks the third.
  await expect(page.getByText('已上传照片 3')).toBeVisible();

  const photo = page.getByRole('button', { name: '查看照片' }).nth(2);
  const picture = () => photo.locator('img').getAttribute('src');
  const before = await picture();
  await photo.click();
  await button(page, '画笔').click();
  await page.getByLabel('在照片上标注').click();
  await button(page, '完成').click();
  await expect(page.getByLabel('在照片上标注')).toBeHidden();
  await button(page, '返回').click();
  await expect(page.getByText('已上传照片 3')).toBeVisible();
  // The form must show the picture with the drawing, which therefore needs a source different from
  // the one read before.
  expect(await picture()).not.toBe(before);
});

test('photos that no page has asked for are stored in the album of the client', async ({ as }) => {
  const page = await as('zhanggong');
  // The params are empty, so the camera has no callback to hand its photo to.
  const open = (name: string) =>
    page.evaluate((opened) => (globalThis as unknown as Client).storage.pushNext(null, opened, {}), name);
  await open('VisionCameraPage');
  await button(page, '拍照').click();
  await button(page, '完成').click();
  await open('QRNAppGalleryListPage');
  await expect(page.getByRole('heading', { name: 'App相册（1）' })).toBeVisible();
});

const problems = [
  ['NotAllowedError', '无法使用相机，您允许后才可以使用本功能。'],
  ['NotFoundError', '未找到可用的摄像头。'],
  ['NotReadableError', '摄像头正被其他应用占用，请关闭后重试。'],
];
test('without a camera, the page shows the reason, can try again, and can be closed', async ({ as }) => {
  const page = await as('zhanggong');
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    mediaDevices.getUserMedia = async (wanted) => {
      // The problem is read at each request, not when the wrapper is installed. A test can thus
      // break or repair the camera while its page is open.
      const { problem } = globalThis as { problem?: string };
      if (problem) throw new DOMException('', problem);
      return open(wanted);
    };
  });
  // Without an argument, the name is empty and counts as false, so requests reach the real
  // function again.
  const setProblem = (name = '') => page.evaluate((problem) => Object.assign(globalThis, { problem }), name);

  for (const [name, text = ''] of problems) {
    await setProblem(name);
    await openCamera(page, { cameraMode: 'ONLY_PHOTO' });
    await expect(page.getByText(text)).toBeVisible();
    await expect(button(page, '拍照')).toBeDisabled();
    await button(page, '返回').click();
    expect(await answer(page)).toEqual(['cancelled']);
  }
  // The last problem of the loop is still set, so this opening fails too. It is cleared while the
  // page is open, and the retry has to make a new request.
  await openCamera(page, { cameraMode: 'ONLY_PHOTO' });
  await expect(button(page, '重试')).toBeVisible();
  await setProblem();
  await button(page, '重试').click();
  await expect(button(page, '拍照')).toBeEnabled();
});
