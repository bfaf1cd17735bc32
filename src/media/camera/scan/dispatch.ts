import type { PageName } from '#/core/pages';
import { type MaybeNavigator, type PageParams, storage } from '#/core/session';
import { readCodeText } from './codeText';
import type { PictureInfo } from './reading';

/** The pages that codes of the client itself lead to. */
const pages: Record<string, PageName | undefined> = {
  '/userinfo': 'TemperatureAddPage',
  '/fixpoint': 'CreateFixPointInspectionPage',
};

interface Scanned {
  scanStr: string;
  pictureInfo?: PictureInfo;
}

/** Puts the page that a code names in place of the scanner, with what the scanner was opened with. */
export function dispatch(navigation: MaybeNavigator, { scanStr, pictureInfo }: Scanned, params: PageParams = {}): void {
  const { path, fields } = readCodeText(scanStr);
  const page = Object.hasOwn(pages, path) && pages[path];
  // A scanner that nothing takes the place of would read no other code.
  if (page && Object.hasOwn(storage.screens, page))
    storage.replaceNext(navigation, page, { scanResult: fields, localParams: { ...params, pictureInfo } });
  else storage.replaceNext(navigation, 'ScanNoResultPage', { scanStr });
}
