/*
 * Answers list requests from bills already at hand, by the query text that would otherwise go to
 * the server. Query splits that text into names and values, selectBills turns them into tests that
 * a bill must pass together, and pageOf cuts one page out of the result. The tests about people
 * compare ids with the member id in storage, so the same bills and query can give another user a
 * different list. Order is left as given, so sorting belongs before the paging.
 */
import {
  QC_STATE_DELAYED,
  QC_STATE_DELAYED_UNREVIEWED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
} from '#/core/constants';
import { toDate } from '#/core/date';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { BillInfo, BillPersonEntry } from '#/services/bills';

/** The parameters of a query. Each name may occur several times. */
export class Query {
  private readonly values: [name: string, value: string][];

  constructor(text: string) {
    // The text is split before it is decoded, so an encoded & or = inside a value does not break
    // its pair.
    this.values = text
      .split('&')
      .filter(Boolean)
      .map((pair) => {
        const [name = '', value = ''] = pair.split('=').map(decodeURIComponent);
        return [name, value];
      });
  }

  /**
   * Empty values are left out, so "qcState=" sets no condition, just as if the name were missing.
   */
  all = (...names: string[]): string[] =>
    this.values.flatMap(([name, value]) => (names.includes(name) && value ? [value] : []));
  /** Ids are joined by commas in one text. */
  ids = (name: string): string[] => this.all(name).flatMap((text) => text.split(','));
  /**
   * Takes the first value of the name. "page=0" stays 0 and does not fall back, because the value
   * is still the text "0" here.
   */
  number = (name: string, fallback: number): number => Number(this.all(name)[0] ?? fallback);
}

/** A bill with the additional fields of the server's lists. */
interface Listed extends BillInfo {
  isCc?: boolean;
  /** The task for which a patrol was made. */
  taskItemId?: Id;
}

export const isMe = (id?: Id) => sameId(id, storage.getMemberId());
const namesMe = (people: readonly BillPersonEntry[] = []): boolean =>
  people.some(({ userId, userIdTo }) => isMe(userId) || isMe(userIdTo));

/**
 * Whether the user can request a bill without a trace. The server notes when each person named on a bill opens it for
 * the first time.
 */
export const wasOpened = (bill: Listed): boolean => {
  const { reviewers = [], reviewAssignmentUsers = [], assignmentUsers = [], notificationUsers = [] } = bill;
  const people = [...reviewers, ...reviewAssignmentUsers, ...assignmentUsers, ...notificationUsers];
  // People are tested one at a time, so that the browse time belongs to the same entry as the id.
  // A user who has opened a bill as reviewer but is also listed unopened under notifications still
  // has news.
  const isNews = people.some((person) => namesMe([person]) && !person.firstBrowseTime);
  return !isNews && !(isMe(bill.responsibleUserId) && !bill.responsibleUserFirstBrowseTime);
};

/** The server's states of overdue bills, and the states in which these bills actually are. */
const lateStates: Record<string, string> = {
  [QC_STATE_DELAYED]: QC_STATE_UNRECTIFIED,
  [QC_STATE_DELAYED_UNREVIEWED]: QC_STATE_UNREVIEWED,
};
const stateOf = ({ qcState }: Listed): string => lateStates[qcState] ?? qcState;

/**
 * An overdue bill is found under its own state and under the one it is actually in: a bill in
 * QC_STATE_DELAYED_UNREVIEWED also matches QC_STATE_UNREVIEWED. Asking for QC_STATE_DELAYED finds
 * both kinds of overdue bills.
 */
const isInState = (bill: Listed, state: string): boolean => {
  if (state === QC_STATE_DELAYED) return bill.qcState in lateStates;
  return bill.qcState === state || stateOf(bill) === state;
};

const isMine = ({ creatorId }: Listed) => isMe(creatorId);
const isCopied = ({ isCc, notificationUsers }: Listed) => Boolean(isCc) || namesMe(notificationUsers);
const rectifies = ({ responsibleUserId, assignmentUsers }: Listed) =>
  isMe(responsibleUserId) || namesMe(assignmentUsers);
/** If all named reviewers have to review a bill, its creator cannot do so in their place. */
const reviews = ({ reviewers = [], reviewAssignmentUsers = [], multiReview, creatorId }: Listed) =>
  namesMe([...reviewers, ...reviewAssignmentUsers].filter(({ reviewed }) => !reviewed)) ||
  (!multiReview && isMe(creatorId));
/**
 * Goes by the actual state, so overdue bills still wait for the user. Reviewers who have already
 * reviewed no longer count.
 */
const waitsForMe = (bill: Listed) =>
  (stateOf(bill) === QC_STATE_UNRECTIFIED && rectifies(bill)) ||
  (stateOf(bill) === QC_STATE_UNREVIEWED && reviews(bill));

