import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, space } from '#/core/tokens';
import type { Field } from '#/forms/engine';
import { NumericStepperRow } from '#/forms/rows/NumericStepperRow';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import type { FixedPoint, PointRecord } from '#/services/fixedPoints';
import { WaterMarkManager } from '#/services/photoWatermark';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { BICYCLES, PointRows } from '../detail/PointRows';

const MOST = 10_000_000;
const MAX_PHOTOS = 3;

const counter = (dataKey: 'cleanVehicleNum' | 'postNoteNum', title: string, unit: string, value?: number): Field => ({
  dataKey,
  // If the user has not counted, the row shows 0, but the record contains no number.
  value,
  render: (field, change) => (
    <NumericStepperRow
      title={title}
      extTitle={unit}
      value={field.value as number | undefined}
      max={MOST}
      selectCallback={(count) => change(count)}
    />
  ),
  convert: (count) => ({ [dataKey]: count }),
});

const photos = (value: readonly MediaFile[]): Field => ({
  dataKey: 'files',
  value,
  render: (field, change) => (
    <RequiredStarView showStar style={styles.photos} top={12}>
      <ImageChooserView
        role="group"
        aria-label={t('现场照片')}
        files={field.value as readonly MediaFile[]}
        maxSelectedCount={MAX_PHOTOS}
        isShowAlbumSheet={false}
        watermarkSetting={WaterMarkManager.getSafetyFixpointWatermarkSetting()}
        onChange={(files) => change(files)}
      />
    </RequiredStarView>
  ),
  convert: (files) => ({ files }),
  // Without a network, the photos are queued together with the record.
  sendsFiles: true,
});

export interface Visit {
  point: FixedPoint;
  /** The record that was saved before. */
  record: PointRecord;
  /** The photo of the scanned code. */
  photo?: MediaFile;
}

const idsOf = (files: PointRecord['files']) => files?.map(({ objectId }) => ({ objectId })) as PointRecord['files'];

/**
 * The record on the server when the form was opened. It is stored with the form, so that after an interruption a
 * colleague's changes can still be detected.
 */
const openedField = ({ description, files, videos }: PointRecord): Field => ({
  dataKey: 'opened',
  value: { current: { description, files: idsOf(files), videos: idsOf(videos) } },
  render: () => null,
  convert: (opened) => ({ opened }),
});

/** The fields of a visit. In safety records, some types of points also have counts. */
export const visitFields = ({ point, record, photo }: Visit, isSafetyRecord: boolean): Field[] => [
  { dataKey: 'point', render: () => <PointRows point={point} /> },
  openedField(record),
  ...(isSafetyRecord && point.pointTypeName === BICYCLES
    ? [
        counter('cleanVehicleNum', t('清理僵尸车辆:'), t('辆'), record.cleanVehicleNum),
        counter('postNoteNum', t('张贴提示数量:'), t('张'), record.postNoteNum),
      ]
    : []),
  viewField('TextareaView', {
    dataKey: 'description',
    value: record.description ?? '',
    props: { title: t('现场情况描述'), placeholder: t('现场情况描述(必填项)'), maxLength: 255, showStar: true },
    convert: (description) => ({ description }),
  }),
  // If there are too many photos, the saved ones take precedence.
  photos([...((record.files ?? []) as MediaFile[]), ...(photo ? [photo] : [])].slice(0, MAX_PHOTOS)),
  viewField('VideosSelectView', {
    dataKey: 'videos',
    value: (record.videos ?? []) as MediaFile[],
    convert: (videos) => ({ videos }),
    sendsFiles: true,
  }),
];

const styles = StyleSheet.create({
  photos: { marginTop: 10, paddingHorizontal: space.row, paddingVertical: 12, backgroundColor: color.row },
});
