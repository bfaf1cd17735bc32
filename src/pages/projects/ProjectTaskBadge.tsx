import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { Badge } from '#/widgets/Badge';
import { getTaskNum } from './actions';

/** How many tasks of the project wait for the user; nothing while there are none. */
export function ProjectTaskBadge({ projectId, tenantId }: { projectId: Id; tenantId: Id }) {
  const [count, setCount] = useState(0);
  useEffect(() => {
    let shown = true;
    const ask = () =>
      getTaskNum(projectId, tenantId).then(
        (answer) => shown && setCount(answer),
        (error: unknown) => logError('getTaskNum', error),
      );
    // Rows that only pass by while the user scrolls ask for nothing.
    const timer = setTimeout(ask, 200);
    return () => {
      shown = false;
      clearTimeout(timer);
    };
  }, [projectId, tenantId]);
  return <Badge count={count} style={styles.corner} />;
}

const styles = StyleSheet.create({ corner: { position: 'absolute', top: -6, left: 28 } });
