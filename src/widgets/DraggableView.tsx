import { type ReactNode, useState } from 'react';
import { type LayoutRectangle, PanResponder, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useViewPosition, type ViewPosition } from '#/core/viewPosition';
import { useLatest } from '#/platform/useLatest';

/** A shorter movement counts as a tap, since thumbs are not steady. */
const SLIP = 6;

interface Props {
  /** The area of the page in which the view can be moved. */
  viewStyle?: StyleProp<ViewStyle>;
  /** The initial position in that area. */
  draggableViewStyle?: StyleProp<ViewStyle>;
  disableDrag?: boolean;
  children: ReactNode;
}

const within = (value: number, least: number, most: number) => Math.max(least, Math.min(value, Math.max(least, most)));

/** A floating view that the user can drag out of the way. A `ViewPositionProvider` around it stores the position. */
export function DraggableView({ viewStyle, draggableViewStyle, disableDrag = false, children }: Props) {
  const { position, setPosition } = useViewPosition();
  /** The position during a drag. */
  const [held, setHeld] = useState<ViewPosition>();
  const [room, setRoom] = useState<LayoutRectangle>();
  const [home, setHome] = useState<LayoutRectangle>();

  /** Keep the view visible if the window has become smaller. */
  const inRoom = ({ x, y }: ViewPosition): ViewPosition =>
    room && home
      ? {
          x: within(x, -home.x, room.width - home.x - home.width),
          y: within(y, -home.y, room.height - home.y - home.height),
        }
      : { x, y };
  const place = inRoom(held ?? position);

  const latest = useLatest({ place, inRoom, setPosition, disableDrag });
  const [responder] = useState(() => {
    let start: ViewPosition = { x: 0, y: 0 };
    const moved = (dx: number, dy: number) => latest.current.inRoom({ x: start.x + dx, y: start.y + dy });
    return PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_event, { dx, dy }) =>
        !latest.current.disableDrag && Math.hypot(dx, dy) > SLIP,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        start = latest.current.place;
        setHeld(start);
      },
      onPanResponderMove: (_event, { dx, dy }) => setHeld(moved(dx, dy)),
      onPanResponderEnd: (_event, { dx, dy }) => {
        void latest.current.setPosition(moved(dx, dy));
        setHeld(undefined);
      },
      onPanResponderTerminate: () => setHeld(undefined),
    });
  });
  return (
    <View style={[styles.room, viewStyle]} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout)}>
      <View
        // Browsers report the layout of a view only if its size changes. If the area changes, a new view reports its own.
        key={`${room?.width} ${room?.height}`}
        style={[styles.view, draggableViewStyle, { transform: [{ translateX: place.x }, { translateY: place.y }] }]}
        onLayout={({ nativeEvent }) => setHome(nativeEvent.layout)}
        {...responder.panHandlers}
      >
        <View style={held && styles.held}>{children}</View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Touches outside the view reach the page below.
  room: { position: 'absolute', pointerEvents: 'box-none' },
  view: { position: 'absolute' },
  // Otherwise, browsers also report a click on the content when the mouse button is released after a drag.
  held: { pointerEvents: 'none' },
});
