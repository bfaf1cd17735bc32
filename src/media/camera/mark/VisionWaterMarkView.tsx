import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Animated, PanResponder, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { combineImage, type Size } from '#/platform/media/picture';
import { snapshot } from '#/platform/media/snapshot';
import { useLatest } from '#/platform/useLatest';
import type { WatermarkData } from '#/services/photoWatermark';
import type { WatermarkContent } from '#/services/photoWatermark/api';
import { Toast } from '#/widgets/overlay/Toast';
import { getPositionInfo, markAt, moveWithin, type Point, type QuarterTurn, shownSize } from './placement';
import { useQuarterTurn } from './useQuarterTurn';
import { useTurning } from './useTurning';
import { useWatermarkRows } from './useWatermarkRows';
import { WatermarkRows } from './WatermarkRows';

export interface Watermark {
  /** Holds what shows now, and where. The function that it returns draws that onto a photo and gives the new one. */
  hold(): (photo: string) => Promise<string>;
}

interface Props {
  ref?: Ref<Watermark>;
  /** The size of the preview over which it lies. */
  maxWidth: number;
  maxHeight: number;
  watermarkContentList: readonly WatermarkContent[];
  watermarkData?: WatermarkData;
}

/** A place holds for the way the device was held when it was chosen; turned, the mark begins anew in its corner. */
interface Move extends Point {
  turn: QuarterTurn;
}

/** What comes onto the photo, where the user wants it to be. */
export function VisionWaterMarkView({ ref, maxWidth, maxHeight, watermarkContentList, watermarkData }: Props) {
  const rows = useWatermarkRows(watermarkContentList, watermarkData);
  const turn = useQuarterTurn();
  const turning = useTurning(turn);
  const [mark, setMark] = useState<Size>({ width: 0, height: 0 });
  const [move, setMove] = useState<Move>({ turn, x: 0, y: 0 });
  const upright = useRef<View>(null);
  const lastPicture = useRef<{ rows: unknown; path: string } | null>(null);

  const box = { width: maxWidth, height: maxHeight };
  // Also once the device is held as before.
  if (move.turn !== turn) setMove({ turn, x: 0, y: 0 });
  const moved = move.turn === turn ? move : { x: 0, y: 0 };
  const at = markAt(mark, box, turn, moved);

  /** The same picture serves as long as the rows read the same. */
  const draw = async () => {
    if (lastPicture.current?.rows !== rows) lastPicture.current = { rows, path: await snapshot(upright) };
    return lastPicture.current.path;
  };
  useImperativeHandle(ref, () => ({
    hold() {
      const place = getPositionInfo(mark, box, turn, at);
      const picture = draw().catch((error) => {
        logError('drawing the watermark', error);
        Toast.info(t('水印生成失败，照片未带水印'));
        return null;
      });
      return async (photo) => combineImage(photo, await picture, place, box);
    },
  }));

  const latest = useLatest({ mark, box, turn, moved });
  const [drag] = useState(() => {
    let start: Move = { turn: 0, x: 0, y: 0 };
    return PanResponder.create({
      onStartShouldSetPanResponderCapture: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        start = { turn: latest.current.turn, ...latest.current.moved };
      },
      onPanResponderMove: (_event, { dx, dy }) => {
        const now = latest.current;
        // The device was turned under the finger: the mark has gone to another corner.
        if (now.turn !== start.turn) return;
        setMove({
          turn: start.turn,
          ...moveWithin(now.mark, now.box, now.turn, { x: start.x + dx, y: start.y + dy }),
        });
      },
    });
  });

  const shown = shownSize(mark, turn);
  const place = {
    left: at.x + (shown.width - mark.width) / 2,
    top: at.y + (shown.height - mark.height) / 2,
    opacity: mark.width ? 1 : 0,
  };
  return (
    <>
      <View style={styles.unseen} aria-hidden>
        <WatermarkRows ref={upright} rows={rows} />
      </View>
      <Animated.View role="img" aria-label={t('水印')} style={[styles.mark, place, turning]} {...drag.panHandlers}>
        <WatermarkRows
          rows={rows}
          onLayout={({ nativeEvent: { layout } }) => setMark({ width: layout.width, height: layout.height })}
        />
      </Animated.View>
    </>
  );
}

const styles = StyleSheet.create({
  mark: { position: 'absolute', cursor: 'pointer' },
  // Turned, a view cannot be drawn upright by every system, so that its twin is.
  unseen: { position: 'absolute', left: -10_000, top: 0, pointerEvents: 'none' },
});
