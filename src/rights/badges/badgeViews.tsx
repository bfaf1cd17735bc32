import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { MenuItem } from '#/core/records';
import { Badge } from '#/widgets/Badge';
import { menuBadgeKey, moduleBadgeKey } from './cachedBadges';
import { useBadge } from './useBadge';

interface CountProps {
  count: number;
  style?: StyleProp<ViewStyle>;
}

/** Overlaps the end of the preceding view, and passes touches through to it. */
export const CountBadge = ({ count, style }: CountProps) => (
  <Badge count={count} style={[style, styles.count, count > 99 && styles.wide]} />
);

interface MenuProps {
  item?: Pick<MenuItem, 'code' | 'moduleCode'> | null;
  /** Position of a count. A dot has its own position. */
  style?: StyleProp<ViewStyle>;
}

/** The badge of a menu entry. */
export function CachedBadgeView({ item, style }: MenuProps) {
  const { count, type } = useBadge(menuBadgeKey(item));
  if (count === 0) return null;
  if (type !== 'dot') return <CountBadge count={count} style={style} />;
  return (
    <View style={styles.dot}>
      <Badge type="dot" />
    </View>
  );
}

/** The badge of a module, always as a count. */
export function ModuleBadgeView({ moduleCode }: { moduleCode?: string | null }) {
  return <CountBadge count={useBadge(moduleBadgeKey(moduleCode)).count} />;
}

const styles = StyleSheet.create({
  count: { marginLeft: -20, pointerEvents: 'none' },
  wide: { marginLeft: -25 },
  dot: { paddingRight: 10, pointerEvents: 'none' },
});
