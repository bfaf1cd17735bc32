import type { ReactNode, Ref } from 'react';
import { Pressable, type PressableProps, View } from 'react-native';

interface Props extends Omit<PressableProps, 'children' | 'hitSlop'> {
  ref?: Ref<View>;
  /** How far beyond its drawn edge a press still counts, at the sides or above and below. */
  reach: number | { x?: number; y?: number };
  children?: ReactNode;
}

/** A pressable thing that is drawn smaller than a gloved thumb needs. */
export function TouchTarget({ reach, children, ...rest }: Props) {
  const { x = 0, y = 0 } = typeof reach === 'number' ? { x: reach, y: reach } : reach;
  return (
    <Pressable {...rest} hitSlop={{ left: x, right: x, top: y, bottom: y }}>
      {/* Browsers know no hit slop; there the unseen child takes the press. */}
      <View style={{ position: 'absolute', left: -x, right: -x, top: -y, bottom: -y }} />
      {children}
    </Pressable>
  );
}