/**
 * Tests by the value of the "sources" parameter. A name that is not listed here selects nothing by
 * itself.
 */
const sources: Record<string, (bill: Listed) => boolean> = {
  MINE: isMine,
  CC: isCopied,
  REVIEWER: waitsForMe,
  OTHER: (bill) => !isMine(bill) && !isCopied(bill),
  RECTIFICATION_NOTICE: ({ rectificationNotices = [] }) => rectificationNotices.length > 0,
};

const textsOf = ({ description, code, segmentName, buildingName, floorName, roomName, ...bill }: Listed) => [
  description,
  code,
  segmentName,
  buildingName,
  floorName,
  roomName,
  bill.addressName,
  bill.qualityCheckpointName,
  bill.elementName,
  bill.lurkingPerilTypeName,
  ...(bill.lurkingPerilItems ?? []).map(({ name }) => name),
];

/** Selects the bills for the request of a list, as the server does. */
export const selectBills = (bills: readonly Listed[], query: Query): Listed[] => {
  const keywords = query.all('keywords')[0];
  const [wanted, modules] = [query.all('sources'), query.all('moduleSources')];
  const [states, practiceStates] = [query.all('qcState'), query.all('practiceQcStates')];
  // A bound without a usable date stays open: 0 at the start, Infinity at the end.
  const [from = 0, until = Infinity] = ['startDate', 'endDate'].map((name) =>
    toDate(query.all(name)[0] ?? '')?.getTime(),
  );
  // Practice bills go by practiceQcStates if the query has any, and by qcState otherwise.
  const statesFor = ({ inspectionType }: Listed) =>
    inspectionType === 'practice' && practiceStates.length ? practiceStates : states;
  // Pairs the values that the query chose with those that a bill has. They are compared as text,
  // so the numeric id 12 matches "12" and the overdue flag matches "true" or "false".
  const choices: [chosen: readonly string[], valuesOf: (bill: Listed) => unknown[]][] = [
    [query.all('inspectionTypes', 'inspectionType'), ({ inspectionType }) => [inspectionType]],
    [query.all('qualityCheckpointId'), ({ qualityCheckpointId }) => [qualityCheckpointId]],
    [query.all('qualityCheckpointName'), ({ qualityCheckpointName }) => [qualityCheckpointName]],
    [query.all('safetyCheckpointId'), ({ lurkingPerilItems = [] }) => lurkingPerilItems.map(({ id }) => id)],
    [query.ids('segments'), ({ segmentId }) => [segmentId]],
    [query.ids('buildingIds'), ({ buildingId }) => [buildingId]],
    [query.all('constructionCompanyId'), ({ constructionCompanyId }) => [constructionCompanyId]],
    [query.all('flawLevels'), ({ flawLevel }) => [flawLevel]],
    [query.all('lurkingPerilTypes'), ({ lurkingPerilTypeCode }) => [lurkingPerilTypeCode]],
    [query.all('delay'), ({ qcState }) => [qcState in lateStates]],
    [query.all('taskItemId'), ({ taskItemId }) => [taskItemId]],
  ];
  // Conditions without values drop out here. Of the rest a bill must meet all, each by any one of
  // its values.
  const made = choices.filter(([chosen]) => chosen.length);
  // Sources and module sources are alternatives: one match in either is enough, and rectification
  // assignments pass without any. The time range includes its start but not its end, and a bill
  // without updateTime counts as 0, so a later start date excludes it.
  const tests: ((bill: Listed) => boolean)[] = [
    (bill) => made.every(([chosen, valuesOf]) => valuesOf(bill).some((value) => chosen.includes(String(value)))),
    (bill) => !statesFor(bill).length || statesFor(bill).some((state) => isInState(bill, state)),
    (bill) =>
      !(wanted.length || modules.length) ||
      !!bill.isRectificationAssignment ||
      wanted.some((source) => sources[source]?.(bill)) ||
      modules.some((source) => source === bill.sourceModuleCode),
    ({ updateTime = 0 }) => updateTime >= from && updateTime < until,
    (bill) => !keywords || textsOf(bill).some((text) => text?.includes(keywords)),
  ];
  return bills.filter((bill) => tests.every((test) => test(bill)));
};

/** One page of a list in the format of the server. The first page is 0. */
export const pageOf = <Entry>(entries: readonly Entry[], query: Query) => {
  // With 25 entries and size 10, page 2 holds entries 20 to 24, totalPages is 3 and last is true.
  // An empty list has 0 pages, and its page 0 is both first and last.
  const [page, size] = [query.number('page', 0), query.number('size', 10)];
  const content = entries.slice(page * size, (page + 1) * size);
  const totalPages = Math.ceil(entries.length / size);
  return {
    content,
    totalElements: entries.length,
    totalPages,
    first: page === 0,
    last: page + 1 >= totalPages,
    size,
    numberOfElements: content.length,
  };
};
