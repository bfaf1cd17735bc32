import { readSettings } from '#/core/readSettings';
import { storage } from '#/core/session';

/** A member of a stored record, compared with a group of the request's pattern (0 is the whole match). */
export interface KeyRecord {
  index: number;
  dataKey: string;
}

/** Lets one stored reply answer other requests. */
export interface Mapping {
  urlRegs?: string[];
  /** Whether the answer is a list instead of one record. */
  retArray?: boolean;
  replaceKeys?: KeyRecord[];
  filterKeys?: KeyRecord[];
  multirecordKeys?: KeyRecord[];
  /** Dotted path of the member that is returned instead of the whole record. */
  dataFiled?: string;
}

/** A reply that a module needs offline. */
export interface OfflineDataSource {
  name: string;
  /** Request path; may hold placeholders. */
  dataUrl: string;
  method?: string;
  mappings?: Mapping[];
}

export interface ModuleSource extends OfflineDataSource {
  moduleName: string;
}

interface OfflineSettings {
  offlineDatas?: OfflineDataSource[];
  offlineVersion?: number;
}

/** The data that the modules of the current project need offline. Settings for newer clients are left out. */
export const moduleOfflineData = (): ModuleSource[] =>
  Object.values(storage.loadAuthority('availableModules')?.items[0] ?? {}).flatMap(({ name, extData }) => {
    const { offlineDatas = [], offlineVersion = 0 } = readSettings<OfflineSettings>(extData);
    if (offlineVersion > storage.offlineVersion) return [];
    return offlineDatas.map((source) => ({ ...source, moduleName: name }));
  });
