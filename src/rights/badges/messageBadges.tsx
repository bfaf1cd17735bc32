import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { type MessageNumbers, storage } from '#/core/session';
import { on } from '#/platform/events';
import { MESSAGE_COUNTS, MessageTask } from '#/services/messages';
import { Badge } from '#/widgets/Badge';
import { CountBadge } from './badgeViews';
import { useEachVisit } from './useEachVisit';

interface Props {
  /** The initial number, instead of the last known one. */
  badge?: number | string | null;
}

const total = ({ noticeCount, markupCount }: MessageNumbers): number => noticeCount + markupCount;

/** The number of unread messages, reloaded each time the user returns to the page. */
const useUnread = (badge: Props['badge']): number => {
  const [count, setCount] = useState(() => Number(badge ?? total(storage.getMessageNumberInfo())));
  useEffect(() => on(MESSAGE_COUNTS, (numbers) => setCount(total(numbers))), []);
  useEachVisit(() => {
    void MessageTask.taskInstance('message').updateMessage(() => undefined);
  });
  return count;
};

export function MessageDotBadgeView({ badge }: Props) {
  return useUnread(badge) === 0 ? null : <Badge type="dot" style={styles.corner} />;
}

/** The newer home page shows only a dot. */
export function MessageCountBadgeView({ badge }: Props) {
  const count = useUnread(badge);
  if (count === 0) return null;
  return storage.isNewArchitecture() ? (
    <Badge type="dot" style={styles.onButton} />
  ) : (
    <CountBadge count={count} style={styles.above} />
  );
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', top: 0, right: 0, pointerEvents: 'none' },
  above: { zIndex: 1, pointerEvents: 'none' },
  /** At the corner of the preceding button. */
  onButton: { zIndex: 1, marginLeft: -20, marginRight: 12, marginBottom: 20, pointerEvents: 'none' },
});
