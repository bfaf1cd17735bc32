/*
 * Lets the user drag and pinch a picture under a fixed 16:9 frame, then cuts out the part under
 * it. Opening the file sets the first clip, centred at zoom 1. From then on, gestures and the two
 * zoom buttons replace the clip, each time after `inside` has limited it. One clip in state drives
 * both the drawing and the final cut, so the result matches what the frame shows, to the nearest
 * pixel.
 */
import { useEffect, useState } from 'react';
import { Image, PanResponder, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import type { MediaFile } from '#/media/files/mediaFile';
import { fingerSpread } from '#/platform/fingerSpread';
import { cutOut, type OpenPicture, openPicture } from '#/platform/media/picture';
import { useLatest } from '#/platform/useLatest';
import { FootBar } from '#/records';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { type Clip, inside, partOf, scaleOf } from './clip';

interface Props {
  navigation: Navigator;
  /** `onSuccess` gets the path of the clipped picture. The page stays open until it returns true. */
  route: { key: string; params: { file: MediaFile; onSuccess: (path: string) => Promise<boolean> } };
}

const STEP = 1.25;
const WIDEST = 960;

const showFailure = (error: unknown) => {
  logError('cutting a picture', error);
  Toast.fail(t('图片处理失败'));
};

/** The user moves and zooms the picture under a frame with the proportions of a project picture. */
export default function ClipImagePage({ navigation, route }: Props) {
  const { file, onSuccess } = route.params;
  useNoSwipeBack();
  const width = Math.min(useWindowDimensions().width, WIDEST);
  const frame = { width, height: (width * 9) / 16 };
  const [shown, setShown] = useState<{ picture: OpenPicture; clip: Clip }>();
  useEffect(() => {
    openPicture(file).then(
      (picture) => setShown({ picture, clip: { x: picture.width / 2, y: picture.height / 2, zoom: 1 } }),
      showFailure,
    );
  }, [file]);

  // The responder is built once, in the first render, before a picture is open. Its handlers must
  // read the picture, clip and frame through `latest`. Values captured directly would stay those
  // of the first render.
  const latest = useLatest({ shown, frame });
  const [responder] = useState(() => {
    let start: Clip | undefined;
    let startSpread = 0;
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        // `dx` and `dy` count from the start of the gesture, so each move is applied to the clip
        // of that moment and not to the previous move.
        start = latest.current.shown?.clip;
        startSpread = 0;
      },
      onPanResponderMove: (event, { dx, dy }) => {
        const { shown: now, frame: under } = latest.current;
        if (!now || !start) return;
        const { picture, clip } = now;
        const apart = fingerSpread(event);
        // Sets the base so that the first event with two fingers leaves the zoom as it is, even if
        // it has changed since the gesture began. Example: from zoom 2, fingers first 100 apart
        // and then 150 apart give 2 * 1.5 = 3.
        if (apart && !startSpread) startSpread = apart / (clip.zoom / start.zoom);
        const zoom = apart ? start.zoom * (apart / startSpread) : clip.zoom;
        const scale = scaleOf(picture, under, { ...start, zoom });
        // Dividing by the scale turns window distance into picture pixels. The centre moves
        // against the finger: at scale 0.08, a drag of 8 to the right lowers `x` by 100.
        const moved = { zoom, x: start.x - dx / scale, y: start.y - dy / scale };
        setShown({ picture, clip: inside(picture, under, moved) });
      },
    });
  });

  if (!shown) {
    return (
      <Page navigation={navigation} title={t('项目效果图')}>
        <LoadingView />
      </Page>
    );
  }
  const { picture, clip } = shown;
  // The limits in `inside` can make a step smaller: from zoom 4.5, enlarging gives 5 and not
  // 5.625, and shrinking then gives 4.
  const enlarge = (factor: number) => () =>
    setShown({ picture, clip: inside(picture, frame, { ...clip, zoom: clip.zoom * factor }) });
  const finish = async () => {
    try {
      const path = await cutOut(picture, partOf(picture, frame, clip));
      if (await onSuccess(path)) storage.goBack(navigation, route.key);
    } catch (error) {
      showFailure(error);
    }
  };
  const scale = scaleOf(picture, frame, clip);
  return (
    <Page navigation={navigation} title={t('项目效果图')}>
      <View style={styles.room}>
        <View {...responder.panHandlers} style={[styles.frame, frame]}>
          <Image
            source={{ uri: picture.url }}
            style={{
              position: 'absolute',
              left: frame.width / 2 - clip.x * scale,
              top: frame.height / 2 - clip.y * scale,
              width: picture.width * scale,
              height: picture.height * scale,
            }}
          />
        </View>
      </View>
      <FootBar
        actions={[
          { text: t('缩小'), onPress: enlarge(1 / STEP) },
          { text: t('放大'), onPress: enlarge(STEP) },
          { text: t('确定'), tone: 'main', onPress: () => void finish() },
        ]}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1, justifyContent: 'center', backgroundColor: color.black },
  frame: { alignSelf: 'center', overflow: 'hidden' },
});
