import { Image, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import type { TabFaceProps } from './tabItem';

/** The default view of a tab: its text and, if it has one, an icon that shows whether a filter is set. */
export function TabText({ item, text, active, indicator, buildTextStyle }: TabFaceProps & { text: string }) {
  const icon = loadIcon(item.icon);
  const tint = item.filterInfo?.hasChange ? AppTheme.primaryColor : color.tabStrip;
  return (
    <View style={styles.face}>
      <AppText style={buildTextStyle(active, indicator)}>{text}</AppText>
      {icon && <Image source={icon} style={[styles.icon, !active && styles.faint]} tintColor={tint} />}
    </View>
  );
}

const styles = StyleSheet.create({
  face: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: size.iconSmall, height: size.iconSmall, marginLeft: 2 },
  faint: { opacity: 0.8 },
});
