import { type ReactNode, type Ref, useEffect, useState } from 'react';
import { StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { type Camera, type CameraSide, CameraView } from '#/platform/media/CameraView';
import type { Size } from '#/platform/media/picture';
import { keepAwake } from '#/platform/window/keepAwake';
import { lockPortrait } from '#/platform/window/orientation';
import { CameraProblem } from './CameraProblem';
import { previewSize } from './previewSize';

interface Props {
  camera: Ref<Camera>;
  side: CameraSide;
  torch: boolean;
  takes: 'photos' | 'videos' | 'both';
  isSmall?: boolean;
  onReady: (ready: boolean) => void;
  /** Called with the text of a QR code in the picture. */
  onCode?: (text: string) => void;
  /** Drawn over the picture. Receives its size. */
  overlay?: (preview: Size) => ReactNode;
  /** Message instead of the picture, if the page has one of its own. */
  refusal?: string;
  /** The bars at both ends. Their items are side by side, or one above the other in a wide window. */
  topBar: ReactNode;
  bottomBar: ReactNode;
}

/**
 * Layout that all cameras of the client share: the live picture, covered only by what appears on the photo, and two
 * bars.
 */
export function CameraFrame({ overlay, refusal, topBar, bottomBar, onReady, ...view }: Props) {
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const [room, setRoom] = useState<Size>({ width: 0, height: 0 });
  const [failed, setFailed] = useState<{ side: CameraSide; error: Error }>();
  const problem = failed?.side === view.side ? failed.error : undefined;

  useEffect(() => lockPortrait(), []);
  useEffect(() => keepAwake(), []);

  const wide = window.width > window.height;
  const preview = previewSize(room);
  const edges = {
    paddingTop: insets.top,
    paddingBottom: insets.bottom,
    paddingLeft: insets.left,
    paddingRight: insets.right,
  };
  const onProblem = (error: Error) => {
    onReady(false);
    setFailed({ side: view.side, error });
  };
  return (
    <View style={[styles.frame, edges, wide && styles.wide]}>
      <StatusBar barStyle="light-content" />
      <View style={[styles.bar, wide && styles.column]}>{topBar}</View>
      <View style={styles.room} onLayout={({ nativeEvent: { layout } }) => setRoom(layout)}>
        {problem && <CameraProblem message={refusal ?? t(problem.message)} onRetry={() => setFailed(undefined)} />}
        {!problem && preview.width > 0 && (
          <View style={[styles.preview, preview]}>
            <CameraView
              {...view}
              ref={view.camera}
              onReady={() => onReady(true)}
              onProblem={onProblem}
              style={preview}
            />
            {overlay?.(preview)}
          </View>
        )}
      </View>
      <View style={[styles.bar, styles.bottom, wide && styles.column]}>{bottomBar}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: color.black },
  wide: { flexDirection: 'row' },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 20 },
  column: { flexDirection: 'column-reverse', width: 96, paddingHorizontal: 0, paddingVertical: 20 },
  bottom: { minHeight: 104 },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  preview: { overflow: 'hidden' },
});
