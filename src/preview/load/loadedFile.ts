import { t } from '#/core/i18n';
import type { WebPageSource } from '#/platform/window/WebPage';

/** What a viewer needs to show a file. */
export interface LoadedFile {
  source: WebPageSource;
  /** Script to run in the page after it has loaded. */
  injectedJS?: string;
  fileMeta?: FileMeta;
  /** The revision that is shown. Its trees and floors belong to it. */
  revision?: number;
  /** Token of a page that can load another file without being reloaded. */
  viewToken?: string;
  /** The page is served from this device. */
  isLocal?: boolean;
}

export interface FileMeta {
  fileName?: string;
  /** The revision shown, if it is older than the requested one because only that was downloaded. */
  olderRevision?: number;
  /** The last version that contained the file, if the latest one does not. */
  olderVersion?: string;
}

/** The title shows if a file is not the newest, so that nobody builds from an outdated drawing unnoticed. */
export const titleOf = ({ fileName = '', olderRevision, olderVersion }: FileMeta): string => {
  const version = olderVersion ? `（${olderVersion}）` : '';
  const revision = olderRevision ? t('（第{{revision}}版）', { revision: olderRevision }) : '';
  return fileName + version + revision;
};

/** An error whose message is meant for the user. */
export class PreviewFailure extends Error {
  name = 'PreviewFailure';
}
