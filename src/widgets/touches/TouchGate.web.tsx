import { useEffect } from 'react';
import { View, type ViewProps } from 'react-native';
import { acceptNextTap, isTooEarly } from '.';

/** The start of a press counts, so that a long press does not also tap what it has opened. */
let beganAt: number | undefined;
const begin = ({ timeStamp }: Event) => {
  beganAt = timeStamp;
};

const onClick = (event: MouseEvent) => {
  const { clientX: x, clientY: y, timeStamp, detail } = event;
  const time = beganAt ?? timeStamp;
  beganAt = undefined;
  // Clicks by the keyboard or by code have a `detail` of 0.
  if (!detail) return;
  const isMouse = (event as PointerEvent).pointerType === 'mouse';
  // `detail` distinguishes the second click of a double click. It is ignored on touch screens, which may report touches
  // as a mouse.
  const isAimed = isMouse && detail === 1 && !navigator.maxTouchPoints;
  if (!isTooEarly({ x, y, time }, isAimed ? 'aim' : isMouse ? 'mouse' : 'thumb')) return;
  event.preventDefault();
  event.stopPropagation();
};

/** Wraps the whole client and blocks touches that were meant for the previous page or dialog. */
export function TouchGate(props: ViewProps) {
  useEffect(() => {
    document.addEventListener('pointerdown', begin, true);
    document.addEventListener('click', onClick, true);
    document.addEventListener('input', acceptNextTap, true);
    return () => {
      document.removeEventListener('pointerdown', begin, true);
      document.removeEventListener('click', onClick, true);
      document.removeEventListener('input', acceptNextTap, true);
    };
  }, []);
  return <View {...props} />;
}
