import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { ringArcs } from './ringArcs';

interface CircleProgressProps {
  progress?: number;
  /** The value of a full ring. */
  totalNum?: number;
  /** Outer radius. The view is a square with twice this width. */
  raduis?: number;
  progressWidth?: number;
  baseProgressWidth?: number;
  progressColor?: string;
  progressBaseColor?: string;
  /** Shows the children inside the ring. */
  centerViewMode?: boolean;
  centerViewStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A progress ring. While the total is unknown, it keeps its last state. */
export function CircleProgressView(props: CircleProgressProps) {
  const { progress = 0, totalNum = 360, raduis = 100, progressWidth = 2, baseProgressWidth = 2 } = props;
  const { progressColor = AppTheme.labelTextActionColor, progressBaseColor = color.lineDay } = props;
  const ring = ringArcs(raduis, progressWidth, progress, totalNum);
  const [last, setLast] = useState(ring);
  if (ring && String(ring.progress) !== String(last?.progress)) setLast(ring);
  const shown = ring ?? last;

  const side = Math.SQRT2 * (raduis - 1.5 * progressWidth);
  const centre = { left: raduis - side / 2, top: raduis - side / 2, width: side, height: side };
  return (
    <View style={{ width: 2 * raduis, height: 2 * raduis }}>
      <View
        accessible
        role="progressbar"
        aria-label={t('加载中')}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={totalNum ? Math.floor((100 * progress) / totalNum) : undefined}
      >
        <Svg width={2 * raduis} height={2 * raduis}>
          {shown?.base.map((path) => (
            <Path key={path} d={path} fill="none" stroke={progressBaseColor} strokeWidth={baseProgressWidth} />
          ))}
          {shown?.progress.map((path) => (
            <Path key={path} d={path} fill="none" stroke={progressColor} strokeWidth={progressWidth} />
          ))}
        </Svg>
      </View>
      {(props.centerViewMode ?? true) && (
        <View style={[styles.centre, centre, props.centerViewStyle]}>{props.children}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
});
