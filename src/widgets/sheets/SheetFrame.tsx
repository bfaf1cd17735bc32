import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, radius } from '#/core/tokens';

/** The white ground of a sheet at the foot of the window. On a wide window it stays as wide as a hand reads well. */
export function SheetFrame({ children }: { children: ReactNode }) {
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.sheet, { maxHeight: height - top, paddingBottom: Math.max(bottom, 8) }]}>{children}</View>
  );
}

const styles = StyleSheet.create({
  sheet: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    flexShrink: 1,
    borderTopLeftRadius: radius.settingsCard,
    borderTopRightRadius: radius.settingsCard,
    backgroundColor: color.white,
    overflow: 'hidden',
  },
});
