/*
 * Describes what the search covers: for each feature, how its records are found, which event makes
 * the results stale, and which card shows them. `loadFound` calls `load` and reads the rights of
 * `moduleCode`, and `SearchResult` then spreads the result of `cardProps` into the card. Features
 * whose server searches by keywords use `byServer`, or pass on a function that already returns a
 * page. The others go through `searchByWords`, which loads the list and compares the words here.
 * Those searches are created once with this module, so each keeps its latest matches between
 * calls.
 */
import { formatDate } from '#/core/date';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import type { AnyTopic } from '#/platform/events';
import { MY_TO_DO_LIST } from '#/records/todo';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { getMaximumSegments } from '#/services/buildings';
import { getFixPointInspectionPageList } from '#/services/fixedPoints';
import { getInspectionForms, getInspectionFormTypes } from '#/services/inspectionForms';
import { ENTRY_RECORDS_CHANGED, searchEquipmentData } from '#/services/materials/entryRecords';
import { searchMeasurementInventoryFuzzyMatchResults } from '#/services/measurement';
import { getPatrols } from '#/services/patrols';
import { searchQualityData } from '#/services/quality';
import { safetyRequests } from '#/services/safety';
import { getConstructionLogList, UPDATE_CONSTRUCTION_LOG_LIST } from '#/services/siteRecords/constructionLogs';
import { type Page, pageOf } from '#/transport/ask';
import { type JsonReply, requireData } from '#/transport/request';
import { searchByWords } from './searchByWords';

/**
 * Pages count from 0: the short list of results asks for page 0 with size 3.
 */
type Load<T> = (projectId: Id, keywords: string, page: number, size: number) => Promise<T>;

/** The records of one feature, as a part of the search. */
export interface SearchPart {
  /**
   * Shown through `t` as the heading, and also used as a key: `SearchResult` reports its count
   * under this title and hands it to the page with all results. Two parts therefore must not share
   * one.
   */
  title: string;
  /** The module whose rights decide which actions the cards offer. */
  moduleCode: string;
  /**
   * A rejection with status 403 counts as no results; with any other error the part shows a
   * failure with a retry.
   */
  load: Load<Page<Found>>;
  /** The event after which the results have to be loaded again. */
  changed: AnyTopic;
  /** The registered name of the feature's own card. Clients without this card skip the part. */
  card: string;
  /**
   * Must return the props under the names that this card expects, since they reach it unchecked as
   * a plain `object`.
   */
  cardProps: (record: Found, keywords: string) => object;
  /** The page that shows all results. By default, the one of this search. */
  more?: PageName;
}

/**
 * The parts have different record types, so the common type names just the field that is used for
 * all of them.
 */
interface Found {
  /**
   * Serves as the React key of the card, so it has to differ between the records of a page.
   */
  id?: Id;
}

/**
 * For cards that take a list row instead of a bare record. The key must be a string: id 7 gives `{
 * item: { key: '7', value } }`.
 */
const asRow = (value: Found) => ({ item: { key: String(value.id), value } });

/**
 * Adapts a request that answers with a JSON reply to the `Load` of a part. The arguments pass
 * through unchanged, so the request must take project, keywords, page and size in this order.
 */
const byServer =
  (search: Load<JsonReply<Page<Found>> | undefined>): Load<Page<Found>> =>
  async (...asked) => {
    return pageOf(requireData(await search(...asked)));
  };

/** Forms can only be listed by type and section. */
const allForms = async (projectId: Id) => {
  // Neither list depends on the other, so they are loaded together. Both are needed before the
  // first form can be requested.
  const [types, segments] = await Promise.all([getInspectionFormTypes(), getMaximumSegments(projectId)]);
  // One request for each pair of type and section, all started at once: 3 types and 4 sections
  // make 12. A null answer counts as no forms. Each form gets the name of its type, because the
  // word search below compares `typeName`.
  const lists = types.flatMap((type) =>
    segments.map(async ({ id = '' }) =>
      ((await getInspectionForms(projectId, type.id, id)) ?? []).map((form) => ({ ...form, typeName: type.name })),
    ),
  );
  // A single failed request rejects the whole list. The result is passed on without `last` or
  // `totalPages`, so `searchByWords` takes it for the only page and does not ask again within the
  // same search.
  return (await Promise.all(lists)).flat();
};

