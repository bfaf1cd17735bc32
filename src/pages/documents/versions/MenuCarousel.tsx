/*
 * Draws a row of overlapping pictures whose positions and sizes all derive from one animated
 * value, `place`, the index currently at the centre. The parent owns `index`: a swipe or a press
 * only calls `onChange`, and the effect then slides `place` to the index that comes back. During a
 * swipe the pan responder writes `place` directly, so the pictures follow the finger until the
 * release settles on a neighbour or returns.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, PanResponder, Pressable, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { loadIcon } from '#/widgets/icons/icons';

interface Entry {
  id: string;
  name: string;
  icon?: string;
}

interface Props {
  entries: readonly Entry[];
  /** The index of the entry in front. */
  index: number;
  onChange: (index: number) => void;
}

const picture = { width: 196, height: 176 };
/** The distance between the centres of two pictures. */
const step = 200;
const behind = 0.78;

/** Large pictures side by side, one of them in front. The user swipes or presses them. */
export function MenuCarousel({ entries, index, onChange }: Props) {
  const [place] = useState(() => new Animated.Value(index));
  // The pan responder is created once and would keep the props of the first render, so its
  // handlers read the current ones from this ref.
  const latest = useRef({ index, onChange, last: entries.length - 1 });
  useEffect(() => {
    latest.current = { index, onChange, last: entries.length - 1 };
    Animated.timing(place, { toValue: index, duration: 200, useNativeDriver: false }).start();
  }, [place, index, onChange, entries]);

  /** Browsers also report a press at the end of a swipe, which has to be ignored. */
  const hasSwiped = useRef(false);
  const [swipe] = useState(() => {
    const settle = (distance: number) => {
      // The flag is cleared in a timeout, so that a press reported directly after the release
      // still finds it set.
      setTimeout(() => {
        hasSwiped.current = false;
      });
      const { index: from, onChange: change, last } = latest.current;
      // Moving more than 40 (200 / 5) goes one entry on, however long the swipe: from index 1, a
      // distance of -60 leads to 2 and +60 to 0. At either end the result is clamped.
      const aim = Math.abs(distance) > step / 5 ? from - Math.sign(distance) : from;
      const to = Math.min(last, Math.max(0, aim));
      // Without a new index the parent has nothing to change and the effect would not run, so the
      // picture is moved back here.
      if (to === from) Animated.timing(place, { toValue: from, duration: 200, useNativeDriver: false }).start();
      else change(to);
    };
    return PanResponder.create({
      onMoveShouldSetPanResponder: (_event, { dx, dy }) => Math.abs(dx) > 8 && Math.abs(dx) > Math.abs(dy),
      onPanResponderMove: (_event, { dx }) => {
        hasSwiped.current = true;
        // Dragging left by 100 from index 1 sets 1.5, halfway to the next picture.
        place.setValue(latest.current.index - dx / step);
      },
      onPanResponderRelease: (_event, { dx }) => settle(dx),
      onPanResponderTerminate: () => settle(0),
    });
  });

  return (
    <View>
      <View role="tablist" style={styles.row} {...swipe.panHandlers}>
        {entries.map(({ id, name, icon }, number) => {
          const around = [number - 1, number, number + 1];
          // With `place` at 1, entry 2 lies 200 to the right at a scale of 0.78.
          const translateX = Animated.multiply(Animated.subtract(number, place), step);
          const scale = place.interpolate({
            inputRange: around,
            outputRange: [behind, 1, behind],
            extrapolate: 'clamp',
          });
          return (
            <Animated.View key={id} style={[styles.place, { transform: [{ translateX }, { scale }] }]}>
              <Pressable
                role="tab"
                aria-label={name}
                aria-selected={number === index}
                onPress={() => hasSwiped.current || onChange(number)}
              >
                <Animated.Image
                  source={loadIcon(icon, loadIcon('icon_sets_design'))}
                  style={picture}
                  resizeMode="contain"
                />
              </Pressable>
            </Animated.View>
          );
        })}
      </View>
      <View style={styles.dots}>
        {entries.map(({ id }, number) => (
          <View key={id} style={[styles.dot, number === index && { backgroundColor: AppTheme.imageTintColor }]} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: 192, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  place: { ...picture, position: 'absolute' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 8, paddingVertical: 8 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#CACACA' },
});
