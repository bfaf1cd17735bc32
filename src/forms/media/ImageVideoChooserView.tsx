/*
 * Edits photos and an optional video as one value with two lists. The photo chooser and the video
 * view each know only their own list, so both report through `change`, which adds the other list
 * before it stores the value and calls `onChange`. A parent can also use the ref to check uploads,
 * read the photos or start a recording. Those functions read `latest.current`, so their answer
 * doesn't depend on the last render.
 */
import { type Ref, useImperativeHandle } from 'react';
import { type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { space } from '#/core/tokens';
import { choose } from '#/media/files/chooseFiles';
import { type MediaFile, uploadProblem } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import type { PhotoOptions } from '#/media/photoActions';
import { mediaShortcuts } from '#/media/shortcuts';
import { VideoRecordView } from '#/media/video/VideoRecordView';
import { isWebClient } from '#/platform/client';
import { asyncUploadFiles } from '#/services/uploads';
import { useEditableValue } from '#/widgets/useEditableValue';

interface ImageVideoChooserHandle {
  /** Returns why the form can't be sent yet. */
  checkUploading: () => string | undefined;
  /** Passes a copy of the photos to the callback. */
  _loadFile: (callback: (photos: MediaFile[]) => void) => void;
  /** Records a video and uploads it. */
  toRecord: () => Promise<void>;
}

interface Props extends PhotoOptions, Omit<ViewProps, 'ref'> {
  ref?: Ref<ImageVideoChooserHandle>;
  files?: readonly MediaFile[] | null;
  videos?: readonly MediaFile[] | null;
  /** Called with both lists after every change. Files that are not uploaded yet have no `objectId`. */
  onChange?: (photos: MediaFile[], videos: MediaFile[]) => void;
  /**
   * Limits the photos only. The video has no part in this count.
   */
  maxSelectedCount?: number;
  /**
   * Only decides whether the video view is drawn. Videos passed in are still kept and handed to
   * `onChange` when it is false.
   */
  hasVideo?: boolean;
  backgroundColor?: string;
  itemStyle?: StyleProp<ViewStyle>;
}

const Field = ({ ref, files, videos, onChange, maxSelectedCount = 9, hasVideo = false, ...props }: Props) => {
  // The remaining options go to the photo chooser ahead of the fixed props below, so a caller
  // can't override those, for example `needUpload`.
  const { backgroundColor, style, itemStyle, ...options } = props;
  const [shown, setMedia, latest] = useEditableValue({ photos: [...(files ?? [])], videos: [...(videos ?? [])] });
  // Takes only the list that changed. With one video v stored, `change({ photos: [a, b] })` calls
  // `onChange([a, b], [v])`.
  const change = (next: { photos?: MediaFile[]; videos?: MediaFile[] }) => {
    const media = { ...latest.current, ...next };
    setMedia(media);
    onChange?.(media.photos, media.videos);
  };
  // There is no dependency list, so the handle is rebuilt on each render and `toRecord` reports to
  // the current `onChange`.
  useImperativeHandle(ref, () => ({
    checkUploading: () => uploadProblem(latest.current.photos, latest.current.videos),
    _loadFile: (callback) => callback([...latest.current.photos]),
    toRecord: async () => {
      const videos = await choose(isWebClient() ? 'camcorder' : 'videorecord', { max: 1 });
      // A new recording replaces the current video instead of being added to it. An empty result
      // keeps the old video and reports nothing.
      if (videos.length) change({ videos });
    },
  }));
  return (
    <View style={[styles.field, { backgroundColor }, style]}>
      <ImageChooserView
        {...options}
        files={shown.photos}
        maxSelectedCount={maxSelectedCount}
        needUpload
        needLoading={false}
        itemStyle={itemStyle}
        onChange={(photos) => change({ photos })}
      />
      {hasVideo && (
        <VideoRecordView
          videos={shown.videos}
          isShowAlbumSheet={options.isShowAlbumSheet}
          needLoading={false}
          imageStyle={itemStyle}
          style={{ paddingLeft: 0, backgroundColor }}
          onChange={(next) => change({ videos: next })}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({ field: { paddingHorizontal: space.row } });

/** A field for photos and a video, which are uploaded at once. Its functions do the same without the field. */
export const ImageVideoChooserView = Object.assign(Field, { ...mediaShortcuts, asyncUploadFiles });
