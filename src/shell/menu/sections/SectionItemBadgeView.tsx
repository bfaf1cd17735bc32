import type { StyleProp, ViewStyle } from 'react-native';
import type { MenuItem } from '#/core/records';
import { CachedBadgeView } from '#/rights/badges/badgeViews';

interface Props {
  item?: Pick<MenuItem, 'code' | 'moduleCode'>;
  style?: StyleProp<ViewStyle>;
}

/** The number of open items in the module of a menu entry. Without a module, the entry's code names the count. */
export const SectionItemBadgeView = ({ item, style }: Props) => (
  <CachedBadgeView item={item?.moduleCode ? { moduleCode: item.moduleCode } : item} style={style} />
);
