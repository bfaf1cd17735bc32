import { holdsWords } from '../recordLists';
import { type Bill, isDelayed, names, rectifies, reviews } from './record';

/** The names of the checkpoint's query parameters in a service, and the checkpoints of a bill. */
export interface CheckpointNames {
  id: string;
  name: string;
  of: (bill: Bill) => { id?: unknown; name?: unknown }[];
}

const day = (text: string) => new Date(`${text}T00:00:00`).getTime();

/** Only its creator sees a draft. */
const isVisible = (bill: Bill, memberId: string) => bill.qcState !== 'staged' || String(bill.creatorId) === memberId;

/** Overdue bills still have to be rectified or reviewed, so they belong to both states. */
const isInState = (bill: Bill, state: string) => {
  if (state === 'delayed') return isDelayed(bill);
  if (state === 'delayedUnreviewed') return isDelayed(bill) && bill.qcState === 'unreviewed';
  return bill.qcState === state;
};

const sources: Record<string, (bill: Bill, memberId: string) => boolean> = {
  MINE: (bill, memberId) => String(bill.creatorId) === memberId,
  CC: (bill, memberId) => names(bill.notificationUsers, memberId),
  // Everyone who has to act, including people who have to rectify the bill.
  REVIEWER: (bill, memberId) =>
    (bill.qcState === 'unrectified' && rectifies(bill, memberId)) || reviews(bill, memberId),
  OTHER: (bill, memberId) => !['MINE', 'CC'].some((source) => sources[source]?.(bill, memberId)),
  RECTIFICATION_NOTICE: (bill) => bill.rectificationNotices.length > 0,
};

/** The texts that a search compares. */
const textsOf = (bill: Bill, checkpoint: CheckpointNames): unknown[] => [
  bill.description,
  bill.code,
  bill.segmentName,
  bill.addressName,
  [bill.buildingName, bill.floorName].join('-'),
  bill.elementName,
  bill.lurkingPerilTypeName,
  ...checkpoint.of(bill).map(({ name }) => name),
];

/**
 * The bills that match a query, the latest change first. Lists, counts and charts all use this function, so that their
 * numbers agree.
 */
export function selectBills(bills: Bill[], wanted: URLSearchParams, memberId: string, checkpoint: CheckpointNames) {
  const all = (name: string) => wanted.getAll(name).filter(Boolean);
  const ids = (name: string) => all(name).flatMap((text) => text.split(','));
  const oneOf = (values: string[], value: unknown) => !values.length || values.includes(String(value));

  const states = [...all('qcState'), ...all('practiceQcStates')];
  const from = wanted.get('startDate');
  const until = wanted.get('endDate');
  const name = wanted.get(checkpoint.name);
  const words = wanted.get('keywords');
  const tests: ((bill: Bill) => boolean)[] = [
    (bill) => isVisible(bill, memberId),
    (bill) => oneOf(all('inspectionTypes').concat(all('inspectionType')), bill.inspectionType),
    (bill) => !states.length || states.some((state) => isInState(bill, state)),
    (bill) =>
      !(all('sources').length || all('moduleSources').length) ||
      all('sources').some((source) => sources[source]?.(bill, memberId)) ||
      all('moduleSources').some((source) => source === bill.sourceModuleCode),
    (bill) => !all(checkpoint.id).length || checkpoint.of(bill).some((one) => oneOf(all(checkpoint.id), one.id)),
    (bill) => !name || checkpoint.of(bill).some((one) => one.name === name),
    (bill) => oneOf(ids('segments'), bill.segmentId),
    (bill) => oneOf(ids('buildingIds'), bill.buildingId),
    (bill) => oneOf(all('constructionCompanyId'), bill.constructionCompanyId),
    (bill) => oneOf(all('flawLevels'), bill.flawLevel),
    (bill) => oneOf(all('lurkingPerilTypes'), bill.lurkingPerilTypeCode),
    (bill) => !from || bill.updateTime >= day(from),
    (bill) => !until || bill.updateTime < day(until),
    (bill) => !words || holdsWords(textsOf(bill, checkpoint), words),
  ];
  return bills.filter((bill) => tests.every((test) => test(bill))).sort((a, b) => b.updateTime - a.updateTime);
}

const countedStates = ['staged', 'unrectified', 'unreviewed', 'delayed', 'reviewed', 'accepted'];

/** The number of bills in each state, and of those that wait for the member. */
export function countStates(bills: Bill[], wanted: URLSearchParams, memberId: string, checkpoint: CheckpointNames) {
  const found = selectBills(bills, wanted, memberId, checkpoint);
  const count = (query: string) => selectBills(found, new URLSearchParams(query), memberId, checkpoint).length;
  return [
    ...countedStates.map((qcState) => ({ qcState, count: count(`qcState=${qcState}`) })),
    {
      qcState: 'waitForTrack',
      count: count('qcState=unrectified&qcState=unreviewed&sources=MINE&sources=CC&sources=REVIEWER'),
    },
  ];
}
