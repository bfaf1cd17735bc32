import { QC_STATE_UNREVIEWED } from '#/core/constants';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { withoutNulls } from '#/core/withoutNulls';
import type { BillInfo } from '#/services/bills';
import { inspectionFormPaths } from '#/services/inspectionForms';
import { type MeasurementItemRecord, measurementPaths } from '#/services/measurement';
import { qualityRequests } from '#/services/quality/api';
import { safetyRequests } from '#/services/safety/api';
import { query } from '#/transport/query';
import { requireList } from '#/transport/request';
import { getData } from '#/transport/rest';
import type { Attachment } from '../../projectQueues/items/attachments';
import type { serverRequests } from '../../projectQueues/serverRequests';
import { storingRepliesIn } from '../../projectQueues/storingReplies';
import { Query, selectBills } from '../selectBills';
import type { BillCondition } from './BillJob';
import type { BillKind, ListedBill } from './BillStore';

export type Ask = ReturnType<typeof serverRequests>['ask'];

interface BillPage {
  content: (ListedBill | null)[] | null;
  totalPages?: number;
  totalElements?: number;
}

/** The size of a requested page. */
const PAGE = 30;

interface Source {
  /** The address of one page. Records that do not come in pages have a `load` function instead. */
  page?: (projectId: Id, page: number, size: number, condition: BillCondition) => string;
  load?: (ask: Ask, projectId: Id, owner: string) => Promise<ListedBill[]>;
  detail: (projectId: Id, bill: ListedBill) => string;
  /** What the user needs to continue a bill offline. Several bills may need the same. */
  further?: (projectId: Id, bill: ListedBill) => string[];
}

const ofService = ({ paths }: Pick<typeof qualityRequests, 'paths'>): Source => ({
  page: (projectId, page, size, { filter, startDate, endDate }) =>
    paths.list(projectId, page, size, { ...filter, startDate, endDate }),
  detail: (projectId, bill) => paths.detail(projectId, bill as unknown as BillInfo),
});

const answerOf = async <T>(ask: Ask, path: string): Promise<T> =>
  (await ask((options) => getData<T>(path, {}, { ...options, asSent: true }))).data;

const listIn = async <T>(answer: Promise<T[]>): Promise<T[]> => requireList({ data: await answer });

/** An empty reply, or the page of a proxy, does not mean that there are no bills. */
const askPage = async (ask: Ask, path: string): Promise<BillPage> => {
  const page = await answerOf<BillPage>(ask, path);
  if (Object(page).content === undefined) throw new Error(t('服务器返回的数据无法读取'));
  return page;
};

/** All forms of a project, and the data that are needed to create further ones. */
const loadForms: Source['load'] = async (ask, projectId, owner) => {
  const bring = storingRepliesIn(owner, { ask });
  const types = await listIn(bring<{ id: Id }[]>(inspectionFormPaths.types));
  const segments = await listIn(bring<{ id: Id; name?: string }[]>(`/pmbasic/projects/${projectId}/segments`));
  const forms: ListedBill[] = [];
  for (const { id: typeId } of types) {
    await bring(inspectionFormPaths.procedures(typeId));
    for (const { id: segmentId, name: segmentName } of segments) {
      const path = `${inspectionFormPaths.list(projectId)}?${query({ segmentId, typeId })}`;
      const listed = withoutNulls(await listIn(answerOf<ListedBill[]>(ask, path))) as ListedBill[];
      forms.push(...listed.map((form) => ({ ...form, typeId, segmentId, segmentName })));
    }
  }
  return forms;
};

/** How the bills of each kind are requested. */
export const billSources: Record<BillKind, Source> = {
  quality: ofService(qualityRequests),
  security: ofService(safetyRequests),
  measurement: {
    page: (projectId, page, size, { qcStates = [], startDate, endDate }) =>
      measurementPaths.list(projectId, page, size, qcStates, { startDate, endDate }),
    detail: (projectId, { id }) => measurementPaths.detail(projectId, id),
    further: (projectId, { id, qcState, items = [] }) => [
      ...(qcState === QC_STATE_UNREVIEWED ? [measurementPaths.begunReview(projectId, id)] : []),
      ...(items as MeasurementItemRecord[]).map(({ itemId }) => measurementPaths.item(itemId)),
    ],
  },
  inspectionForms: {
    load: loadForms,
    detail: (projectId, { id }) => inspectionFormPaths.detail(projectId, id),
  },
};

/** The number of bills that match the condition, so that no empty download starts. */
export const countBills = async (ask: Ask, kind: BillKind, projectId: Id, condition: BillCondition) => {
  const { page } = billSources[kind];
  if (!page) return (await listIn(answerOf<unknown[]>(ask, `/pmbasic/projects/${projectId}/segments`))).length;
  const { content, totalElements } = await askPage(ask, page(projectId, 0, 1, condition));
  return totalElements ?? content?.length ?? 0;
};

/** All bills that match the condition. A missing page is an error, because its bills would be missing on site. */
export const listBills = async (
  ask: Ask,
  kind: BillKind,
  projectId: Id,
  condition: BillCondition,
  owner: string,
): Promise<ListedBill[]> => {
  const { page, load } = billSources[kind];
  if (load) return load(ask, projectId, owner);
  const found = new Map<string, ListedBill>();
  let pages = 1;
  for (let index = 0; index < pages && page; index++) {
    const { content, totalPages = 1 } = await askPage(ask, page(projectId, index, PAGE, condition));
    pages = totalPages;
    // A bill that changes meanwhile moves to another page and may come twice.
    for (const bill of content ?? []) if (bill) found.set(String(bill.id), bill);
  }
  return [...found.values()];
};

/**
 * Stored bills that match the condition but are missing in the server's list. They have changed since, or are deleted.
 * If the condition has a state, the days are ignored: a bill of last month may have been closed today.
 */
export const outdatedBills = (
  { type, projectId, ...condition }: BillCondition & { type: BillKind; projectId: Id },
  copies: readonly ListedBill[],
  listed: readonly ListedBill[],
): ListedBill[] => {
  const ids = new Set(listed.map(({ id }) => String(id)));
  const others = copies.filter(({ id }) => !ids.has(String(id)));
  const { page } = billSources[type];
  if (!page) return others;
  const whenever = { ...condition, startDate: undefined, endDate: undefined };
  const query = new Query(page(projectId, 0, 1, whenever).split('?')[1] ?? '');
  const fitting = selectBills(others as unknown as BillInfo[], query) as unknown as ListedBill[];
  if (query.all('qcState', 'practiceQcStates').length) return fitting;
  const [from = 0, until = Infinity] = [condition.startDate, condition.endDate].map((day) =>
    toDate(day ?? '')?.getTime(),
  );
  return fitting.filter(({ updateTime }) => Number(updateTime) >= from && Number(updateTime) < until);
};

/** All photos and documents that a bill names, in any of its steps. */
export const filesIn = (detail: unknown): Attachment[] => {
  const files = new Map<string, Attachment>();
  const visit = (value: unknown): void => {
    if (!value || typeof value !== 'object') return;
    const { objectId, extension } = value as Attachment;
    if (typeof objectId === 'string' && objectId) files.set(objectId, { objectId, extension });
    for (const member of Object.values(value)) visit(member);
  };
  visit(withoutNulls(detail));
  return [...files.values()];
};
