import { useEffect } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { serverId } from '#/offline/forms/waitingForm';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import type { Written } from '#/services/bills/slots';
import type { MeasurementBody, MeasurementInfo, MeasurementItemRecord } from '#/services/measurement';
import { withChange } from '#/services/measurement/changes';
import { reachesServer } from '#/transport/network/connection';
import { RequestError } from '#/transport/request';
import { useRecords } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { isMeasured } from '../judging';
import { loadBill, type OpenedBill } from './loadBill';
import { sendMeasured } from './sendMeasured';
import { makeShared } from './shared';

/** The bill that the user works on. Where the network has gone, he goes on measuring. */
const opened = makeShared<OpenedBill>();

/** A page may have been opened before the server gave the bill its id. */
const isOf = (billId: Id | undefined, bill?: OpenedBill): boolean =>
  !!billId && !!bill && sameId(serverId(bill.inspectionInfo.id), serverId(billId));

const openedBill = (billId?: Id): OpenedBill | undefined => {
  const bill = opened.get();
  return isOf(billId, bill) ? bill : undefined;
};

/** It was submitted: nobody goes on with what was open. */
export const closeBill = (): void => opened.set(undefined);

/** The bill on which the user works, as it was saved last. */
export const savedBill = (billId?: Id): MeasurementInfo | undefined => openedBill(billId)?.inspectionInfo;

/** Saves a change on the server, or on this device while that cannot be reached. All pages of the bill show it at once. */
export async function saveChange(billId: Id, body: MeasurementBody): Promise<Written> {
  const bill = openedBill(billId) ?? (await loadBill(storage.loadProject(), billId));
  if (!bill) throw new RequestError(t('加载失败'));
  const reply = await sendMeasured(bill, body);
  opened.set(withChange(openedBill(billId) ?? bill, body));
  return reply;
}

/**
 * The bill as it is by now: somebody may have gone on measuring on another device. Where the server does not answer, what
 * the page shows is all there is.
 */
export async function presentBill(shown: OpenedBill): Promise<OpenedBill> {
  if (!reachesServer()) return shown;
  Toast.loading('', 60);
  const present = await loadBill(storage.loadProject(), shown.inspectionInfo.id).catch((error) =>
    logError('measurement', error),
  );
  Toast.hide();
  return present && reachesServer() ? present : shown;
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
    reloadOn: [RECORDS_CHANGED],
    keyOf: ({ inspectionInfo }) => String(inspectionInfo.id),
  });
  const [loaded] = records;
  useEffect(() => {
    if (loaded) opened.set(loaded);
  }, [loaded]);
  const shared = opened.use();
  // Without a network the bill stays in sight; one that is gone, or no longer open to the user, does not.
  const isGone = [403, 404].includes(Object(Object(error).response).status);
  const known = isOf(id, shared) ? shared : loaded;
  const bill = isGone ? undefined : known;
  return {
    bill,
    /** Until somebody has answered, the bill may be from before, and decides nothing. */
    isPresent: Boolean(loaded || error),
    error: bill ? undefined : error,
    retry,
    reload,
    isLoading: loading !== undefined,
  };
}
