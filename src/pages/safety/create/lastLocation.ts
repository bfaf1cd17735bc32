import type { CreateInfo } from '#/bills';
import { SITE } from '#/bills/create';
import { LocalDataCacheModule } from '#/core/kept/localDataCache';
import type { Coded } from '#/forms/requests';
import { siteAreas } from '#/services/safety';

const keep = ['safety', 'location'] as const;

export const rememberLocation = (code?: string): void => {
  if (code) LocalDataCacheModule.setModuleData(...keep, code);
};

/**
 * The initial location of a new bill: the one that the opener of the page has `named`, otherwise the last one. A
 * building always belongs to the site itself.
 */
export const initialLocation = (
  { id, addressCode, addressName, buildingId }: CreateInfo['bill'],
  named?: string,
): Coded | undefined => {
  if (addressCode) return { code: addressCode, name: addressName };
  if (id !== undefined) return undefined;
  const likely = buildingId ? SITE : !named && LocalDataCacheModule.getModuleData(...keep, '');
  return siteAreas.find(({ code, name }) => code === likely || (!buildingId && name === named));
};
