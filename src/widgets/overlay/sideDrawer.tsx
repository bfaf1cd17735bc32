import type { ReactElement } from 'react';
import { Animated, StyleSheet, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { useAppearAnimation } from '../useAppearAnimation';
import { closeOverlay, openOverlay } from '.';

/** The drawer's share of the window. A tap on the rest closes it. */
const SHARE = 0.8;
const MOST = 420;

function SidePanel({ children }: { children: ReactElement }) {
  const width = Math.min(useWindowDimensions().width * SHARE, MOST);
  const { top, bottom } = useSafeAreaInsets();
  const translateX = useAppearAnimation(200).interpolate({ inputRange: [0, 1], outputRange: [-width, 0] });
  return (
    <Animated.View
      style={[styles.panel, { width, paddingTop: top, paddingBottom: bottom, transform: [{ translateX }] }]}
    >
      {children}
    </Animated.View>
  );
}

/** A panel that slides in from the left edge. The session can also close it, for example when the login page opens. */
export const makeSideDrawer = (label: () => string) => {
  let key = '';
  const close = (): void => closeOverlay(key);
  const open = (panel: ReactElement): void => {
    close();
    const onClose = () => {
      storage.drawerView = null;
    };
    key = openOverlay(<SidePanel>{panel}</SidePanel>, { position: 'fill', label: label(), onClose });
    storage.drawerView = { close };
  };
  return { open, close };
};

const styles = StyleSheet.create({
  panel: { position: 'absolute', top: 0, bottom: 0, left: 0, backgroundColor: color.white },
});
