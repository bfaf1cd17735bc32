import type { Id } from '#/core/ids';
import { type DictEntry, dictQueryFlatJson } from './api/dictionaries';
import { OfflineStateUtil } from './network';
import type { JsonReply } from './request';

export * from './api/dictionaries';

type SpecialtyList = JsonReply<DictEntry[]> | null | undefined;

/** The master data downloaded for offline use; the offline store stands above the services and fills this in. */
export const masterDataSlots: { getSpecialList(): Promise<SpecialtyList> } = { getSpecialList: async () => null };

/** The specialties that forms offer. */
export const getPmbasicSpecialty = async (tenantId?: Id): Promise<SpecialtyList> =>
  OfflineStateUtil.isOnLine() ? dictQueryFlatJson('SpecialtyDict', {}, tenantId) : masterDataSlots.getSpecialList();
