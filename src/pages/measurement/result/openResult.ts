import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import type { MeasurementItemRecord } from '#/services/measurement';
import { Toast } from '#/widgets/overlay/Toast';
import { hasUnsaved } from '../bill/keptReadings';
import { lastMeasurement } from '../bill/lastMeasurement';
import { judgeBill } from '../judging';

/** The pages of a measurement. All of them are closed when it is submitted. */
const flow = [
  'MeasurementBasicInfoPage',
  'MeasurementRecordListPage',
  'MeasurementEditPage',
  'MeasurementResultPage',
  'MeasurementReviewCreatePage',
  'MeasurementReviewResultPage',
];

/** Opens a page that needs the result. All items must be measured and saved before. */
export async function openWithResult(
  page: PageName,
  id: Id,
  records: readonly MeasurementItemRecord[] = [],
  params: object = {},
): Promise<void> {
  if (await hasUnsaved(id, records, page === 'MeasurementReviewResultPage')) return;
  if (judgeBill(records) === null) Toast.info(t('还有部分实测细项未完成，全部测量完成后再点击下一步'), 2);
  else storage.pushNext(null, page, { ...params, id });
}

/** Closes all pages of the measurement. */
export function closeFlow(): void {
  lastMeasurement.moveOn();
  const names =
    storage
      .getRootNavigation()
      ?.getState()
      ?.routes.map(({ name }) => name) ?? [];
  const below = names.findLastIndex((name) => !flow.includes(name));
  storage.pop(null, names.length - 1 - below);
}
