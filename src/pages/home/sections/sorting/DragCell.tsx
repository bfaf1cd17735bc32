import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet } from 'react-native';
import type { CellSize, Point } from './places';

/** Long enough that a tap with gloves doesn't count as a long press. */
const holdTime = 250;

interface Props extends Point {
  size: CellSize;
  isHeld: boolean;
  onPress?: () => void;
  /** Called with the animated position of the cell, through which the grid moves it. */
  onPickUp?: (position: Animated.ValueXY) => void;
  onLetGo: () => void;
  /** Called with the name of an arrow key that was pressed on the cell. */
  onArrow?: (key: string) => void;
  children: ReactNode;
}

interface KeyPress {
  nativeEvent: { key: string };
  preventDefault(): void;
}

const keyboard = (onArrow: (key: string) => void) => ({
  onKeyDown: (event: KeyPress) => {
    const { key } = event.nativeEvent;
    if (!key.startsWith('Arrow')) return;
    // Keeps the page from scrolling.
    event.preventDefault();
    onArrow(key);
  },
});

/** A cell of the grid. It slides to its place unless the user is dragging it. */
export function DragCell({ x, y, size, isHeld, onPress, onPickUp, onLetGo, onArrow, children }: Props) {
  const [position] = useState(() => new Animated.ValueXY({ x, y }));
  useEffect(() => {
    if (isHeld) return;
    const slide = Animated.timing(position, { toValue: { x, y }, duration: 180, useNativeDriver: false });
    slide.start();
    return () => slide.stop();
  }, [position, x, y, isHeld]);
  const { width, height } = size;
  const lift = { transform: [...position.getTranslateTransform(), { scale: isHeld ? 1.05 : 1 }] };
  return (
    <Animated.View style={[styles.cell, { width, height }, lift, isHeld && styles.held]}>
      <Pressable
        role={onPress && 'button'}
        tabIndex={onPress || onArrow ? 0 : -1}
        {...(onArrow && keyboard(onArrow))}
        delayLongPress={holdTime}
        style={({ pressed }) => [styles.fill, pressed && !isHeld && onPress && styles.pressed]}
        onPress={onPress}
        onLongPress={onPickUp && (() => onPickUp(position))}
        onPressOut={onLetGo}
      >
        {children}
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  cell: { position: 'absolute', left: 0, top: 0 },
  held: { zIndex: 1, opacity: 0.8 },
  fill: { flex: 1 },
  pressed: { opacity: 0.5 },
});
