import type { Id } from '#/core/ids';
import type { Page } from '#/services/api/projects';
import { searchEquipmentData } from '#/services/equipmentAcceptance';
import { searchMeasurementInventoryFuzzyMatchResults } from '#/services/measurement';
import { searchQualityData } from '#/services/quality';
import type { JsonReply } from '#/services/request';
import { safetyRequests } from '#/services/safety';

/** The records of one feature among which a search looks. */
export interface SearchPart {
  title: string;
  load: (projectId: Id, keywords: string, page: number, size: number) => Promise<JsonReply<Page<Found>> | undefined>;
  /** The feature's own card, by its registered name; a client without it does not ask. */
  card: string;
  cardProps: (record: Found, keywords: string) => object;
  /** Shows all that was found, page by page. */
  more: string;
}

export interface Found {
  id: Id;
}

const asRow = (value: Found) => ({ item: { key: String(value.id), value } });

export const searchParts: readonly SearchPart[] = [
  {
    title: '质检问题',
    load: searchQualityData,
    card: 'QualityOfflineListItem',
    cardProps: asRow,
    more: 'QualitySearchPage',
  },
  {
    title: '安全隐患',
    load: safetyRequests.search,
    card: 'SafetyOfflineListItem',
    cardProps: asRow,
    more: 'SafetySearchPage',
  },
  {
    title: '实测实量',
    load: searchMeasurementInventoryFuzzyMatchResults,
    card: 'MeasurementListItem',
    cardProps: (bill) => ({ bill }),
    more: 'MeasurementSearchPage',
  },
  {
    title: '材设清单',
    load: searchEquipmentData,
    card: 'EquipmentRecordCell',
    cardProps: (value, keywords) => ({ ...asRow(value), keywords }),
    more: 'EquipmentSearchPage',
  },
];
