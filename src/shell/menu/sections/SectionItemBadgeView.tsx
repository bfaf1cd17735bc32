import type { StyleProp, ViewStyle } from 'react-native';
import type { MenuItem } from '#/core/records';
import { CachedBadgeView } from '#/rights/badges/badgeViews';

interface Props {
  item?: Pick<MenuItem, 'code' | 'moduleCode'>;
  style?: StyleProp<ViewStyle>;
}

/** What waits in the module of a menu entry; an entry without a module names its count in its code. */
export const SectionItemBadgeView = ({ item, style }: Props) => (
  <CachedBadgeView item={item?.moduleCode ? { moduleCode: item.moduleCode } : item} style={style} />
);
