/*
 * Condenses a delivery into a card with its state, key figures and arrival date, offers the
 * actions that apply to it, and opens the detail page on a tap.
 */
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import type { FacilityInfo } from '#/services/materials';
import { facilityActions } from './actions';
import { quantityOf, specificationOf } from './deliveryRows';
import { stateOf } from './states';

/** The card of a delivery. Also used in the list of deliveries for an element of a model. */
export default function DeliveryCard({ item }: { item: { key: string; value: FacilityInfo } }) {
  // The whole `item` is kept for the tap, because the detail page reads the delivery from
  // `item.value` in its route parameters.
  const { value: info } = item;
  // Empty parts are dropped before joining, so a delivery without a segment name leaves no
  // dangling dot in the first line. The card receives no navigation object and passes null in its
  // place.
  return (
    <RecordCard
      label={info.name}
      title={info.name ?? ''}
      isName
      icon={info.facilityType === '材料类型' ? 'icon_facility_material' : 'icon_facility_device'}
      state={<StateTag {...stateOf(info.qcState)} />}
      lines={[
        [specificationOf(info), quantityOf(info), info.segmentName].filter(Boolean).join(' · '),
        `${t('进场时间：')}${formatDate(info.approachDate, 'yyyy-MM-dd')}`,
      ]}
      actions={facilityActions(null, info)}
      onPress={() => storage.pushNext(null, 'FacilityDetailPage', { item })}
    />
  );
}
