import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, radius, wideWindow } from '#/core/tokens';

/** The white background of a sheet at the bottom of the window. On wide windows, it is a dialog. */
export function SheetFrame({ children }: { children: ReactNode }) {
  const { width, height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.sheet,
        { maxHeight: height - top, paddingBottom: bottom },
        width >= wideWindow.dialogs && styles.dialog,
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: {
    flexShrink: 1,
    borderTopLeftRadius: radius.settingsCard,
    borderTopRightRadius: radius.settingsCard,
    backgroundColor: color.white,
    overflow: 'hidden',
  },
  dialog: { width: 480, borderRadius: radius.settingsCard },
});
