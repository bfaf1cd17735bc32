import { useEffect } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import {
  editSaveMeasurementInspection,
  type MeasurementBody,
  type MeasurementInfo,
  type MeasurementItemRecord,
} from '#/services/measurement';
import { RequestError } from '#/services/transport/request';
import { useRecords } from '#/widgets/lists/useRecords';
import { isMeasured } from '../judging';
import { MEASUREMENTS_CHANGED } from './changes';
import { loadBill } from './loadBill';
import { billsHere, isOnlyHere, type OpenedBill, staysHere, together, withRecords } from './onDevice';
import { makeShared } from './shared';

/** The bill that the user works on. Where the network has gone, he goes on measuring. */
const opened = makeShared<OpenedBill>();

export const showBill = opened.set;

/** Shows on all pages of a bill what has just been saved. */
export const keepRecords = (billId: Id, records: readonly MeasurementItemRecord[]): void => {
  const bill = opened.get();
  if (!bill || !sameId(bill.inspectionInfo.id, billId)) return;
  const items = withRecords(bill.inspectionInfo.items, records);
  opened.set({ ...bill, inspectionInfo: { ...bill.inspectionInfo, items } });
};

const openedBill = (billId?: Id): OpenedBill | undefined => {
  const bill = opened.get();
  return sameId(bill?.inspectionInfo.id, billId) ? bill : undefined;
};

/** The bill on which the user works, as it was saved last. */
export const savedBill = (billId?: Id): MeasurementInfo | undefined => openedBill(billId)?.inspectionInfo;

/** Saves a change on the server, with what it has missed; on this device while it cannot be reached. */
export async function saveChange(billId: Id, body: MeasurementBody): Promise<'server' | 'device'> {
  const here = await billsHere.load(billId);
  if (!isOnlyHere(billId)) {
    try {
      await editSaveMeasurementInspection(storage.loadProject(), billId, together(here?.unsent, body));
      if (here) await billsHere.drop(billId);
      return 'server';
    } catch (error) {
      if (!staysHere(error)) throw error;
    }
  }
  const bill = here ?? openedBill(billId);
  if (!bill) throw new RequestError(t('暂无网络，请稍后重试'));
  await billsHere.change(bill, body);
  return 'device';
}

/** Its items that have readings. */
export const measuredItems = (billId?: Id): MeasurementItemRecord[] =>
  savedBill(billId)?.items?.filter(({ measurementRecords = [] }) =>
    measurementRecords.some(({ areaRecords = [] }) => areaRecords.some(isMeasured)),
  ) ?? [];

/** A bill with its history, loaded again whenever one changes. */
export function useMeasurement(id: Id, projectId?: Id) {
  const { records, loading, error, retry, reload } = useRecords({
    load: async () => {
      const bill = await loadBill(projectId ?? storage.loadProject(), id);
      return bill && [bill];
    },
    query: { id, projectId },
    reloadOn: [MEASUREMENTS_CHANGED],
    keyOf: ({ inspectionInfo }) => String(inspectionInfo.id),
  });
  const [loaded] = records;
  useEffect(() => {
    if (loaded) opened.set(loaded);
  }, [loaded]);
  const shared = opened.use();
  // Without a network the bill stays in sight; one that is gone, or no longer open to the user, does not.
  const isGone = [403, 404].includes(Object(Object(error).response).status);
  const known = shared && sameId(shared.inspectionInfo.id, id) ? shared : loaded;
  const bill = isGone ? undefined : known;
  return { bill, error: bill ? undefined : error, retry, reload, isLoading: loading !== undefined };
}
