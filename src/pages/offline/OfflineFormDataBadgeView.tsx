import { type StyleProp, View, type ViewStyle } from 'react-native';
import { isSent, TaskManager } from '#/offline/projectQueues';
import { CountBadge } from '#/rights/badges/badgeViews';
import { Badge } from '#/widgets/Badge';
import { useQueue } from './useQueue';

/** How many forms have still to reach the server, refused ones among them; a dot when nobody can say. */
export function OfflineFormDataBadgeView({ style }: { style?: StyleProp<ViewStyle> }) {
  const { queue, error } = useQueue(TaskManager.formDataTaskQueue);
  if (error) {
    return (
      <View style={style}>
        <Badge type="dot" />
      </View>
    );
  }
  const count = queue?.taskItems.filter((form) => !isSent(form)).length ?? 0;
  return <CountBadge count={count} style={style} />;
}
