/*
 * Builds the photo field and the video field of a bill, or no fields if the settings do not enable
 * them. Each has its own value and conversion, but the photo field draws both choosers and the
 * video field has no render. A new video therefore goes to its own field through the form, and the
 * photo field receives it as a prop.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size, space } from '#/core/tokens';
import type { Field, Form } from '#/forms/engine';
import type { MediaFile } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import { VideoRecordView } from '#/media/video/VideoRecordView';
import { AppText } from '#/widgets/AppText';

interface PhotoSettings {
  enable?: boolean;
  /** Shown above the photos. */
  placeholder?: string;
  /**
   * Asks for at least one photo. A video alone is not enough.
   */
  require?: boolean;
  /**
   * Replaces the standard message when a required photo is missing.
   */
  tip?: string;
  disableAlbumSheet?: boolean;
  /** If a photo cannot be stored, the bill is refused instead of being sent with it. */
  isV2?: boolean;
}

interface Source {
  form: Form;
  settings: PhotoSettings;
  watermarkSetting: unknown;
  files?: readonly MediaFile[];
  videos?: readonly MediaFile[];
}

/**
 * Limits the photos only; the video is not counted.
 */
const MAX_PHOTOS = 9;

/** Photos, and a video beside them. They are uploaded while the user continues with the form. */
export const mediaFields = ({ form, settings, watermarkSetting, files = [], videos = [] }: Source): Field[] => {
  const { enable, require: isRequired, placeholder, isV2 } = settings;
  if (!enable) return [];
  const isShowAlbumSheet = !settings.disableAlbumSheet;
  // The render below reads the value from this very object, so the form has to hold it and not a
  // copy.
  const video: Field = {
    dataKey: 'videos',
    value: videos,
    sendsFiles: !isV2,
    convert: (recorded) => ({ videos: recorded }),
    valid: () => undefined,
  };
  const photos: Field = {
    dataKey: 'files',
    value: files,
    touched: files.length > 0,
    sendsFiles: !isV2,
    // Renders both again when the video changes.
    convertProps: (_field, values) => ({ videos: values.videos }),
    render: (field, change) => (
      <View style={styles.section}>
        {!!placeholder && <AppText style={styles.title}>{placeholder}</AppText>}
        <View style={styles.media}>
          <ImageChooserView
            role="group"
            aria-label={t('现场照片')}
            files={field.value as MediaFile[]}
            maxSelectedCount={MAX_PHOTOS}
            needUpload
            needLoading={false}
            {...{ watermarkSetting, isShowAlbumSheet }}
            style={styles.photos}
            onChange={(chosen) => change(chosen)}
          />
          <VideoRecordView
            videos={video.value as MediaFile[]}
            needLoading={false}
            isShowAlbumSheet={isShowAlbumSheet}
            style={styles.video}
            onChange={(recorded) => form.change(video, recorded, true)}
          />
        </View>
      </View>
    ),
    convert: (chosen) => ({ files: chosen }),
    // Object() turns a missing conversion into an empty object, so a required field without a
    // value is refused instead of throwing.
    valid: (converted) => {
      return isRequired && !Object(converted).files?.length ? settings.tip || t('您还未选择现场照片！') : undefined;
    },
  };
  return [photos, video];
};

const styles = StyleSheet.create({
  section: { paddingHorizontal: space.row, paddingVertical: 10, backgroundColor: color.row },
  title: { marginBottom: 4, color: color.text, fontSize: font.value },
  media: { flexDirection: 'row' },
  photos: { flex: 1 },
  video: { width: size.photoTile, paddingVertical: 0, paddingLeft: 0 },
});
