/*
 * Previews a photo with the stamp lines and, once confirmed, draws them into the photo and hands
 * the new file to the opener. The photo and the measured room give the shown size, and from that
 * comes the zoom for a second, unseen copy of the lines. Only when that copy has been laid out
 * does the finish button appear, because `finish` needs its snapshot and its size.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { PhotoCompositor } from '#/platform/media/PhotoCompositor';
import type { PickedFile } from '#/platform/media/picker';
import { combineImage, type Size } from '#/platform/media/picture';
import { snapshot } from '#/platform/media/snapshot';
import { stat } from '#/platform/storage/files';
import { FootBar } from '#/widgets/buttons/FootBar';
import { PageHeader } from '#/widgets/header/PageHeader';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { containedSize } from '#/widgets/media/containedSize';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import { askToDiscard } from '../../askToDiscard';
import { useHasAnswered } from '../useHasAnswered';
import { StampLines } from './StampLines';
import { useOwnPhoto } from './useOwnPhoto';

interface Params {
  file: PickedFile;
  callback: (stamped: { name: string; length: number; path: string }) => void;
  /** Called if the user leaves without the photo. */
  cancelCallback?: () => void;
}

/** Approximate number of pixels that a snapshot has per point. */
const SNAPSHOT_PIXELS = 3;
/**
 * Used for the visible stamp and for the place in the finished photo, so that both match.
 */
const MARGIN = 16;

/** Shows a photo with the project and the date on it, and returns it with them in its original size. */
export default function WaterMarkPage({ navigation, route }: StackScreenProps<Record<string, Params>>) {
  const { file, callback, cancelCallback } = route.params;
  const { photo, error } = useOwnPhoto(file);
  const [room, setRoom] = useState<Size>();
  // Size of the unseen lines, already enlarged by `zoom`.
  const [lines, setLines] = useState<Size>();
  const [working, setWorking] = useState(false);
  const stamp = useRef<View>(null);

  // Reports the cancel when the page goes away, unless `finish` has marked it as answered.
  const answered = useHasAnswered(cancelCallback);
  const close = () => storage.goBack(navigation, route.key);
  // Tells whether it has taken over the leaving. Without a photo there is nothing to discard, so
  // it returns false and the header button closes the page directly.
  const askToLeave = () => {
    if (!photo) return false;
    askToDiscard(close);
    return true;
  };
  useBackKey(navigation, askToLeave);
  useNoSwipeBack();

  // Stays undefined until both the photo and the room's layout are known, and the loading view
  // shows meanwhile.
  const shown = photo && room && containedSize(photo, room);
  // A photo 3000 pixels wide, shown 400 wide, gives 3000 / 400 / 3 = 2.5. A snapshot of lines laid
  // out 2.5 times as large then has about as many pixels as the photo in that area. Small photos
  // keep a zoom of 1.
  const zoom = photo && shown ? Math.max(1, photo.width / shown.width / SNAPSHOT_PIXELS) : 1;

  const finish = async () => {
    if (!photo || !shown || !lines) return;
    // Removes the finish button, so a second press cannot start the work again.
    setWorking(true);
    try {
      const [width, height] = [lines.width / zoom, lines.height / zoom];
      const place = { width, height, pageX: shown.width - width - MARGIN, pageY: shown.height - height - MARGIN };
      const path = await combineImage(photo.path, await snapshot(stamp), place, shown);
      const { size: length } = await stat(path);
      // Must come before `close`, or leaving the page would also report a cancel.
      answered.current = true;
      callback({ name: file.name, length, path });
      close();
    } catch (failure) {
      logError('stamping a photo', failure);
      Toast.fail(t('图片处理失败，请重试'));
      // Brings the button back for another try. After a success the page closes, so nothing needs
      // resetting there.
      setWorking(false);
    }
  };

  return (
    <View style={styles.page}>
      <PageHeader title={t('图片预览')} onBack={() => askToLeave() || close()} />
      <View
        style={styles.room}
        onLayout={({ nativeEvent: { layout } }) => setRoom({ width: layout.width, height: layout.height })}
      >
        {error ? <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={t('图片读取失败')} /> : null}
        {!shown && !error && <LoadingView />}
        {photo && shown && (
          <View style={shown}>
            <Image source={{ uri: photo.uri }} style={shown} />
            <View style={styles.stamp}>
              <StampLines zoom={1} />
            </View>
          </View>
        )}
      </View>
      <FootBar actions={lines && !working ? [{ text: t('完成'), tone: 'main', onPress: () => void finish() }] : []} />
      {shown && (
        <View style={styles.unseen} aria-hidden>
          <StampLines
            ref={stamp}
            zoom={zoom}
            onLayout={({ nativeEvent: { layout } }) => setLines({ width: layout.width, height: layout.height })}
          />
        </View>
      )}
      <PhotoCompositor />
    </View>
  );
}

/**
 * The unseen lines are moved far off the screen rather than hidden, since they must still be laid
 * out and drawn for the snapshot.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.black },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  stamp: { position: 'absolute', right: MARGIN, bottom: MARGIN },
  unseen: { position: 'absolute', left: -10_000, top: 0, pointerEvents: 'none' },
});
