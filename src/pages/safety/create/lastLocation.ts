import type { CreateInfo } from '#/bills';
import { LocalDataCacheModule } from '#/core/kept/localDataCache';
import { type Coded, siteAreas } from '#/forms/requests';
import { SITE } from './usualPeople';

const keep = ['safety', 'location'] as const;

export const rememberLocation = (code?: string): void => {
  if (code) LocalDataCacheModule.setModuleData(...keep, code);
};

/**
 * A new bill begins at the location that the opener of the page has `named`, else at that of the last one; a building is
 * part of the site itself.
 */
export const locationOf = (
  { id, addressCode, addressName, buildingId }: CreateInfo['bill'],
  named?: string,
): Coded | undefined => {
  if (addressCode) return { code: addressCode, name: addressName };
  if (id !== undefined) return undefined;
  const likely = buildingId ? SITE : !named && LocalDataCacheModule.getModuleData(...keep, '');
  return siteAreas().find(({ code, name }) => code === likely || (!buildingId && name === named));
};
