import { useIsFocused } from '@react-navigation/native';
import { type ReactElement, useEffect, useRef } from 'react';
import { Animated, StyleSheet, useWindowDimensions, type View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { closeOverlay, openOverlay } from '#/widgets/overlay';
import { enterPage } from '#/widgets/overlay/focus';
import { useAppearAnimation } from '#/widgets/useAppearAnimation';

/** The panel's share of the window's width. The model beside it stays usable. */
const SHARE = { upright: 0.7, turned: 0.5 };
/** Maximum width of the panel, so that it does not cover more of the model than necessary. */
const WIDEST = 420;

function SidePanel({ children }: { children: ReactElement }) {
  const window = useWindowDimensions();
  const { top, right, bottom } = useSafeAreaInsets();
  const width = window.width * (window.width > window.height ? SHARE.turned : SHARE.upright);
  const translateX = useAppearAnimation(200).interpolate({ inputRange: [0, 1], outputRange: [width, 0] });
  const panel = useRef<View>(null);
  useEffect(() => (panel.current ? enterPage(panel.current) : undefined), []);
  const insets = { paddingTop: top, paddingRight: right, paddingBottom: bottom };
  return (
    <Animated.View ref={panel} tabIndex={-1} style={[styles.panel, insets, { width, transform: [{ translateX }] }]}>
      {children}
    </Animated.View>
  );
}

let key = '';

export const hideModelPannel = (): void => closeOverlay(key);

/** Shows a view in the panel beside the model, and replaces the current one. */
export const showModelPannelByView = (view: ReactElement, label = t('模型')): void => {
  hideModelPannel();
  key = openOverlay(<SidePanel>{view}</SidePanel>, { position: 'right', passThrough: true, label });
};

/** The panel lies above all pages, so close it when the viewer's page is left. */
export function usePanelPlace(): void {
  const isFocused = useIsFocused();
  useEffect(() => (isFocused ? hideModelPannel : undefined), [isFocused]);
}

const styles = StyleSheet.create({
  panel: {
    flex: 1,
    maxWidth: WIDEST,
    backgroundColor: color.white,
    borderLeftWidth: 1,
    borderColor: color.lineDay,
    pointerEvents: 'auto',
  },
});
