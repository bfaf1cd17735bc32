import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { type AppThunk, initData, updateModuleData, updateModuleDataError } from '#/core/state';
import { presentPlace } from '#/services/tenant/place';
import { refreshListAndNumber } from '#/services/todo';
import { ErrorUtil } from '#/transport/ErrorUtil';
import type { QueryValues } from '#/transport/query';
import { type RequestOptions, requireData } from '#/transport/request';
import { getDataInfo, postData, deleteData as remove } from '#/transport/restPlaceholders';
import { type UploadedFileInfo, type UploadSourceFile, uploadAll } from '#/transport/uploads';
import { storedRecord } from '#/transport/uploads/storedRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { moduleUpdateKey } from './keys';
import { type ModuleList, updateDataArray } from './listActions';
import { beginLoad } from './loads';

/** The values for the address, and the navigator of the page that closes afterwards. */
export type ActionParams = QueryValues | (QueryValues & { navigation: MaybeNavigator });

/** Called with the server's reply, or with null, false and the error. */
type ActionCallback = (data: unknown, ok: boolean, error?: unknown) => void;

const split = (params: ActionParams): { navigation: MaybeNavigator; values: QueryValues } => {
  const { navigation, ...values } = params as QueryValues & { navigation?: MaybeNavigator };
  return { navigation, values };
};

const report = (error: unknown, fallback: string) => ErrorUtil.handleError(error, () => Toast.fail(fallback));

/** Loads a record. @public */
export const detailData =
  (key: string, url: string, params: QueryValues = {}): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const isCurrent = dispatch(beginLoad(key, [url, params]));
    try {
      const record = requireData(await getDataInfo(url, params));
      if (isCurrent()) dispatch(updateModuleData(key, record));
    } catch (error) {
      if (!isCurrent()) return;
      dispatch(updateModuleDataError(key, error));
      report(error, t('操作失败！'));
    }
  };

/**
 * Call this after a record was stored or deleted. Lists, counts and to-dos load again, and also the record's page,
 * unless the record is gone.
 */
export const moduleDataChanged =
  (isGone = false): AppThunk =>
  (dispatch) => {
    refreshListAndNumber();
    dispatch(updateModuleData(moduleUpdateKey, isGone ? `D${Date.now()}` : Date.now()));
  };

const showWork = () => Toast.loading(t('正在执行'), 0, undefined, true);

/**
 * Sends a form with its files. Pass the `idempotencyKey` of the opened form in the options, so that a retry creates no
 * second record.
 */
export const commitData =
  (
    url: string,
    params: ActionParams,
    data: { files?: UploadSourceFile[]; [field: string]: unknown },
    callback?: ActionCallback | null,
    options: RequestOptions = {},
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const { navigation, values } = split(params);
    const fail = (error: unknown, fallback: string) => {
      Toast.hide();
      if (callback) callback(null, false, error);
      else report(error, fallback);
    };
    const place = presentPlace();
    showWork();
    let files: UploadedFileInfo[];
    try {
      files = await uploadAll(data.files ?? []);
    } catch (error) {
      fail(error, t('上传失败！'));
      return;
    }
    showWork();
    let answer: unknown;
    try {
      // If another user has logged in meanwhile, the record must not be sent under their name.
      place.check();
      answer = requireData(await postData(url, { ...data, files: files.map(storedRecord) }, values, options));
    } catch (error) {
      fail(error, t('操作失败！'));
      return;
    }
    dispatch(moduleDataChanged());
    Toast.success(t('提交成功'), 1.5);
    if (callback) callback(answer, true);
    else storage.goBack(navigation, null);
  };

/** Deletes a record and stores a mark of the deletion under its key. */
export const deleteData =
  (key: string, url: string, params: ActionParams, callback?: ActionCallback | null): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const { navigation, values } = split(params);
    Toast.loading();
    let answer: unknown;
    try {
      answer = requireData(await remove(url, values));
    } catch (error) {
      // The loading mask would cover the error message.
      Toast.hide();
      report(error, t('删除失败！'));
      return;
    }
    Toast.success(t('删除成功'));
    refreshListAndNumber();
    dispatch(updateModuleData(key, `D${Date.now()}`));
    if (callback) callback(answer, true);
    else storage.goBack(navigation, null);
  };

/** An action that the cells of a list ask their page to run. */
export interface CellAction extends Partial<ModuleList> {
  actionType: string;
  key: string;
  baseUrl?: string;
  /** The form to commit. */
  props?: Parameters<typeof commitData>[2];
  callback?: ActionCallback;
}

export const doAction =
  (action: CellAction, params: ActionParams = {}): AppThunk =>
  (dispatch) => {
    const { actionType, key, baseUrl = '', props = {}, callback } = action;
    if (actionType === 'delete') void dispatch(deleteData(key, baseUrl, params, callback));
    else if (actionType === 'commit') void dispatch(commitData(baseUrl, params, props, callback));
    else if (actionType === 'updateDataArray') dispatch(updateDataArray(action));
  };

/** @public */
export const reset = (key: string) => initData(key);
