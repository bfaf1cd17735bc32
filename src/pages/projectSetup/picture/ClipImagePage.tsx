import { useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, Image, PanResponder, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import { FootBar } from '#/pages/common/records';
import { cutOut, type Size } from '#/platform/picture';
import { LoadingView } from '#/widgets/LoadingView';
import { Page } from '#/widgets/Page';
import { Toast } from '#/widgets/Toast';
import { type Clip, inside, partOf, scaleOf } from './clip';

interface Props {
  navigation: Navigator;
  /** `onSuccess` gets the path of the part that the user has chosen. */
  route: { key: string; params: { file: MediaFile & { url: string }; onSuccess?: (path: string) => void } };
}

const STEP = 1.25;

const spread = ({ nativeEvent: { touches } }: GestureResponderEvent): number => {
  const [a, b] = touches;
  return a && b ? Math.hypot(a.pageX - b.pageX, a.pageY - b.pageY) : 0;
};

/** Fingers move and enlarge the picture under a frame that has the shape of the project's picture. */
export default function ClipImagePage({ navigation, route }: Props) {
  const { file, onSuccess } = route.params;
  const [picture, setPicture] = useState<Size>();
  const [frame, setFrame] = useState<Size>();
  const [clip, setClip] = useState<Clip>();
  useEffect(() => {
    Image.getSize(
      file.url,
      (width, height) => {
        setPicture({ width, height });
        setClip({ x: width / 2, y: height / 2, zoom: 1 });
      },
      (error) => {
        logError('the size of a picture', error);
        Toast.fail(t('图片处理失败'));
      },
    );
  }, [file.url]);

  const latest = useRef<{ picture: Size; frame: Size; clip: Clip }>(undefined);
  useEffect(() => {
    latest.current = picture && frame && clip && { picture, frame, clip };
  });
  const [responder] = useState(() => {
    let start: Clip | undefined;
    let startSpread = 0;
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        start = latest.current?.clip;
        startSpread = 0;
      },
      onPanResponderMove: (event, { dx, dy }) => {
        const now = latest.current;
        if (!now || !start) return;
        const apart = spread(event);
        if (apart && !startSpread) startSpread = apart / (now.clip.zoom / start.zoom);
        const zoom = apart ? start.zoom * (apart / startSpread) : now.clip.zoom;
        const scale = scaleOf(now.picture, now.frame, { ...start, zoom });
        setClip(inside(now.picture, now.frame, { zoom, x: start.x - dx / scale, y: start.y - dy / scale }));
      },
    });
  });

  const enlarge = (factor: number) => () => {
    if (picture && frame && clip) setClip(inside(picture, frame, { ...clip, zoom: clip.zoom * factor }));
  };
  const finish = async () => {
    if (!picture || !frame || !clip) return;
    try {
      const path = await cutOut(file, partOf(picture, frame, clip));
      storage.goBack(navigation, route.key);
      onSuccess?.(path);
    } catch (error) {
      logError('cutting a picture', error);
      Toast.fail(t('图片处理失败'));
    }
  };
  const scale = picture && frame && clip ? scaleOf(picture, frame, clip) : 0;
  return (
    <Page navigation={navigation} title={t('项目效果图')}>
      <View style={styles.room}>
        <View
          {...responder.panHandlers}
          style={styles.frame}
          onLayout={({ nativeEvent: { layout } }) => setFrame({ width: layout.width, height: layout.height })}
        >
          {picture && frame && clip ? (
            <Image
              source={{ uri: file.url }}
              style={{
                position: 'absolute',
                left: frame.width / 2 - clip.x * scale,
                top: frame.height / 2 - clip.y * scale,
                width: picture.width * scale,
                height: picture.height * scale,
              }}
            />
          ) : (
            <LoadingView />
          )}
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
  frame: {
    width: '100%',
    maxWidth: 960,
    alignSelf: 'center',
    aspectRatio: 16 / 9,
    borderWidth: 1,
    borderColor: color.white,
    overflow: 'hidden',
  },
});
