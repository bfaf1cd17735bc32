/*
 * Shows a delivery from the copy in the route until the full record is loaded. The title and the
 * header colour can use that copy, while the history and the actions wait for the record. A change
 * to the deliveries makes the page load again.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, StateBand, useReloadIfOutdated } from '#/records';
import { FACILITIES_CHANGED, type FacilityInfo, getFacilityDetail } from '#/services/materials';
import { useRecord } from '#/widgets/lists/useRecord';
import { facilityActions } from './actions';
import { FacilityHistoryView } from './FacilityHistoryView';
import { deliveryOf } from './nextStep';
import { facilitiesChanged, stateOf } from './states';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { item: { value: FacilityInfo } } };
}

/** A delivery with its history, and the next step if it is the user's turn. */
export default function FacilityDetailPage({ navigation, route }: Props) {
  const listed = route.params.item.value;
  const { record, error, retry } = useRecord({
    load: () => getFacilityDetail(storage.loadProject(), listed.id),
    query: null,
    reloadOn: [FACILITIES_CHANGED],
  });
  // Stays undefined until the record is there. The actions depend on it, so no next step is
  // offered on the strength of the copy from the list, whose state may be out of date.
  const info = record && deliveryOf(record);
  useReloadIfOutdated(listed.qcState, info?.qcState, error, facilitiesChanged);
  const state = stateOf((info ?? listed).qcState);
  // Shared by the back button and the actions, and tied to this page by its route key.
  const close = () => storage.goBack(navigation, route.key);
  return (
    <DetailFrame
      title={info?.name ?? listed.name ?? t('材设进场')}
      headerColor={state.colours.text}
      onBack={close}
      error={error}
      onRetry={retry}
      actions={info && facilityActions(navigation, info, close)}
    >
      {record && (
        <>
          <StateBand text={state.text} tint={state.colours.text} />
          <FacilityHistoryView detail={record} />
        </>
      )}
    </DetailFrame>
  );
}
