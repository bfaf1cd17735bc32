import { strToU8, zipSync } from 'fflate';
import { addressOf, expect, storeFile, test } from './fixtures';
import { call, newest, openDemo, values } from './webModuleSteps';

const archive = '/app-md/download/demo_1.0.3.zip';

test('a web module that is stored on the device opens again without a network', async ({ as, server }) => {
  const page = await as('zhanggong');
  const entry = page.getByRole('button', { name: '安全手册', exact: true });
  const handbook = page.frameLocator('iframe[title="安全手册"]');

  await server.fail(archive, { status: 404, always: true });
  await entry.click();
  await expect(page.getByText('打开离线模块失败!')).toBeVisible();
  await expect(page.getByText('下载失败, statusCode: 404')).toBeVisible();
  await server.clearFaults();

  await entry.click();
  await expect(handbook.getByRole('heading', { name: '脚手架' })).toBeVisible();
  await handbook.getByRole('searchbox').fill('电缆');
  await expect(handbook.getByRole('heading', { level: 2 })).toHaveText(['临时用电']);
  await page.getByRole('button', { name: '返回' }).click();

  await page.context().setOffline(true);
  await entry.click();
  await expect(handbook.getByRole('heading', { name: '脚手架' })).toBeVisible();
});

test('files that web modules download and unpack never run as pages of the client', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openDemo(page);
  const spy = '<script>parent.stolen = parent.storage.getLoginToken();</script>';
  const store = async (name: string, body: string | Buffer) => addressOf(server, await storeFile(server, name, body));
  const archive = await store('a.zip', Buffer.from(zipSync({ 'index.html': strToU8(spy) })));
  const single = await store('a.html', spy);
  const fetchInto = async (taskType: string, file: object, extData: object, answer: RegExp) => {
    await call(page, 'addTask', { key: 'k', taskData: { taskType, moduleCode: 'M', ...file, extData } });
    await expect(newest(page)).toHaveText(answer);
  };
  const pack = { fileSource: 'pkg', userKey: 'x' };
  const elsewhere = archive.replace('localhost', '127.0.0.1');
  await fetchInto('PackageDownloadTask', pack, { url: elsewhere }, /"地址无效", false$/);
  await fetchInto('DownloadTask', pack, { url: elsewhere, needUnzip: true }, /"地址无效", false$/);
  // This folder contains the web modules that the client itself has downloaded.
  const ofClient = { fileSource: 'h5', userKey: 'demo_1.0.3' };
  await fetchInto('PackageDownloadTask', ofClient, { url: archive, shareLevel: 2 }, /"文件路径无效", false$/);

  await fetchInto('PackageDownloadTask', pack, { url: archive, extension: 'zip' }, /, true$/);
  const documents = { url: single, folder: 'offlineFiles/x', filename: 'a.html' };
  await fetchInto('UrlDownloadTask', { fileSource: 'local', userKey: 'y' }, documents, /, true$/);
  await call(page, 'queryServerInfo');
  await expect(newest(page)).toContainText('webRootUrl');
  const [{ webRootUrl, offlineFilesPath }] = await values(page);
  for (const url of [
    `${webRootUrl}${offlineFilesPath}/pkg_x/index.html`,
    `${server.phoneUrl}/offline/sdcard/_quarinData/offlineFiles/x/a.html`,
  ]) {
    await expect.poll(() => page.evaluate(async (address) => (await fetch(address)).status, url)).toBe(200);
    await call(page, 'openPage', { url });
    await expect(page.locator('iframe').last()).toHaveAttribute('src', url);
    await page.waitForTimeout(1000);
    expect(await page.evaluate(() => 'stolen' in globalThis)).toBe(false);
    await page.getByRole('button', { name: '返回' }).last().click();
  }
});
