import { QC_STATE_STAGED } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { formKey } from '#/platform/storage/interruptedForm';
import { getRecord, recordKeys, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import type {
  MeasurementBaseInfo,
  MeasurementBill,
  MeasurementBody,
  MeasurementItemRecord,
} from '#/services/measurement';
import { isUnanswered } from '#/services/transport/RequestError';

/** A bill with the changes that the server has not heard of; of one that was begun without it that is all. */
export interface OpenedBill extends MeasurementBill {
  unsent?: MeasurementBody;
  /** Items as they were measured here, which the server can't take any more: somebody else has submitted the bill. */
  notTaken?: MeasurementItemRecord[];
}

/** The browser edition keeps nothing that nobody would send. */
export const staysHere = (error: unknown): boolean => !isWebClient() && isUnanswered(error);

/** A bill that the server has never heard of is named by the key under which it will arrive there. */
const OWN = '_';
export const isOnlyHere = (id: Id): boolean => String(id).startsWith(OWN);
export const keyOf = (id: Id): string => String(id).slice(OWN.length);

const prefix = () => `${formKey.current()}_measurementBill_`;

/** Records take the place of those of the same items. */
export const withRecords = (
  items: readonly MeasurementItemRecord[] = [],
  records: readonly MeasurementItemRecord[] = [],
): MeasurementItemRecord[] =>
  items.map((item) => ({ ...item, ...records.find(({ itemId }) => sameId(itemId, item.itemId)) }));

/** Two changes of a bill as one: of an item that both name the later record counts. */
export const together = (earlier: MeasurementBody = {}, later: MeasurementBody = {}): MeasurementBody => {
  const isLater = ({ itemId }: MeasurementItemRecord) => later.records?.some((one) => sameId(one.itemId, itemId));
  const records = [...(earlier.records ?? []).filter((record) => !isLater(record)), ...(later.records ?? [])];
  const baseInfo = { ...earlier.baseInfo, ...later.baseInfo };
  const stateInfo = { ...earlier.stateInfo, ...later.stateInfo };
  return {
    ...(Object.keys(baseInfo).length && { baseInfo }),
    ...(Object.keys(stateInfo).length && { stateInfo }),
    ...(records.length && { records }),
  };
};

/** Lays a change over a bill, as the server does: what is not named stays. */
export const withChange = (
  { inspectionInfo: before, ...bill }: OpenedBill,
  { baseInfo = {}, stateInfo = {}, records = [] }: MeasurementBody = {},
): OpenedBill => {
  const { items: wanted, ...place } = baseInfo;
  const { inspectionId: _id, ...state } = stateInfo;
  const known = (itemId: Id) => before.items?.find((item) => sameId(item.itemId, itemId));
  const items = wanted?.map((item) => known(item.itemId) ?? { ...item, isOk: null }) ?? before.items;
  return { ...bill, inspectionInfo: { ...before, ...place, ...state, items: withRecords(items, records) } };
};

/** Bills that are measured where there is no network. They belong to one person in one project. */
export const billsHere = {
  load: (id: Id): Promise<OpenedBill | null> => getRecord<OpenedBill>(prefix() + id),
  keep: (bill: OpenedBill): Promise<void> => setRecord(prefix() + bill.inspectionInfo.id, bill),
  drop: (id: Id): Promise<void> => removeRecord(prefix() + id),

  all: async (): Promise<OpenedBill[]> => {
    const own = prefix();
    const keys = (await recordKeys()).filter((key) => key.startsWith(own));
    const bills = await Promise.all(keys.map((key) => getRecord<OpenedBill>(key)));
    return bills
      .filter((bill) => bill !== null)
      .sort((a, b) => (b.inspectionInfo.updateTime ?? 0) - (a.inspectionInfo.updateTime ?? 0));
  },

  /** Begins a bill; `key` names it for the server, which may have heard of it although no answer came. */
  async begin(baseInfo: MeasurementBaseInfo, key: string): Promise<Id> {
    const id = OWN + key;
    const { items, ...place } = baseInfo;
    await billsHere.keep({
      inspectionInfo: {
        ...place,
        id,
        qcState: QC_STATE_STAGED,
        inspectionType: 'inspection',
        creatorId: storage.loadTenant(),
        creatorName: storage.loadUserInfo()?.accountInfo?.name,
        updateTime: Date.now(),
        items: items?.map((item) => ({ ...item, isOk: null })),
      },
      progressInfos: [],
      unsent: { baseInfo },
    });
    return id;
  },

  change: (bill: OpenedBill, body: MeasurementBody): Promise<void> => {
    const { inspectionInfo, ...rest } = withChange(bill, body);
    const unsent = together(bill.unsent, body);
    return billsHere.keep({ ...rest, inspectionInfo: { ...inspectionInfo, updateTime: Date.now() }, unsent });
  },
};
