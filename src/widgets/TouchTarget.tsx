import type { ReactNode, Ref } from 'react';
import { Pressable, type PressableProps, View } from 'react-native';

interface Props extends Omit<PressableProps, 'children' | 'hitSlop'> {
  ref?: Ref<View>;
  /** How far outside the visible edge a tap still counts, horizontally and vertically. */
  reach: number | { x?: number; y?: number };
  children?: ReactNode;
}

/** A button that looks smaller than a thumb in a glove needs. */
export function TouchTarget({ reach, children, ...rest }: Props) {
  const { x = 0, y = 0 } = typeof reach === 'number' ? { x: reach, y: reach } : reach;
  return (
    <Pressable {...rest} hitSlop={{ left: x, right: x, top: y, bottom: y }}>
      {/* Browsers ignore `hitSlop`, so this invisible child extends the area there. */}
      <View style={{ position: 'absolute', left: -x, right: -x, top: -y, bottom: -y }} />
      {children}
    </Pressable>
  );
}