/**
 * Values joined in one template, such as building and floor, can be found by a word that spans
 * both, like `1号楼-3层`. Values listed separately are divided by a line break, which no search word
 * can contain.
 */
export const searchParts: readonly SearchPart[] = [
  {
    title: '质检问题',
    moduleCode: 'Tellan_Integration_Quality_Manage_For_Mobile',
    changed: RECORDS_CHANGED,
    load: byServer(searchQualityData),
    card: 'QualityOfflineListItem',
    cardProps: asRow,
    more: 'QualitySearchPage',
  },
  {
    title: '安全隐患',
    moduleCode: 'Tellan_Integration_Safety_Manage_For_Mobile',
    changed: RECORDS_CHANGED,
    load: byServer(safetyRequests.search),
    card: 'SafetyOfflineListItem',
    cardProps: asRow,
    more: 'SafetySearchPage',
  },
  {
    title: '公司巡检',
    moduleCode: 'Tellan_Project_Patrol_Inspection_For_Mobile',
    changed: MY_TO_DO_LIST,
    load: searchByWords(
      (projectId, asked) => getPatrols(projectId, { ...asked }),
      ({ description, buildingName, floorName, responsibleUserName, constructionCompanyName, ...patrol }) => [
        description,
        `${buildingName}-${floorName}`,
        patrol.qualityCheckpointName,
        patrol.otherCheckItemName,
        responsibleUserName,
        constructionCompanyName,
      ],
    ),
    card: 'GroupListCellView',
    // This card also needs an index. It is 0 for each record, so it says nothing about the place
    // in the results.
    cardProps: (value) => ({ ...asRow(value), index: 0 }),
  },
  {
    title: '定点巡视',
    moduleCode: 'Tellan_Patrol_Record_For_Mobile',
    changed: MY_TO_DO_LIST,
    load: searchByWords(
      async (projectId, asked) => requireData(await getFixPointInspectionPageList({ projectId, ...asked })),
      ({ name, pointTypeName, segmentName, treePathName, description }) => [
        name,
        pointTypeName,
        segmentName,
        treePathName,
        description,
      ],
    ),
    card: 'FixPointInspectionListCell',
    cardProps: (item) => ({ item }),
  },
  {
    title: '实测实量',
    moduleCode: 'Tellan_Integration_Measurement_Manage_For_Mobile',
    changed: RECORDS_CHANGED,
    load: byServer(searchMeasurementInventoryFuzzyMatchResults),
    card: 'MeasurementListItem',
    cardProps: (bill) => ({ bill }),
    more: 'MeasurementSearchPage',
  },
  {
    title: '停止点见证点',
    moduleCode: 'Tellan_Integration_InspectionForm_Manage_For_Mobile',
    changed: RECORDS_CHANGED,
    load: searchByWords(
      async (projectId) => ({ content: await allForms(projectId) }),
      ({ typeName, segmentName, building, position, nextCheckingProcedureName }) => [
        typeName,
        segmentName,
        `${building}_${position}`,
        nextCheckingProcedureName,
      ],
    ),
    card: 'InspectionFormListItem',
    cardProps: (form) => ({ form }),
  },
  {
    title: '材设清单',
    moduleCode: 'Tellan_Integration_Quality_Facility_For_Mobile',
    changed: ENTRY_RECORDS_CHANGED,
    load: searchEquipmentData,
    card: 'EquipmentRecordCell',
    // The only card here that is given the keywords as well.
    cardProps: (value, keywords) => ({ ...asRow(value), keywords }),
    more: 'EquipmentSearchPage',
  },
  {
    title: '施工日志',
    moduleCode: 'Tellan_Construction_Log_For_Mobile',
    changed: UPDATE_CONSTRUCTION_LOG_LIST,
    load: searchByWords(
      (projectId, asked) => getConstructionLogList({ projectId, ...asked }),
      ({ recordDate, weather, creatorName, segmentInfo, exitProblem, handleDescription, otherDescription }) => [
        formatDate(recordDate, 'yyyy-MM-dd'),
        weather,
        creatorName,
        segmentInfo?.name,
        exitProblem,
        handleDescription,
        otherDescription,
      ],
    ),
    card: 'ConstructionLogCard',
    cardProps: (record) => ({ record }),
  },
];
