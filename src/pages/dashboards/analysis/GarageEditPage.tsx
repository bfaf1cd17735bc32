/*
 * Edits a stage's garage report, which consists of site photos and a list of construction areas.
 * The report is loaded when the page opens, its values become the fields, and saving uploads the
 * photos before it creates or updates the report. GARAGE is emitted at the end, which makes
 * GarageView load the report again.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Field } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import { emit, ownTopic } from '#/platform/events';
import { StepPage, type StepPageProps } from '#/records';
import {
  commitGarageInfo,
  type Garage,
  type GarageArea,
  getGarageInfo,
  updateGarageInfo,
} from '#/services/dashboards/weeklyReports';
import { WaterMarkManager } from '#/services/photoWatermark';
import { uploadPhotos } from '../nodes/PicturePage';
import { GarageAreas } from './GarageAreas';

/** Emitted when the report on a garage has changed. */
export const GARAGE = ownTopic('garageUpdate');

/**
 * A report without areas starts with an empty list as its value.
 */
const areasField = ({ constructionProcess = [] }: Garage): Field => ({
  dataKey: 'constructionProcess',
  value: constructionProcess,
  props: { title: t('施工进展') },
  // An empty list is shown as one blank row to type into. That row is for display and isn't part
  // of the value: saving without touching it sends an empty list, while typing into it makes it
  // the first real area. Deleting the last row brings the blank one back.
  render: ({ value }, change) => {
    const areas = value as GarageArea[];
    return (
      <GarageAreas
        areas={areas.length ? areas : [{ name: '', description: '' }]}
        onChange={(next) => change(next, true)}
      />
    );
  },
  // The key has to match the one that send reads from values.
  convert: (constructionAreas) => ({ constructionProcess: constructionAreas }),
});

/** Edits the report on the garages of a stage. */
export default function GarageEditPage(props: StepPageProps<{ projectId: Id }>) {
  const { projectId } = props.route.params;
  return (
    <StepPage
      {...props}
      title={t('车库填报')}
      // Load the report again: the page before may be older than the first report, which must not be created twice.
      load={() => getGarageInfo({ projectId })}
      isShared
      fields={(_form, garage) => [
        viewField('ImagesSelectView', {
          dataKey: 'files',
          value: garage.files ?? [],
          props: {
            title: t('现场照片'),
            maxSelectedCount: 1,
            watermarkSetting: WaterMarkManager.getProgressWatermarkSetting(),
          },
          convert: (files) => ({ files }),
        }),
        areasField(garage),
      ]}
      buttons={() => [{ text: t('保存'), tone: 'main' }]}
      send={async (values, { id: garageId }, submitKey) => {
        // The uploaded files have to exist before the report can name them. If the upload rejects,
        // neither the commit nor the update runs.
        const files = await uploadPhotos(values.files, projectId);
        const props = { files, constructionProcess: values.constructionProcess as GarageArea[] };
        // An id in the loaded report decides between update and creation, so it must come from
        // load and not from the page before.
        if (garageId === undefined) await commitGarageInfo({ projectId, props }, submitKey);
        else await updateGarageInfo({ projectId, garageId, props }, submitKey);
        // Emitted after the save has finished, so that a reload started by it finds the new data.
        emit(GARAGE);
        return true;
      }}
    />
  );
}
