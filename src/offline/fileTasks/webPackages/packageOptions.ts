import type { ModuleRecord } from '#/core/records';

/** A web module that the device keeps as an archive, so that it opens without a network. */
export interface WebPackage {
  packageName: string;
  /** Name of a file beside the packages that says which version is current. */
  versionFile?: string;
  version?: string;
  /** Folder of the packages on the server; may hold placeholders. */
  baseUrl?: string;
  extension?: string;
  /** Fetches the package from the object storage instead. */
  objectId?: string;
  noCache?: boolean;
}

/** What a module says of its page in such a package. */
export interface OfflineWebPage {
  enable?: boolean;
  /** Path of the page inside the package. */
  localUrl?: string;
  /** Page of the client that shows web modules. */
  type?: string;
  params?: Record<string, unknown>;
  h5package?: WebPackage;
  /** When given, it must not be empty. */
  version?: string;
}

export type CompletePage = OfflineWebPage & Required<Pick<OfflineWebPage, 'localUrl' | 'type' | 'h5package'>>;

export const isComplete = (page?: OfflineWebPage): page is CompletePage =>
  Boolean(page?.enable && page.type && page.h5package && page.localUrl && page.version !== '');

export const pageOf = (module?: ModuleRecord): OfflineWebPage | undefined =>
  (module?.extData?.offlineH5 as OfflineWebPage | undefined) ?? undefined;
