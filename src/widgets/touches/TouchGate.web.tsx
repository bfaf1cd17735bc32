import { useEffect } from 'react';
import { View, type ViewProps } from 'react-native';
import { hasLooked, isTooEarly } from '.';

const hear = (event: MouseEvent) => {
  const { clientX: x, clientY: y, timeStamp: time, detail } = event;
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
    document.addEventListener('click', hear, true);
    document.addEventListener('input', hasLooked, true);
    return () => {
      document.removeEventListener('click', hear, true);
      document.removeEventListener('input', hasLooked, true);
    };
  }, []);
  return <View {...props} />;
}
