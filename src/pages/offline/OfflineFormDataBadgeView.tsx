import { type StyleProp, View, type ViewStyle } from 'react-native';
import { isSent, TaskManager } from '#/offline/projectQueues';
import { CountBadge } from '#/rights/badges/badgeViews';
import { Badge } from '#/widgets/Badge';
import { useQueue } from './useQueue';

/** The number of forms that have not reached the server, including refused ones. A dot if the queue cannot be read. */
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
