import type { Id } from '#/core/ids';
import type { JsonReply } from '#/transport/request';
import { type DictEntry, dictQueryFlatJson } from './api';

export * from './api';

export const loadSafetyLurkingPerilTypeDict = (dictionary = 'SafetyLurkingPerilTypeDict') =>
  dictQueryFlatJson(dictionary);
export const loadSafetyLurkingPerilAddressDict = () => dictQueryFlatJson('SafetyLurkingPerilAddressDict');

/** The specialties that forms offer. */
export const getPmbasicSpecialty = (tenantId?: Id): Promise<JsonReply<DictEntry[]> | null | undefined> =>
  dictQueryFlatJson('SpecialtyDict', {}, tenantId);
