import type { DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { PageTypeName } from '#/preview/pageTypes';
import type { DocVersion } from '#/services/documents';

/** The parameters of both pages. */
export interface OfflineFileParams {
  type?: 'MODEL' | 'DRAWING';
  /** "模型文件" or "图纸文件". */
  dataType?: string;
  /** The purpose for which the files are opened. */
  pageType?: PageTypeName;
  /** Shows all files, for download. */
  isDownloadPage?: boolean;
  /** Shows the files on the device. */
  downloadedPage?: boolean;
}

export interface ChooserParams extends OfflineFileParams {
  docType: DocType;
  baseUrl?: string;
  version?: DocVersion;
  versionList?: readonly DocVersion[];
  /** The open folder. 0 or undefined for the top level. */
  fileId?: Id;
  fileName?: string;
}

/** The version from which forms take drawings and models, and so the one to download. */
export const latestOf = (versions: readonly DocVersion[]): DocVersion | undefined =>
  versions.find(({ released }) => released) ?? versions[0];

export const versionTitle = ({ versionName = '', released }: DocVersion): string =>
  released ? `${versionName}${t('(封版)')}` : versionName;
