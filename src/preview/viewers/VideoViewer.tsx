/*
 * Plays a video from a signed address and offers to save it. The loader supplies the address, and
 * a playback error records that address as failed, which replaces the player with an error view.
 * Its retry requests an address again, and the player returns.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { getVideoPlayPrompte, setVideoPlayPrompte } from '#/core/kept/localValues';
import { color, font, radius } from '#/core/tokens';
import { isWebClient } from '#/platform/client';
import { VideoPlayer } from '#/platform/media/VideoPlayer';
import { getSignedURL } from '#/services/documents';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import type { PreviewProps } from '../load/previewProps';
import { useLoadedFile } from '../load/useLoadedFile';
import { DownloadImage } from '../saveVideo';
import { ViewerShell } from '../ViewerShell';

/** Shown once. The stored text marks that the user has seen it. */
const suggestTurning = () => {
  const hint = t('为优化操作体验，本页面支持横屏浏览');
  const text = getVideoPlayPrompte();
  if (text === hint) return;
  Toast.info(text, 3);
  setVideoPlayPrompte(hint);
};

/**
 * The web client gets a toast and no dialog. Elsewhere, the download starts only after the user
 * confirms.
 */
const askToSave = (url: string) => {
  if (isWebClient()) return Toast.info(t('暂不支持下载'), 1.5);
  ActionModal.alertConfirm(t('确定下载并保存视频吗？'), '', undefined, {
    text: t('下载并保存'),
    // The promise can be dropped, because `DownloadImage` catches a failed save and reports it in
    // a toast.
    onPress: () => void DownloadImage(url),
  });
};

/** Streams a video from the server. */
export function VideoViewer(props: PreviewProps) {
  const { loaded: url, again } = useLoadedFile(props, ({ containerId, fileId = '' }) =>
    getSignedURL(containerId, fileId, 'behavior=BROWSER_PREVIEW'),
  );
  /** The address that failed. It may have expired, so a retry requests a new one. */
  const [failed, setFailed] = useState<string>();
  // The failed address is cleared first, so that the player returns even if the new request yields
  // the same address.
  const retry = () => {
    setFailed(undefined);
    again();
  };
  // As a boolean, this does not change when one address replaces another, so the effect does not
  // run again for that.
  const isReady = Boolean(url);
  // Hooks must run in the same order on each render, so this stays above the early returns.
  useEffect(() => {
    if (isReady) suggestTurning();
  }, [isReady]);
  if (!url) return <LoadingView />;
  // Comparing addresses instead of keeping a flag ties the error to one address: if A failed and B
  // arrives, B is played at once.
  if (failed === url) {
    return <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={t('播放失败')} onPress={retry} />;
  }
  return (
    <ViewerShell supportOrientation>
      <View style={styles.page}>
        <VideoPlayer source={url} style={styles.video} onError={() => setFailed(url)} />
        <Pressable role="button" style={styles.save} onPress={() => askToSave(url)}>
          <AppText style={styles.text}>{t('下 载')}</AppText>
        </Pressable>
      </View>
    </ViewerShell>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.black },
  video: { width: '100%', height: '100%' },
  save: {
    position: 'absolute',
    top: 12,
    right: 12,
    minWidth: 64,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.toast,
    backgroundColor: color.toast,
  },
  text: { color: color.white, fontSize: font.value },
});
