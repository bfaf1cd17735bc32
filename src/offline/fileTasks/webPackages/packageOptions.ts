import type { ModuleRecord } from '#/core/records';

/** A web module that the device stores as an archive, so that it opens offline. */
export interface WebPackage {
  packageName: string;
  /** The name of a file beside the packages that contains the current version. */
  versionFile?: string;
  version?: string;
  /** The folder of the packages on the server. It may contain placeholders. */
  baseUrl?: string;
  extension?: string;
  /** Downloads the package from the object storage instead. */
  objectId?: string;
  noCache?: boolean;
}

/** The settings of a module for its page in such a package. */
export interface OfflineWebPage {
  enable?: boolean;
  /** Path of the page inside the package. */
  localUrl?: string;
  /** The client's page that shows web modules. */
  type?: string;
  params?: Record<string, unknown>;
  h5package?: WebPackage;
  /** If this is set, it must not be empty. */
  version?: string;
}

export type CompletePage = OfflineWebPage & Required<Pick<OfflineWebPage, 'localUrl' | 'type' | 'h5package'>>;

export const isComplete = (page?: OfflineWebPage): page is CompletePage =>
  Boolean(page?.enable && page.type && page.h5package && page.localUrl && page.version !== '');

export const pageOf = (module?: ModuleRecord): OfflineWebPage | undefined =>
  (module?.extData?.offlineH5 as OfflineWebPage | undefined) ?? undefined;
