import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { CircleProgressView } from './CircleProgressView';

interface BarProps {
  height?: number;
  /** Progress in per cent. */
  progress?: number;
  children?: ReactNode;
}

/** A progress bar that fills from the left. */
export function UploadingProcessView({ height = 5, progress = 0, children }: BarProps) {
  const shape = { height, borderRadius: height / 2 };
  return (
    <View
      accessible
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={progress}
      style={[styles.track, shape]}
    >
      <View style={[shape, { width: `${progress}%`, backgroundColor: AppTheme.primaryColor }]} />
      {children}
    </View>
  );
}

interface CircleProps {
  progress: number;
  raduis: number;
  totalNum?: number;
  children?: ReactNode;
}

export const UploadingCircleProcessView = (props: CircleProps) => <CircleProgressView {...props} />;

const styles = StyleSheet.create({
  track: { width: '100%', overflow: 'hidden', backgroundColor: `${color.textSecond}BF` },
});
