import { useEffect } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { serverId } from '#/offline/waitingForms/findUnsentForm';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import type { Written } from '#/services/bills/slots';
import type { MeasurementBody, MeasurementInfo, MeasurementItemRecord } from '#/services/measurement';
import { withChange } from '#/services/measurement/changes';
import { presentPlace } from '#/services/tenant/place';
import { reachesServer } from '#/transport/network/connection';
import { RequestError } from '#/transport/request';
import { useRecords } from '#/widgets/lists/useRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { isMeasured } from '../judging';
import { loadBill, type OpenedBill } from './loadBill';
import { sendMeasured } from './sendMeasured';
import { makeShared } from './shared';

/** The bill on which the user is working. It stays available without a network. */
const opened = makeShared<OpenedBill>();

/** Compares the server ids, because the page may have been opened while the bill still had a local id. */
const isOf = (billId: Id | undefined, bill?: OpenedBill): boolean =>
  !!billId && !!bill && sameId(serverId(bill.inspectionInfo.id), serverId(billId));

const openedBill = (billId?: Id): OpenedBill | undefined => {
  const bill = opened.get();
  return isOf(billId, bill) ? bill : undefined;
};

/** Call this when the bill was submitted. */
export const closeBill = (): void => opened.set(undefined);

/** The current bill as it was last saved. */
export const savedBill = (billId?: Id): MeasurementInfo | undefined => openedBill(billId)?.inspectionInfo;

/** Saves a change on the server, or queues it if there is no network. All pages of the bill show it at once. */
export async function saveChange(billId: Id, body: MeasurementBody): Promise<Written> {
  const bill = openedBill(billId) ?? (await loadBill(storage.loadProject(), billId));
  if (!bill) throw new RequestError(t('加载失败'));
  const reply = await sendMeasured(bill, body);
  opened.set(withChange(openedBill(billId) ?? bill, body));
  return reply;
}

/**
 * The current version of the bill, since the user may have continued on another device. If the server can't be reached,
 * returns the version on the page. Rejects if the user has gone to another project meanwhile.
 */
export async function presentBill(shown: OpenedBill): Promise<OpenedBill> {
  if (!reachesServer()) return shown;
  Toast.loading('', 60);
  const place = presentPlace();
  const present = await loadBill(place.projectId, shown.inspectionInfo.id).catch((error) =>
    logError('measurement', error),
  );
  Toast.hide();
  place.check();
  return present && reachesServer() ? present : shown;
}

/** The bill's items that have readings. */
export const measuredItems = (billId?: Id): MeasurementItemRecord[] =>
  savedBill(billId)?.items?.filter(({ measurementRecords = [] }) =>
    measurementRecords.some(({ areaRecords = [] }) => areaRecords.some(isMeasured)),
  ) ?? [];

/** Loads a bill with its history, and reloads it whenever a record changes. */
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
  // Without a network, keep showing the bill. Hide it if it was deleted or the user may no longer see it.
  const isGone = [403, 404].includes(Object(Object(error).response).status);
  const known = isOf(id, shared) ? shared : loaded;
  const bill = isGone ? undefined : known;
  return {
    bill,
    /** False until loading has finished. Until then the bill may be outdated, so don't base decisions on it. */
    isPresent: Boolean(loaded || error),
    error: bill ? undefined : error,
    retry,
    reload,
    isLoading: loading !== undefined,
  };
}
