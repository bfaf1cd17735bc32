import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { inColumn, space } from '#/core/tokens';
import { useTestPageTaps } from '#/shell/useTestPageTaps';

interface Props {
  header?: ReactNode;
  children: ReactNode;
}

/** The list on all settings pages. Repeated taps on the empty area at its end open the test pages. */
export function SettingsList({ header, children }: Props) {
  const tap = useTestPageTaps(6, 3000);
  return (
    <ScrollView bounces={false} contentContainerStyle={styles.content}>
      {header}
      <View style={[styles.column, !header && styles.apart]}>
        {children}
        <Pressable accessible={false} tabIndex={-1} style={styles.door} onPress={tap} />
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  column: { ...inColumn.form },
  apart: { paddingTop: space.card },
  door: { height: 60, outlineWidth: 0 },
});
