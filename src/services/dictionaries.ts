import type { Id } from '#/core/ids';
import { type DictEntry, dictQueryFlatJson } from './api/dictionaries';
import type { JsonReply } from './transport/request';

export * from './api/dictionaries';

/** The specialties that forms offer. */
export const getPmbasicSpecialty = (tenantId?: Id): Promise<JsonReply<DictEntry[]> | null | undefined> =>
  dictQueryFlatJson('SpecialtyDict', {}, tenantId);
