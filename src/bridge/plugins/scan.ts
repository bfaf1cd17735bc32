/*
 * Opens one of the client's scan pages for a web page and returns the code that was read, on
 * request together with its picture. Both actions go through `scan`, which clears the global
 * `qrnHardware` for the time of the scan and puts the former value back on a result, on cancelling
 * or if opening throws. The picture then takes the same way as a picked file: it is uploaded or
 * stored on the device.
 */
import { t } from '#/core/i18n';
import { type PageParams, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { stat } from '#/platform/storage/files';
import { Toast } from '#/widgets/overlay/Toast';
import type { PageData } from '../action';
import { openOnce } from '../openPage';
import type { PageView } from '../PageView';
import { Refusal, Unanswered } from '../refusal';
import type { PageFile } from '../slots';
import { type StoreData, storePicked } from './pickAnswer';

interface ScanData extends PageData {
  cancelCallbackName?: string;
  config?: { needClose?: boolean } & PageParams;
}

/** The client on scanner hardware reads codes by itself. This is switched off while a page of the client scans. */
const hardware = globalThis as { qrnHardware?: unknown };

const scan = <Result>({ cancelCallbackName, config }: ScanData, view: PageView, page: string): Promise<Result> => {
  const before = hardware.qrnHardware;
  const restore = () => {
    hardware.qrnHardware = before;
  };
  hardware.qrnHardware = undefined;
  return new Promise((resolve, reject) => {
    const scanCallback = (result: Result) => {
      restore();
      resolve(result);
    };
    const cancelCallback = () => {
      restore();
      if (config?.needClose) storage.pop(view.navigation);
      // A page that names a cancel function learns of the cancelling there, so the request itself
      // ends with `Unanswered`. Without such a function, the request is refused with null as its
      // result.
      view.call(cancelCallbackName, config ?? {}, true);
      reject(cancelCallbackName ? new Unanswered() : new Refusal(t('已取消'), null));
    };
    try {
      // The two callbacks come after the page's config, so its fields cannot replace them.
      const isOpening = openOnce(view, page, { ...config, scanCallback, cancelCallback });
      if (!isOpening) reject(new Unanswered());
    } catch (error) {
      restore();
      // Thrown inside the promise's executor, the error rejects the promise for the caller.
      throw error;
    }
  });
};

export const scanCode = (data: ScanData, view: PageView): Promise<unknown> => {
  if (isWebClient()) Toast.info(t('H5版本不支持此功能'));
  return scan(data, view, 'ScanPage');
};

interface Scanned {
  data?: unknown;
  pictureInfo?: { uri?: string };
}

const fileOf = async (uri: string): Promise<PageFile> => {
  const path = uri.replace(/^file:\/\//, '');
  const { name, size } = await stat(path);
  return { name, length: size, path, url: await mediaAddress(path), randomKey: String(Date.now()) };
};

/** Returns the code and the picture from which it was read. */
export const scanWithPhoto = async (data: ScanData & StoreData, view: PageView): Promise<unknown> => {
  if (isWebClient()) {
    Toast.info(t('H5版本不支持此功能'));
    throw new Refusal(t('H5版本不支持此功能'));
  }
  const result = await scan<Scanned>(data, view, 'QrScanAndTakePicturePage');
  const uri = result.pictureInfo?.uri;
  // Without a picture, the result of the scan page goes back as it is. With one, `data` changes
  // from the code to an object that holds the code and the picture's record.
  if (!uri) return result;
  const [pictureInfo] = await storePicked({ files: [await fileOf(uri)], ok: true }, data);
  return { data: { qrCode: result.data, pictureInfo } };
};
