import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { type HeadEntry, StepPage, type StepPageProps } from '#/records';
import { FACILITIES_CHANGED, type FacilityAcceptance, getFacilityDetail } from '#/services/materials';
import { Toast } from '#/widgets/overlay/Toast';
import { FacilityHistoryView } from '../FacilityHistoryView';
import { deliveryOf, ownStep } from '../nextStep';
import { facilitiesChanged, toQcStateShow } from '../states';
import { withChecklist } from './checklistFields';
import { facilitySteps } from './steps';

interface Params {
  /** The id of the delivery. For the steps after the inspection, it is passed as `acceptanceId`. */
  id?: Id;
  acceptanceId?: Id;
  /** "JLDW" for the supervisor's inspection, otherwise the owner's. */
  acceptanceType?: string;
}

const headOf = ({ acceptanceInfo: info }: FacilityAcceptance): HeadEntry[] => [
  { text: info.name, files: info.files, videos: info.videos, place: info.segmentName },
];

const lists = ['files', 'sceneFiles', 'certificationFiles', 'videos'];

/** A step of a delivery: an inspection, a laboratory test or the removal. The name of the route determines which. */
export default function FacilityStepPage({ navigation, route }: StepPageProps<Params>) {
  const { id, acceptanceId = id ?? '', acceptanceType } = route.params;
  const kind = route.name === 'FacilityAcceptancePage' ? (acceptanceType === 'JLDW' ? 'JLDW' : 'JSDW') : route.name;
  const step = facilitySteps[kind];
  if (!step) return null;

  const isDue = (record: FacilityAcceptance) => {
    const due = ownStep(deliveryOf(record));
    return due?.page === route.name && (due.params.acceptanceType ?? kind) === kind;
  };
  return (
    <StepPage<FacilityAcceptance>
      navigation={navigation}
      route={route}
      title={t(step.title)}
      load={() => getFacilityDetail(storage.loadProject(), acceptanceId)}
      reloadOn={[FACILITIES_CHANGED]}
      obsoleteState={(record) => (isDue(record) ? undefined : t(toQcStateShow(record.acceptanceInfo.qcState)))}
      // The same form reports on the first sample and on the second.
      roundOf={({ acceptanceInfo }) => acceptanceInfo.qcState}
      head={headOf}
      fields={(_form, record) => step.fields(record)}
      buttons={({ detail, values }) => step.buttons(detail, values)}
      Details={FacilityHistoryView}
      detailsTitle={t('材设单详情')}
      send={async (values, record, submitKey) => {
        Toast.loading(t('提交中...'), 0);
        const body = { ...step.body?.(record), ...(await withChecklist(record, values)), acceptanceId };
        for (const name of lists) {
          if (name in body) Object.assign(body, { [name]: await sendFiles(Object(body)[name] as MediaFile[]) });
        }
        try {
          await step.send(storage.loadProject(), acceptanceId, body, submitKey);
        } finally {
          // Reload even after an error: another user may have taken the step, and the page then shows the new state.
          facilitiesChanged();
        }
        Toast.hide();
        return true;
      }}
    />
  );
}
