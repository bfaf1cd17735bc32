import { getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { DirManager } from '#/offline/DirManager';
import { checkAddress, openPath } from '#/offline/fileTasks';
import { md5 } from '#/platform/crypto';
import { openFile } from '#/platform/device/apps';
import { openUrl } from '#/platform/shell';
import { exists, unlink } from '#/platform/storage/files';
import { download, stopDownload } from '#/platform/transfer';
import { fillAddress } from '#/rights/fillAddress';
import { fetchUrl } from '#/transport/webRequests';
import { Toast } from '#/widgets/overlay/Toast';
import { answeredBy, flag, type PageData, type Plugin } from '../action';
import { absolute, withoutToken } from '../address';
import type { PageView } from '../PageView';
import { Refusal } from '../refusal';

interface FileRequest {
  url: string;
  filename: string;
}

interface DownloadRequest extends FileRequest {
  callbackProgressName?: string;
  callbackBeginName?: string;
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** If the page passes no callback function, shows the user why the action failed. */
const withFailureNotice =
  <Data extends PageData>(text: (reason: string) => string, run: (data: Data, view: PageView) => Promise<unknown>) =>
  async (data: Data, view: PageView) => {
    try {
      return await run(data, view);
    } catch (error) {
      if (!data.callbackName && !(error instanceof Told)) Toast.info(text(messageOf(error)), 2);
      throw error;
    }
  };

/** The user has already seen the reason. */
class Told extends Refusal {}

const webAddress = (url: unknown): string => {
  const address = absolute(String(url ?? ''));
  // An empty URL would resolve to the client's own start page.
  if (!url || !/^https?:/i.test(address)) throw new Refusal(t('地址无效'));
  checkAddress(address);
  return address;
};

/** One folder for each address, so that files with equal names do not collide. The name must not contain a path. */
const downloadPath = (url: string, filename: string): string => {
  if (!filename || /[\\/]|^\.+$/.test(filename)) throw new Refusal(t('文件名无效'));
  // `getDownloadPath` depends on the user and project, since one address may return different files to each.
  return `${new DirManager().getDownloadPath()}/${md5(url)}/${filename}`;
};

/** A file gets its name only when the download is complete, so an existing file needs no second download. */
const fetchFile = async (request: DownloadRequest & PageData, view: PageView): Promise<unknown[]> => {
  const { filename, callbackBeginName, callbackProgressName } = request;
  const url = webAddress(request.url);
  const path = downloadPath(url, filename);
  if (await exists(path)) return [path, true, true, filename];
  Toast.loading(t('正在下载'), 300);
  try {
    const job = download({
      url,
      path,
      onBegin: ({ id, contentLength }) => view.call(callbackBeginName, { jobId: id, contentLength }),
      onProgress: (bytesWritten, contentLength) =>
        view.call(callbackProgressName, { jobId: job.id, bytesWritten, contentLength }, filename),
    });
    const { status, bytesWritten } = await job.done;
    return [path, true, false, filename, { jobId: job.id, statusCode: status, bytesWritten }];
  } finally {
    Toast.hide();
  }
};

const remove = async ({ url, filename }: FileRequest): Promise<void> => {
  await unlink(downloadPath(webAddress(url), filename));
};

const show = async ({ path }: { path?: string }): Promise<void> => {
  const own = openPath(path);
  await openFile(own, getMimeType(own));
};

/** The user is waiting for the file, so show why it does not open even if the page has a callback function. */
const showOrExplain = async (data: { path?: string } & PageData): Promise<void> => {
  try {
    await show(data);
  } catch (error) {
    Toast.info(data.callbackName ? messageOf(error) : t('系统中没有可以打开此类型文件的应用'), 2);
    throw error;
  }
};

const openAddress = async ({ url }: { url?: string }): Promise<void> => {
  const address = fillAddress(String(url ?? ''));
  if (/^(\/|file:)/i.test(address)) return show({ path: address });
  try {
    await openUrl(address);
  } catch (error) {
    logError('openUrl', error);
    Toast.info(`${t('系统无法打开链接')}${withoutToken(address)}`, 2);
    throw new Told(t('系统无法打开链接'));
  }
};

const readBase64 = async ({ url }: { url?: string }) => {
  const reply = await fetchUrl(webAddress(url), { method: 'GET', headers: {} }, '');
  const text = await reply?.base64();
  if (!text) throw new Refusal('error to base64');
  return [true, text, url];
};

/** (path, ok, existed before, file name, result) */
const downloaded = answeredBy(({ ok, result, reason }, { filename }) =>
  ok ? (result as unknown[]) : [reason, false, false, filename],
);
const base64 = answeredBy(({ ok, result, reason }) => (ok ? (result as unknown[]) : [false, reason, false]));

/** Files that a page stores on the device, and addresses that the system opens. */
export const files: Plugin = {
  stopDownloadFile: flag<{ jobId?: number }>(({ jobId }) => stopDownload(Number(jobId)), 'jobId', 'callbackName'),
  downloadFile: downloaded<DownloadRequest>(
    withFailureNotice((reason) => `${t('下载失败:')}${reason}`, fetchFile),
    'url',
    'filename',
    'callbackName',
    'callbackProgressName',
    'callbackBeginName',
  ),
  deleteFile: flag<FileRequest>(remove, 'url', 'filename', 'callbackName'),
  openFile: flag<{ path?: string }>(showOrExplain, 'path', 'callbackName'),
  openURL: flag<{ url?: string }>(
    withFailureNotice((reason) => `${t('系统打开链接失败: ')}${reason}`, openAddress),
    'url',
    'callbackName',
  ),
  urlToBase64: base64<{ url?: string }>(readBase64, 'url', 'callbackName'),
};
