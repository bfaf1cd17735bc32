import { useEffect } from 'react';
import { QC_STATE_STAGED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, RecordHead } from '#/records';
import { placeOf } from '../bill/texts';
import { useMeasurement } from '../bill/useMeasurement';
import MeasurementDetailPage from '../detail/MeasurementDetailPage';
import { openWithResult } from '../result/openResult';
import { ItemCards } from './ItemCards';
import { fetchStandards } from './standards';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { id: Id } };
}

/** Loads the standards of the items early, because there may be no network at the place of the measurement. */
export function useStandards(items: readonly { itemId: Id }[] = []): void {
  const ids = items.map(({ itemId }) => itemId).join();
  useEffect(() => {
    if (ids) fetchStandards(ids.split(','));
  }, [ids]);
}

/** The items of a new bill, which are measured one after the other. */
export default function MeasurementRecordListPage({ navigation, route }: Props) {
  const { id } = route.params;
  const { bill, error, retry } = useMeasurement(id);
  const records = bill?.inspectionInfo.items ?? [];
  useStandards(records);
  // The bill may already be submitted although the server's reply was lost.
  if (bill && bill.inspectionInfo.qcState !== QC_STATE_STAGED) {
    const params = { item: { value: { id } } };
    return <MeasurementDetailPage navigation={navigation} route={{ key: route.key, params }} />;
  }
  return (
    <DetailFrame
      title={t('开始测量')}
      onBack={() => storage.goBack(navigation)}
      error={error}
      onRetry={retry}
      actions={[
        { text: t('实测结果'), tone: 'main', onPress: () => void openWithResult('MeasurementResultPage', id, records) },
      ]}
    >
      {bill && (
        <>
          <RecordHead entries={[{ place: placeOf(bill.inspectionInfo) }]} />
          <ItemCards billId={id} records={records} />
        </>
      )}
    </DetailFrame>
  );
}
