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
import { useTurnAnimation } from './useTurnAnimation';
import { useWatermarkRows } from './useWatermarkRows';
import { WatermarkRows } from './WatermarkRows';

export interface Watermark {
  /**
   * Captures the current watermark and its position. The returned function draws it on a photo and returns the new
   * photo's path.
   */
  hold(): (photo: string) => Promise<string>;
}

interface Props {
  ref?: Ref<Watermark>;
  /** Size of the preview below the watermark. */
  maxWidth: number;
  maxHeight: number;
  watermarkContentList: readonly WatermarkContent[];
  watermarkData?: WatermarkData;
}

/**
 * A position applies only to the device orientation in which it was chosen. After a turn, the mark is back in its
 * corner.
 */
interface Move extends Point {
  turn: QuarterTurn;
}

/** The watermark over the preview. The user can drag it. */
export function VisionWaterMarkView({ ref, maxWidth, maxHeight, watermarkContentList, watermarkData }: Props) {
  const rows = useWatermarkRows(watermarkContentList, watermarkData);
  const turn = useQuarterTurn();
  const turning = useTurnAnimation(turn);
  const [mark, setMark] = useState<Size>({ width: 0, height: 0 });
  const [move, setMove] = useState<Move>({ turn, x: 0, y: 0 });
  const upright = useRef<View>(null);
  const lastPicture = useRef<{ rows: unknown; path: string } | null>(null);

  const box = { width: maxWidth, height: maxHeight };
  // Reset the position for good, so that it does not come back when the device is turned back.
  if (move.turn !== turn) setMove({ turn, x: 0, y: 0 });
  const moved = move.turn === turn ? move : { x: 0, y: 0 };
  const at = markAt(mark, box, turn, moved);

  /** Reuse the picture as long as the rows are unchanged. */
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
        // The device was turned during the drag, and the mark has moved to another corner.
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
  // Not every system can capture a rotated view upright, so this unrotated copy outside the screen is captured.
  unseen: { position: 'absolute', left: -10_000, top: 0, pointerEvents: 'none' },
});
