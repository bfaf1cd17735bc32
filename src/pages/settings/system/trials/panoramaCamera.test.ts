import '#/platform/testing/browserStorage';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { BASE_CONFIG } from '#/core/env';
import { readFile } from '#/platform/storage/files';
import { Ins360CameraApi } from './panoramaCamera';

const picture = 'x'.repeat(300_000);

test('a file of the camera is downloaded without its SDK, and only the last listener gets the progress', async () => {
  const camera = createServer(({ url }, response) =>
    url === '/DCIM/Camera01/VID%201.insv' ? response.end(picture) : response.writeHead(404).end(),
  );
  await new Promise<void>((ready) => camera.listen(0, '127.0.0.1', ready));
  const address = `http://127.0.0.1:${(camera.address() as AddressInfo).port}`;
  jest.replaceProperty(BASE_CONFIG, 'PANORAMA_CAMERA_URL', address);
  const [first, second] = [jest.fn(), jest.fn()];
  Ins360CameraApi.addDeviceStateChangeListener(first);
  const heard = Ins360CameraApi.addDeviceStateChangeListener(second);
  expect(Ins360CameraApi.addDeviceStateChangeListener()).toBeUndefined();

  await expect(Ins360CameraApi.setFileSync2('/storage/../VID 1.insv')).resolves.toEqual({
    finished: true,
    fileName: 'VID 1.insv',
    filename: 'VID 1.insv',
  });
  expect(first).not.toHaveBeenCalled();
  const { url, ...progress } = second.mock.lastCall[0];
  expect(progress).toMatchObject({ type: 'progress', completedUnitCount: picture.length, filename: 'VID 1.insv' });
  expect(await readFile(url)).toBe(picture);

  heard?.remove();
  second.mockClear();
  await expect(Ins360CameraApi.setFileSync2('missing.insv')).rejects.toThrow();
  await expect(Ins360CameraApi.openCamera()).rejects.toThrow('未安装360相机组件');
  expect(second).not.toHaveBeenCalled();
  camera.close();
});
