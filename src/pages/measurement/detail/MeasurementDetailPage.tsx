/*
 * Loads a bill by its id and shows it in a frame with reloading, error handling and actions. The
 * loaded bill takes two ways: NotTaken gets it as opened, everything else gets the result of
 * afterSending. Actions need a loaded bill that isPresent and a page that isn't readonly.
 */
import { useState } from 'react';
import { toQcStateShowColor } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, WaitingNotice } from '#/records';
import { billActions } from '../bill/billActions';
import { afterSending } from '../bill/loadBill';
import { useMeasurement } from '../bill/useMeasurement';
import { MeasurementDetailView } from './MeasurementDetailView';
import { NotTaken } from './NotTaken';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { item: { value: { id: Id }; projectId?: Id; deptId?: Id }; readonly?: boolean } };
}

/** A bill with its history and the user's actions. */
export default function MeasurementDetailPage({ navigation, route }: Props) {
  const { item, readonly } = route.params;
  // The deptId stands in only if projectId is null or undefined.
  const projectId = item.projectId ?? item.deptId;
  const { bill: opened, isPresent, error, retry, reload, isLoading } = useMeasurement(item.value.id, projectId);
  // Stays undefined until a bill is loaded, which leaves the header without its colour and the
  // frame without content.
  const bill = opened && afterSending(opened);
  const [isGone, setIsGone] = useState(false);
  // The flag is set before leaving, so that an error from loading the deleted bill isn't shown
  // while the page closes.
  const onRemoved = () => {
    setIsGone(true);
    storage.goBack(navigation, route.key);
  };
  return (
    <DetailFrame
      title={t('检查单')}
      headerColor={bill && toQcStateShowColor(bill.inspectionInfo.qcState)}
      onBack={() => storage.goBack(navigation)}
      error={isGone ? undefined : error}
      onRetry={retry}
      onRefresh={reload}
      isLoading={isLoading}
      actions={bill && isPresent && !readonly ? billActions(bill.inspectionInfo, { projectId, onRemoved }) : []}
    >
      {bill && (
        <>
          <NotTaken bill={opened} />
          <WaitingNotice dataType="measurement" id={bill.inspectionInfo.id} />
          <MeasurementDetailView bill={bill} readonly={readonly} />
        </>
      )}
    </DetailFrame>
  );
}
