import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { withoutNulls } from '#/core/withoutNulls';
import { inOrder } from '#/platform/inOrder';
import type { BillInfo } from '#/services/bills';
import { type InspectionForm, inspectionFormPaths } from '#/services/inspectionForms';
import { patrolPath } from '#/services/patrols/api';
import { reachesServer } from '#/transport/network/connection';
import type { JsonReply } from '#/transport/request';
import { getData } from '#/transport/rest';
import { userFolder } from '../fileStore';
import { mayWorkOffline } from '../mode';
import { serverRequests } from '../projectQueues/serverRequests';
import { inventory, lists, patrols, places } from './addresses';
import { dataTypes, kindOf, type ListedBill } from './BillStore';
import { billSources } from './billSources';
import { infoIn } from './downloadBills';
import { Query, selectBills } from './selectBills';
import { PROCEDURES, shownBills } from './shownBills';

/** One after the other, since the user is at work on the same line. */
const turns = inOrder();

/**
 * Asks for what a list leaves out, unless it is here by then, so that its user can go on should he lose the network. The
 * answers are heard like those to whoever opens a record.
 */
const askAhead = (wanted: readonly { path: string; isHere: () => boolean }[]): void => {
  if (!wanted.length || !mayWorkOffline()) return;
  const { ask } = serverRequests();
  const owner = userFolder();
  void turns('ahead', async () => {
    for (const { path, isHere } of wanted) {
      if (userFolder() !== owner || !reachesServer()) return;
      if (isHere()) continue;
      await ask((options) => getData(path, {}, options)).catch((error) => logError('what a list leaves out', error));
    }
  });
};

const pathOf = (dataType: string, bill: Listed & { inspectionType?: string }): string => {
  const kind = kindOf(dataType);
  const projectId = storage.loadProject();
  return kind ? billSources[kind].detail(projectId, bill) : patrolPath(projectId, bill.inspectionType ?? '', bill.id);
};

type Listed = Pick<ListedBill, 'id' | 'updateTime'>;

const isHere = (dataType: string, { id, updateTime }: Listed): boolean => {
  const known = shownBills.detail(dataType, id);
  return known !== undefined && infoIn(known).updateTime === updateTime;
};

const detailsOf = (dataType: string, listed: readonly Listed[]) =>
  listed.map((bill) => ({ path: pathOf(dataType, bill), isHere: () => isHere(dataType, bill) }));

/**
 * Nothing has happened to it since it was handed in, so its list says all, and nobody reads that the user has opened it.
 * Measurements have their readings only on their own page.
 */
const isUntouched = (dataType: string, { commitTime, updateTime }: BillInfo): boolean =>
  dataType !== dataTypes.measurement && commitTime !== undefined && commitTime === updateTime;

const hearBills = (dataType: string, bills: readonly BillInfo[] = []): void => {
  shownBills.add(dataType, bills);
  const waiting = selectBills(bills, new Query('sources=REVIEWER'));
  for (const bill of waiting) {
    if (isUntouched(dataType, bill) && !isHere(dataType, bill))
      shownBills.open(dataType, bill.id, { inspectionInfo: bill, progressInfos: [] });
  }
  askAhead(detailsOf(dataType, waiting));
};

/** Of a place where nothing was checked yet, the list says all. */
const hearPlaces = (typeId: Id, segmentId: Id, forms: readonly InspectionForm[]): void => {
  const dataType = dataTypes.inspectionForms;
  shownBills.add(
    dataType,
    forms.map((form) => ({ ...form, typeId, segmentId })),
  );
  const procedures = {
    path: inspectionFormPaths.procedures(typeId),
    isHere: () => shownBills.detail(PROCEDURES, typeId) !== undefined,
  };
  const begun = forms.filter(({ state }) => state === 'doing');
  askAhead([procedures, ...detailsOf(dataType, begun)]);
};

type Hear = (groups: readonly string[], data: unknown) => void;

const openBill: Hear = ([, dataType = '', id = ''], data) => {
  if (Object(data).inspectionInfo) shownBills.open(dataType, id, data);
};

const listeners: [pattern: RegExp, hear: Hear][] = [
  ...lists.map((list): [RegExp, Hear] => [
    list,
    ([, dataType = ''], data) => hearBills(dataType, Object(data).content),
  ]),
  [new RegExp(`${inventory}/([^/]+)/detail$`), openBill],
  [new RegExp(`${patrols}/\\w+/([^/?]+)$`), openBill],
  [
    new RegExp(`${places}\\?(.*)$`),
    ([, , text = ''], data) => {
      const query = new Query(text);
      const [[typeId], [segmentId]] = [query.all('typeId'), query.all('segmentId')];
      if (typeId && segmentId && Array.isArray(data)) hearPlaces(typeId, segmentId, data);
    },
  ],
  [new RegExp(`${places}/([^/?]+)$`), ([, , id = ''], data) => shownBills.open(dataTypes.inspectionForms, id, data)],
  [
    /^\/statistic\/inspection\/types\/([^/]+)\/procedures$/,
    ([, id = ''], data) => shownBills.open(PROCEDURES, id, data),
  ],
];

/** Keeps in mind what lists and pages show, for whoever loses the network in front of them. */
export const hearReply = (path: string, { data }: JsonReply<unknown>): void => {
  // Downloads go on for a project that their user has left.
  const [, projectId] = /^\/\w+\/(\d+)\//.exec(path) ?? [];
  if (projectId && !storage.isCurrentProject(projectId)) return;
  for (const [pattern, hear] of listeners) {
    const groups = pattern.exec(path);
    if (groups) hear(groups, withoutNulls(data));
  }
};
