/*
 * Draws one overlay of the stack: a backdrop that fades in and, above it, a box that holds the
 * overlay's element at the place its options ask for. While `top` is true, the layer also takes
 * the focus and the back key, and the cleanup of that effect gives both up. The layer stores no
 * open state: a tap on the backdrop or a change of the window's width calls `dismissOverlay`, and
 * the host then renders the shorter stack. The back key and Escape do the same, unless the options
 * bring their own `onBack`.
 */
import { useEffect, useLayoutEffect, useRef } from 'react';
import {
  Animated,
  Dimensions,
  KeyboardAvoidingView,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, wideWindow } from '#/core/tokens';
import { onBack } from '#/platform/shell';
import { noteAppearance } from '../touches';
import { useAppearAnimation } from '../useAppearAnimation';
import { trapFocus } from './focus';
import { dismissOverlay, type Overlay, type OverlayPosition } from './stack';

/**
 * The container is a column by default, so `justifyContent` places the box vertically. `right`
 * turns it into a row, where `flex-end` means the right edge and `stretch` gives the panel the
 * full height.
 */
const places: Record<OverlayPosition, ViewStyle> = {
  center: { justifyContent: 'center', alignItems: 'center' },
  top: { justifyContent: 'flex-start', alignItems: 'stretch' },
  bottom: { justifyContent: 'flex-end', alignItems: 'stretch' },
  right: { flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'stretch' },
  fill: { alignItems: 'stretch' },
};

/** Sheets and panels reach the window's edge and handle the safe area themselves. */
const keepsInsideSafeArea = (position: OverlayPosition) => position === 'center';

interface Props {
  overlay: Overlay;
  /** True for the uppermost dialog, which the user has to answer. */
  top: boolean;
}

export function OverlayLayer({ overlay, top }: Props) {
  const { key, element, notice } = overlay;
  const {
    modal,
    backdropOpacity = 0.5,
    position = 'center',
    passThrough,
    isBusy,
    closeOnResize,
    role,
    label,
    onBack: leave,
  } = overlay.options;
  // Only a centred box gets these insets, including a bottom sheet that is centred on a wide
  // window. An inset of 47 at the top gives a padding of 47 + 24 = 71.
  const insets = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  // On wide windows, a sheet at the bottom would be far from the button that opened it, so centre it.
  const place = position === 'bottom' && !passThrough && width >= wideWindow.dialogs ? 'center' : position;
  // Fades only the backdrop, not the element. The value is multiplied by `backdropOpacity`, so at
  // 1 the default backdrop is half opaque.
  const appear = useAppearAnimation(150);
  const box = useRef<View>(null);

  // The cleanup also calls it, because the view below becomes visible when this one closes.
  useLayoutEffect(() => {
    if (!top || isBusy) return;
    noteAppearance();
    return noteAppearance;
  }, [top, isBusy]);

  // Runs again whenever `top` changes: a dialog that opens above makes this one release the back
  // key, and closing that dialog registers it again. `updateOverlay` keeps the options object, so
  // a new element does not restart the effect.
  useEffect(() => {
    if (!top) return;
    const dismiss = leave ?? (() => dismissOverlay(key));
    // With `passThrough` the page stays in use, so the focus is not moved, but the back key is
    // still handled below.
    const release = box.current && !passThrough ? trapFocus(box.current, dismiss) : undefined;
    const stop = onBack(() => {
      dismiss();
      // Reports the press as handled, so that the page below does not go back too.
      return true;
    });
    return () => {
      release?.();
      stop();
    };
  }, [top, key, passThrough, leave]);

  useEffect(() => {
    if (!closeOnResize) return;
    // The width at the time the effect starts. A change from 390 × 844 to 390 × 500 keeps the
    // overlay open, while one to 844 × 390 closes it.
    const { width } = Dimensions.get('window');
    const watch = Dimensions.addEventListener('change', ({ window }) => {
      if (window.width !== width) dismissOverlay(key);
    });
    return () => watch.remove();
  }, [closeOnResize, key]);

  return (
    <View style={[StyleSheet.absoluteFill, styles.layer]}>
      {!passThrough && (
        <Pressable
          style={StyleSheet.absoluteFill}
          accessible={false}
          tabIndex={-1}
          onPress={modal || notice ? undefined : () => dismissOverlay(key)}
        >
          {/* On phones, a backdrop without a `Pressable` would let touches through while it is transparent. */}
          <Animated.View style={[styles.backdrop, { opacity: Animated.multiply(appear, backdropOpacity) }]} />
        </Pressable>
      )}
      <KeyboardAvoidingView
        behavior="padding"
        style={[
          styles.place,
          places[place],
          keepsInsideSafeArea(place) && { paddingTop: insets.top + 24, paddingBottom: insets.bottom + 24 },
        ]}
      >
        <View
          ref={box}
          style={[styles.box, position === 'fill' && styles.fill]}
          role={notice ? undefined : (role ?? 'dialog')}
          aria-modal={notice || passThrough || role === 'menu' ? undefined : true}
          aria-label={label}
          tabIndex={notice ? undefined : -1}
        >
          {element}
        </View>
      </KeyboardAvoidingView>
    </View>
  );
}

/**
 * With `box-none`, these views take no touches themselves. A tap beside the element therefore
 * reaches the backdrop or, with `passThrough`, the page.
 */
const styles = StyleSheet.create({
  layer: { pointerEvents: 'box-none' },
  backdrop: { flex: 1, backgroundColor: color.black },
  place: { flex: 1, pointerEvents: 'box-none' },
  box: { flexShrink: 1, maxWidth: '100%', maxHeight: '100%', pointerEvents: 'box-none' },
  fill: { flex: 1 },
});
