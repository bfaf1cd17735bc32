import { t } from '#/core/i18n';
import { checkAddress, OfflineManager2 } from '#/offline/fileTasks';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import { type OfflineForm, saveCacheFileKDoc, saveCacheFilePfo, saveCacheForm } from '#/offline/waitingForms';
import { isWebClient } from '#/platform/client';
import { toBase64 } from '#/platform/crypto';
import { clearData, loadData, lockForm, saveData } from '#/platform/storage/interruptedForm';
import type { OuterOptions, RequestTask } from '#/transport/request';
import type { UploadSourceFile } from '#/transport/uploads';
import { fetchNative, fetchNativeRaw } from '#/transport/webRequests';
import { acknowledged, answeredBy, keyed, type PageData, type Plugin, plain } from '../action';
import { absolute } from '../address';
import { fileFromPage, type GivenFile, paramsFromPage, requestFromPage } from '../fromPage';
import type { PageView } from '../PageView';
import { Refusal } from '../refusal';
import { StatisticsHelper } from '../StatisticsHelper';
import { errorRecord, parsed } from '../script';

export interface PageRequest extends OuterOptions {
  url: string;
  server?: string;
  /** Functions of the page that receive the progress of the request. */
  progressName?: string;
  uploadProgressName?: string;
}

/** (key, result, ok). For a failure, the result is a record with all details of the error. */
export const requestAnswer = answeredBy(({ ok, result, error }, { key, req }) => [
  key,
  ok ? result : errorRecord(error, { reqUrl: (req as PageRequest | undefined)?.url }),
  ok,
]);

type Send<Result> = (path: string, options: OuterOptions, server?: string) => Promise<Result>;

/** Sends a page's request. The progress events contain an id by which the page can cancel it. */
export const sendPageRequest = async <Result>(
  { key, req }: PageData & { req?: PageRequest },
  view: PageView,
  send: Send<Result>,
): Promise<Result> => {
  if (typeof req?.url !== 'string' || !req.url) throw new Refusal(t('参数错误'));
  const { url, server, progressName, uploadProgressName } = req;
  checkAddress(absolute((server ?? '') + url));
  const options = requestFromPage(req);
  let reqId: string | null = null;
  let isRunning = true;
  const progressTo = (name: string, first: string) => (done: number, total: number, task?: RequestTask) => {
    if (!isRunning) return;
    if (task) reqId ??= view.nextCmd(task).id;
    view.call(name, key, { [first]: done, total, reqId }, true);
  };
  if (progressName) options.progress = progressTo(progressName, 'received');
  if (uploadProgressName) options.uploadProgress = progressTo(uploadProgressName, 'send');
  try {
    return await send(url, options, server);
  } finally {
    isRunning = false;
    if (reqId) view.removeCmdData(reqId);
  }
};

/**
 * There is no reply if the login has expired or the device has no copy. Throw, so that the page does not take its
 * request for successful.
 */
const requireReply = <Reply>(reply: Reply | undefined): Reply => {
  if (!reply) throw new Refusal(t('没有收到服务器的答复'));
  return reply;
};

/**
 * A reply may contain the path of a file on this device. Convert it to an address that the client's web views can load.
 */
const withLoadableAddress = async (reply: unknown): Promise<unknown> => {
  const { data } = Object(reply);
  if (typeof data !== 'string' || !data.startsWith('file:')) return reply;
  return { ...Object(reply), data: await OfflineManager2.localUrlToWebUrl(data) };
};

const cancel = ({ reqId }: { reqId?: string }, view: PageView): string => {
  if (!reqId) throw new Refusal(t('参数错误'));
  const task = view.getCmdData(reqId)?.taskItem as Partial<RequestTask> | undefined;
  view.removeCmdData(reqId);
  if (!task?.cancel) throw new Refusal(t('取消失败: 未找到相关任务'));
  task.cancel();
  return 'canceled';
};

type Queue = (file: UploadSourceFile) => Promise<unknown>;

/** Stores a file that the page was given, to be sent with the form that refers to it. */
const keepFile = (queue: Queue) =>
  keyed<{ fileData?: GivenFile }>(async ({ fileData }) => {
    if (!fileData) throw new Refusal(t('参数错误'));
    return queue(await fileFromPage(fileData));
  });

const methods = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'];

/** Stores a form until there is a network. */
const keepForm = ({ formData = {} }: { formData?: Partial<OfflineForm> }) => {
  // The web edition would neither send the form nor remind the user of it.
  if (isWebClient()) throw new Refusal(t('web 版本不支持离线功能'));
  const { url, method = '', params, body, formId, dataType, taskId, taskName, title, content } = formData;
  if (!url || !methods.includes(String(method).toUpperCase())) throw new Refusal(t('参数错误'));
  return saveCacheForm({ url, method, params, body, formId, dataType, taskId, taskName, title, content });
};

interface History {
  pageData?: { name: string };
  navigationData?: Record<string, unknown>;
  formData?: Record<string, unknown>;
}

/** Requests with the client's login, and the form that a page saves for the next start. */
export const requests: Plugin = {
  fetchNative: requestAnswer<{ req?: PageRequest }>(async (data, view) => {
    const reply = requireReply(await sendPageRequest(data, view, fetchNative));
    return withLoadableAddress(reply.data ?? {});
  }),
  fetchNativeRaw: requestAnswer<{ req?: PageRequest }>(async (data, view) => {
    const reply = requireReply(await sendPageRequest(data, view, fetchNativeRaw));
    const text = await reply.text();
    if (!text.includes('\uFFFD')) return withLoadableAddress(parsed(text));
    // Binary data, such as a picture, is returned as Base64. A text that contains this character itself stays a text.
    const base64 = await reply.base64();
    return toBase64(text) === base64 ? withLoadableAddress(parsed(text)) : base64;
  }),
  loadCachePath: plain((_, { origin }) => StatisticsHelper.loadCachePath(origin)),
  cancelFetchNative: plain<{ reqId?: string }>(cancel),
  saveCacheFilePfo: keepFile(saveCacheFilePfo),
  saveCacheFileKDoc: keepFile(saveCacheFileKDoc),
  saveCacheForm: keyed<{ formData?: Partial<OfflineForm> }>(keepForm),
  readCacheData: keyed(async ({ key = '' }) => (await OfflineModeSwitch.readCacheData(key)) ?? {}),
  writeCacheData: keyed(({ key = '', data }) => OfflineModeSwitch.writeCacheData(key, data)),
  loadHistoryData: answeredBy(({ ok, result }, { key }) => [key, result ?? {}, ok])(() => loadData()),
  saveHistoryData: acknowledged<History>(async (history, view) => {
    const { pageData = { name: 'ThirdPage' }, navigationData = {}, formData = {} } = history;
    // While the page is open, the client does not ask the user about restoring its form.
    const letGo = await lockForm();
    if (letGo) view.listen('history', letGo);
    // The page that will be opened with the form. A link to a web page may name another page of the client.
    const page = pageData.name && pageData.name !== 'ThirdPage' ? pageData.name : navigationData.type;
    return saveData({
      pageData: { name: pageData.name },
      navigationData: paramsFromPage(page, navigationData),
      formData: paramsFromPage(page, formData),
    });
  }),
  clearHistoryData: acknowledged((_, view) => {
    view.stop('history');
    return clearData();
  }),
};
