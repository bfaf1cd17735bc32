import { useEffect } from 'react';
import { View, type ViewProps } from 'react-native';
import { hasLooked, isTooEarly } from '.';

/** A press counts from when it began: a long one does not press what it has opened itself. */
let beganAt: number | undefined;
const begin = ({ timeStamp }: Event) => {
  beganAt = timeStamp;
};

const hear = (event: MouseEvent) => {
  const { clientX: x, clientY: y, timeStamp, detail } = event;
  const time = beganAt ?? timeStamp;
  beganAt = undefined;
  // Keys, and the client itself, press without a count.
  if (!detail) return;
  const isMouse = (event as PointerEvent).pointerType === 'mouse';
  // It tells the second click of two. Where there is a touch screen, some thumbs pass for a mouse.
  const isAimed = isMouse && detail === 1 && !navigator.maxTouchPoints;
  if (!isTooEarly({ x, y, time }, isAimed ? 'aim' : isMouse ? 'mouse' : 'thumb')) return;
  event.preventDefault();
  event.stopPropagation();
};

/** Stands around everything, and lets no touch through that was meant for what was there before. */
export function TouchGate(props: ViewProps) {
  useEffect(() => {
    document.addEventListener('pointerdown', begin, true);
    document.addEventListener('click', hear, true);
    document.addEventListener('input', hasLooked, true);
    return () => {
      document.removeEventListener('pointerdown', begin, true);
      document.removeEventListener('click', hear, true);
      document.removeEventListener('input', hasLooked, true);
    };
  }, []);
  return <View {...props} />;
}
