import type { DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { PageTypeName } from '#/preview/pageTypes';
import type { DocVersion } from '#/services/documents';

/** What both pages are opened with. */
export interface OfflineFileParams {
  type?: 'MODEL' | 'DRAWING';
  /** "模型文件" or "图纸文件". */
  dataType?: string;
  /** For what files open. */
  pageType?: PageTypeName;
  /** Offers all files, to download them. */
  isDownloadPage?: boolean;
  /** Shows what is on the device. */
  downloadedPage?: boolean;
}

export interface ChooserParams extends OfflineFileParams {
  docType: DocType;
  baseUrl?: string;
  version?: DocVersion;
  versionList?: readonly DocVersion[];
  /** The opened folder; 0 or nothing is the top. */
  fileId?: Id;
  fileName?: string;
}

/** The one from which forms take drawings and models: what is downloaded has to be there, too. */
export const latestOf = (versions: readonly DocVersion[]): DocVersion | undefined =>
  versions.find(({ released }) => released) ?? versions[0];

export const versionTitle = ({ versionName = '', released }: DocVersion): string =>
  released ? `${versionName}${t('(封版)')}` : versionName;
