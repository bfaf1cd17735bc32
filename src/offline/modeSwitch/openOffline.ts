import { processUrlParams } from '#/core/constants';
import type { Id } from '#/core/ids';
import { namedPage } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { worksOffline } from '#/transport/network/connection';
import { type ClientDemand, checkClient } from '../checkClient';
import { loadSubDataMaping } from '../storedReplies';
import type { Rights } from './rights';

interface OfflinePage {
  enable?: boolean;
  /** Path of one of the client's own web pages, with placeholders. */
  localUrl?: string;
  /** Name of the page to open. */
  type?: string;
  params?: Record<string, unknown>;
}

type ModuleDemand = ClientDemand & { offline?: OfflinePage };

interface Entry {
  moduleCode?: string;
  name?: string;
  id?: Id;
}

/** The offline store is a layer below the pages, so the start of the client assigns this. */
export const modeSwitchSlots = {
  /** Address of the folder with the client's own web pages, ending in "/". */
  loadLocalPath: (): string => './lib/',
};

/** Opens the page that a module has for offline work. Returns false if the entry opens as usual. */
export const onOfflinePress = (entry: Entry, navigation: MaybeNavigator, rights: Rights): boolean => {
  const { moduleCode, name, id } = entry;
  if (isWebClient() || !worksOffline() || !moduleCode) return false;
  const demand: ModuleDemand = rights.getModuleInfoByCode(moduleCode)?.extData ?? {};
  if (!checkClient(demand, true)) return true;
  const { enable, localUrl, type, params } = demand.offline ?? {};
  if (!enable || !type) return false;
  const source = localUrl ? { source: { uri: `${modeSwitchSlots.loadLocalPath()}${processUrlParams(localUrl)}` } } : {};
  loadSubDataMaping(true);
  storage.pushNext(navigation, namedPage(type), { title: name || ' ', menuId: id, moduleCode, ...source, ...params });
  return true;
};
