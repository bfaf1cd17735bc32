import { useRef, useState } from 'react';
import { Keyboard, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { isWebClient } from '#/platform/client';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { videoFrame } from '#/platform/media/videoFrame';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { AddTile } from '#/widgets/media/AddTile';
import { MediaTile } from '#/widgets/media/MediaTile';
import { Toast } from '#/widgets/overlay/Toast';
import { showActions } from '../actionSheet';
import { choose } from '../files/chooseFiles';
import type { ChosenFile, MediaFile } from '../files/mediaFile';
import { storedFileUrl } from '../files/storedFiles';
import type { MediaChange } from '../MediaList';
import type { Capture } from '../sources';
import { useMediaList } from '../useMediaList';

const formats = 'swf|flv|mp4|rmvb|avi|mpeg|ra|ram|mov|wmv';
const isVideoFormat = new RegExp(`\\.(${formats})$`, 'i');
const LARGE = 15;

interface Props {
  /** Called with the video in a list, or with an empty list. The video has no `objectId` before it is stored. */
  onChange?: MediaChange;
  videos?: readonly MediaFile[] | null;
  /** A stored video, as an alternative to `videos`. */
  videoObjectId?: string;
  isShowAlbumSheet?: boolean;
  /** Blocks the page while the video is uploaded. */
  needLoading?: boolean;
  needDelete?: boolean;
  style?: StyleProp<ViewStyle>;
  imageStyle?: StyleProp<ViewStyle>;
}

/** Asks the user before a large video is uploaded. */
const confirmSize = (length: number) =>
  new Promise<boolean>((answer) => {
    const megabytes = Math.round((length / 1024 / 1024) * 100) / 100;
    if (megabytes <= LARGE) return answer(true);
    ActionModal.alertConfirm(
      t('提示'),
      t('当前视频大小为{{megabytes}}MB，上传会需要几分钟时间，是否继续?', { megabytes }),
      { onPress: () => answer(false) },
      {
        text: t('继续'),
        style: { color: AppTheme.labelTextActionColor, fontSize: font.dialogButton },
        onPress: () => answer(true),
      },
    );
  });

/** Adds a local picture of the video. For some formats there is none. */
const withPicture = async (video: ChosenFile): Promise<MediaFile> => {
  const frame = video.thumbnailPath ?? (await videoFrame(video.url ?? '').catch(() => undefined))?.path;
  return frame ? { ...video, thumbnailPath: frame, thumbUrl: await mediaAddress(frame) } : video;
};

const takeVideo = async (capture: Capture): Promise<MediaFile[]> => {
  const [video] = await choose(capture, { max: 1 });
  if (!video) return [];
  // No checks for a video from the client's own camera: its size is limited, and the recording is the only copy.
  if (capture === 'videorecord') return [await withPicture(video)];
  if (!isVideoFormat.test(video.name)) {
    Toast.info(t('当前仅支持一个格式为{{formats}}的文件！', { formats }));
    return [];
  }
  return (await confirmSize(video.length)) ? [await withPicture(video)] : [];
};

/** The video field of forms: one video, taken or chosen, which is uploaded at once. */
export function SimpleVideoRecordView({ onChange, videos, videoObjectId, needDelete = true, ...props }: Props) {
  const { isShowAlbumSheet = true, needLoading = true, style, imageStyle } = props;
  // Another project may be open above the form when the upload ends.
  const [targetId] = useState(() => storage.loadProject());
  const list = useMediaList(videos ?? (videoObjectId ? [{ objectId: videoObjectId }] : []), {
    onChange,
    needUpload: true,
    loadingText: needLoading ? t('视频上传中...') : undefined,
    failedText: t('上传失败'),
    recordExtras: { targetId, targetType: '', uploadId: '' },
  });
  const [video] = list.files;

  /** When the user has chosen the video that the field shows. */
  const shownChoice = useRef(0);
  const add = () => {
    const from = (capture: Capture) => async () => {
      const choice = performance.now();
      const taken = await takeVideo(capture);
      // A slow phone reads a large video for a while. If the user has chosen another one meanwhile, the last one counts.
      if (!taken.length || choice < shownChoice.current) return;
      shownChoice.current = choice;
      for (const earlier of list.files) list.remove(earlier);
      list.add(taken);
    };
    const actions = [{ title: t('拍摄'), run: from(isWebClient() ? 'camcorder' : 'videorecord') }];
    if (isShowAlbumSheet) actions.push({ title: t('相册'), run: from('video') });
    showActions(actions);
  };
  const askToDelete = () => {
    Keyboard.dismiss();
    ActionModal.alertConfirm(t('您确认删除此视频么？'), undefined, undefined, {
      text: t('删除'),
      onPress: () => video && list.remove(video),
    });
  };
  const play = async (file: MediaFile) => {
    const { url, objectId } = list.sourceOf(file);
    // The address in a stored record may have expired.
    const uri = (objectId && (await storedFileUrl(objectId, 'playable'))) || url;
    // The player has already asked for confirmation.
    const remove = () => list.remove(file);
    if (uri) storage.pushNext(null, 'VideoPlayPage', { videoUrl: { uri }, isEdit: true, callback: remove });
    else Toast.info(t('未能获取到视频链接，无法预览！'));
  };

  return (
    <View style={[styles.field, style]}>
      {video ? (
        <MediaTile
          video
          url={list.pictureOf(video)}
          objectId={video.objectId}
          uploadKey={video.randomKey}
          failed={Boolean(video.error)}
          label={t('播放视频')}
          deleteLabel={t('删除视频')}
          onPress={() => play(video)}
          onRetry={() => list.retry(video)}
          onDelete={needDelete ? askToDelete : undefined}
          style={imageStyle}
        />
      ) : (
        <AddTile icon="icon_video" label={t('添加视频')} onPress={add} style={imageStyle} />
      )}
    </View>
  );
}

/** The video field, if the edition supports videos. */
export const VideoRecordView = (props: Props) =>
  EditionConfig.hasVideo() ? <SimpleVideoRecordView {...props} /> : null;

const styles = StyleSheet.create({
  field: { flexDirection: 'row', paddingVertical: 10, paddingLeft: space.row, backgroundColor: color.white },
});
