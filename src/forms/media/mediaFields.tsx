import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import type { MaybeNavigator } from '#/core/session';
import { color, space } from '#/core/tokens';
import type { MediaFile } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import { VideoRecordView } from '#/media/video/VideoRecordView';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import type { FieldViewProps } from '../engine';
import { PlacardExampleView } from './PlacardExampleView';

interface Props extends FieldViewProps<readonly MediaFile[]> {
  title?: string;
  /** Shows the title above the files. Otherwise it is only read out by screen readers. */
  isTitled?: boolean;
  /** The initial files if the form has no value. */
  dataList?: readonly MediaFile[] | null;
  maxSelectedCount?: number;
  editable?: boolean;
  navigation?: MaybeNavigator;
}

interface PhotoProps extends Props {
  needEdit?: boolean;
  needSave?: boolean;
  isAddWaterMark?: boolean;
  watermarkSetting?: unknown;
  showStar?: boolean;
  /** The name of the setting that contains example photos. They are shown beside the title. */
  placards?: string;
}

/** The photos of a record. */
export const ImagesSelectView = ({ value, dataList, selectCallback, editable = true, ...props }: PhotoProps) => {
  const { maxSelectedCount = 3, showStar, forceUpdate, title, placards, isTitled = !!placards, ...options } = props;
  const photos = (
    <ImageChooserView
      {...options}
      aria-label={title}
      role="group"
      files={value ?? dataList}
      readOnly={!editable}
      maxSelectedCount={maxSelectedCount}
      needUpload
      needLoading={false}
      style={styles.photos}
      onChange={(chosen) => selectCallback?.(chosen, forceUpdate)}
    />
  );
  return (
    <RequiredStarView showStar={showStar} style={styles.field} top={isTitled ? 11 : undefined}>
      {isTitled ? <PlacardExampleView {...{ title, placards }}>{photos}</PlacardExampleView> : photos}
    </RequiredStarView>
  );
};

/** The video of a record. Some editions don't have videos. */
export const VideosSelectView = ({ value, dataList, selectCallback, editable = true, ...props }: Props) => {
  const { forceUpdate, title, isTitled } = props;
  if (!EditionConfig.hasVideo()) return null;
  const video = (
    <VideoRecordView
      videos={value ?? dataList}
      needDelete={editable}
      needLoading={false}
      onChange={(videos) => selectCallback?.(videos, forceUpdate)}
    />
  );
  return (
    <View style={styles.field}>
      {isTitled ? <PlacardExampleView title={title}>{video}</PlacardExampleView> : video}
    </View>
  );
};

const styles = StyleSheet.create({
  field: { marginTop: 10, backgroundColor: color.row },
  photos: { paddingLeft: space.row, paddingRight: 10, paddingTop: 10, paddingBottom: 10 },
});
