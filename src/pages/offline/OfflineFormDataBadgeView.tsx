import type { StyleProp, ViewStyle } from 'react-native';
import { isSent, TaskManager } from '#/offline/tasks';
import { CountBadge } from '#/rights/badges/badgeViews';
import { useQueue } from './useQueue';

/** How many forms have still to reach the server, refused ones among them. */
export function OfflineFormDataBadgeView({ style }: { style?: StyleProp<ViewStyle> }) {
  const { queue } = useQueue(TaskManager.formDataTaskQueue);
  const count = queue?.taskItems.filter((form) => !isSent(form)).length ?? 0;
  return <CountBadge count={count} style={style} />;
}
