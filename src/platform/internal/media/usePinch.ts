import { useRef, useState } from 'react';
import { type GestureResponderHandlers, PanResponder } from 'react-native';
import { fingerSpread } from '../../fingerSpread';

/** How far two fingers have spread, from 0 to 1. At 1 things look ten times as large as at 0. */
export function usePinch(): [spread: number, handlers: GestureResponderHandlers] {
  const [spread, setSpread] = useState(0);
  const latest = useRef({ spread, distance: 0 });
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (event) => fingerSpread(event) > 0,
      onPanResponderGrant: (event) => {
        latest.current.distance = fingerSpread(event);
      },
      onPanResponderMove: (event) => {
        const { distance, spread: before } = latest.current;
        const now = fingerSpread(event);
        // A finger may have left the screen and come back elsewhere.
        if (distance && now) {
          const next = Math.min(1, Math.max(0, before + Math.log10(now / distance)));
          latest.current.spread = next;
          setSpread(next);
        }
        latest.current.distance = now;
      },
    }),
  );
  return [spread, panHandlers];
}
