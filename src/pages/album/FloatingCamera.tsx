import { useEffect, useRef, useState } from 'react';
import { Image, PanResponder, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { getItem, setItem } from '#/platform/keyValue';
import { loadIcon } from '#/widgets/icons';
import { takePhotos } from './takePhotos';

const KEY = '_rnv-position:appGalleryFloatCreate';
const SIDE = 56;
/** A thumb that trembles still presses. */
const SLIP = 6;

/** How far up the user has moved the button; a place that cannot be read is none. */
const readPlace = async (): Promise<number> => {
  const kept: unknown = JSON.parse((await getItem(KEY)) ?? '{}');
  return Number(Object(kept).y) || 0;
};

/** Takes photos for the client's own album. It can be pushed up and down along the edge, and stays there. */
export function FloatingCamera() {
  const [y, setY] = useState(0);
  const room = useRef(0);
  const place = useRef(0);
  const move = (to: number) => {
    place.current = Math.min(0, Math.max(to, SIDE - room.current));
    setY(place.current);
  };
  useEffect(() => {
    let shown = true;
    readPlace().then(
      (kept) => {
        if (!shown) return;
        place.current = kept;
        setY(kept);
      },
      (error) => logError('place of the album button', error),
    );
    return () => {
      shown = false;
    };
  }, []);
  const [drag] = useState(() => {
    let start = 0;
    return PanResponder.create({
      onMoveShouldSetPanResponder: (_event, { dy }) => Math.abs(dy) > SLIP,
      onStartShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        start = place.current;
      },
      onPanResponderMove: (_event, { dy }) => Math.abs(dy) > SLIP && move(start + dy),
      onPanResponderRelease: (_event, { dx, dy }) => {
        if (Math.abs(dy) <= SLIP && Math.abs(dx) <= SLIP) return takePhotos();
        setItem(KEY, JSON.stringify({ x: 0, y: place.current })).catch((error) =>
          logError('place of the album button', error),
        );
      },
    });
  });
  return (
    <View
      style={styles.strip}
      onLayout={({ nativeEvent: { layout } }) => {
        room.current = layout.height;
        move(place.current);
      }}
    >
      <View
        role="button"
        aria-label={t('APP相册拍照')}
        tabIndex={0}
        onAccessibilityTap={() => takePhotos()}
        style={[styles.button, { backgroundColor: AppTheme.primaryColor, transform: [{ translateY: y }] }]}
        {...drag.panHandlers}
      >
        <Image source={loadIcon('icon_rtc_screen_shot')} style={styles.icon} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // What lies below the strip can be pressed.
  strip: {
    position: 'absolute',
    right: 8,
    top: 80,
    bottom: 10,
    width: SIDE,
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  button: {
    width: SIDE,
    height: SIDE,
    borderRadius: SIDE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.3)',
    cursor: 'pointer',
  },
  icon: { width: 28, height: 28 },
});
