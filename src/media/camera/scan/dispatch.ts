import type { PageName } from '#/core/pages';
import { type MaybeNavigator, type PageParams, storage } from '#/core/session';
import { readCodeText } from './codeText';
import type { PictureInfo } from './reading';

/** Pages that the client's own codes open. */
const pages: Record<string, PageName | undefined> = {
  '/userinfo': 'TemperatureAddPage',
  '/fixpoint': 'CreateFixPointInspectionPage',
};

interface Scanned {
  scanStr: string;
  pictureInfo?: PictureInfo;
}

/** Replaces the scanner with the page that a code names, and passes on the scanner's parameters. */
export function dispatch(navigation: MaybeNavigator, { scanStr, pictureInfo }: Scanned, params: PageParams = {}): void {
  const { path, fields } = readCodeText(scanStr);
  const page = Object.hasOwn(pages, path) && pages[path];
  // If the page is missing, show the text: the scanner would stay open but read no other code.
  if (page && Object.hasOwn(storage.screens, page))
    storage.replaceNext(navigation, page, { scanResult: fields, localParams: { ...params, pictureInfo } });
  else storage.replaceNext(navigation, 'ScanNoResultPage', { scanStr });
}
