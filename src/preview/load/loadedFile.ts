import { t } from '#/core/i18n';
import type { WebPageSource } from '#/platform/window/WebPage';

/** What a viewer needs to show a file. */
export interface LoadedFile {
  source: WebPageSource;
  /** Runs in the page once it has loaded. */
  injectedJS?: string;
  fileMeta?: FileMeta;
  /** The revision on show, whose trees and floors are its own. */
  revision?: number;
  /** Of a page that can change to another file in place. */
  viewToken?: string;
  /** The page comes from this device. */
  isLocal?: boolean;
}

export interface FileMeta {
  fileName?: string;
  /** The revision on show where it is older than the one asked for: what was downloaded. */
  olderRevision?: number;
  /** The version in which the file was last, where the latest one has lost it. */
  olderVersion?: string;
}

/** Nobody builds by an old drawing unawares: what is older than the newest says so. */
export const titleOf = ({ fileName = '', olderRevision, olderVersion }: FileMeta): string => {
  const version = olderVersion ? `（${olderVersion}）` : '';
  const revision = olderRevision ? t('（第{{revision}}版）', { revision: olderRevision }) : '';
  return fileName + version + revision;
};

/** A failure whose words are meant for the user. */
export class PreviewFailure extends Error {
  name = 'PreviewFailure';
}
