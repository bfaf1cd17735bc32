import type { Id } from '#/core/ids';
import { type QueryValues, queryPairs } from '#/transport/query';

/** The filter of a list of bills. An empty list does not filter. */
export interface BillFilter {
  inspectionTypes?: readonly string[];
  qcState?: readonly string[];
  practiceQcStates?: readonly string[];
  /** What the user has to do with the bill ("MINE", "CC", "REVIEWER"), or the module from which it was raised. */
  sources?: readonly string[];
  checkpointId?: Id;
  checkpointName?: string;
  segments?: readonly Id[];
  buildingIds?: readonly Id[];
  /** The range ends before `endDate`. */
  startDate?: string;
  endDate?: string;
  constructionCompanyId?: Id;
  flawLevels?: readonly string[];
  lurkingPerilTypes?: readonly string[];
  statsType?: string;
}

/** The service's names for the parameters of the checkpoint. */
export interface CheckpointNames {
  id: string;
  name: string;
  /** Lists are filtered by both parameters if both are known. */
  sendsBoth?: boolean;
}

const FROM_OUTSIDE_FIRMS = 'Tellan_ThirdPartyList_Mobile';

/** "0" means all. */
const chosen = (id?: Id): Id | undefined => (id && String(id) !== '0' ? id : undefined);

const repeated = (name: string, values: readonly string[] = []) =>
  values.flatMap((value) => queryPairs({ [name]: value }));

const joined = (ids: readonly Id[] = []): readonly Id[] | undefined => (ids.length ? ids : undefined);

export const checkpointQuery = (names: CheckpointNames, id?: Id, name?: string): QueryValues =>
  chosen(id) ? { [names.id]: id } : { [names.name]: name || undefined };

/** The query for one page of bills. The last changed bills come first. */
export const listQuery = (names: CheckpointNames, page: number, size: number, filter: BillFilter = {}): string =>
  [
    ...queryPairs({ sort: 'updateTime,desc', page, size }),
    ...queryPairs({
      ...(names.sendsBoth && checkpointQuery(names, undefined, filter.checkpointName)),
      ...checkpointQuery(names, filter.checkpointId, filter.checkpointName),
    }),
    ...repeated('inspectionTypes', filter.inspectionTypes),
    ...repeated('qcState', filter.qcState),
    ...repeated('practiceQcStates', filter.practiceQcStates),
    ...(filter.sources ?? []).flatMap((source) =>
      repeated(source === FROM_OUTSIDE_FIRMS ? 'moduleSources' : 'sources', [source]),
    ),
    ...queryPairs({
      segments: joined(filter.segments),
      buildingIds: joined(filter.buildingIds),
      startDate: filter.startDate,
      endDate: filter.endDate,
      constructionCompanyId: chosen(filter.constructionCompanyId),
    }),
    ...repeated('flawLevels', filter.flawLevels),
    ...repeated('lurkingPerilTypes', filter.lurkingPerilTypes),
    ...queryPairs({ statsType: filter.statsType || undefined }),
  ].join('&');
