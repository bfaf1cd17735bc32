import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { Badge } from '#/widgets/Badge';
import { getTaskNum } from './actions';

/** The number of tasks in the project that wait for the user. Hidden if there are none. */
export function ProjectTaskBadge({ projectId, tenantId }: { projectId: Id; tenantId: Id }) {
  const [count, setCount] = useState(0);
  useEffect(() => {
    let shown = true;
    const ask = () =>
      getTaskNum(projectId, tenantId).then(
        (answer) => shown && setCount(answer),
        (error: unknown) => logError('getTaskNum', error),
      );
    // Wait first, so that rows which only scroll past send no request.
    const timer = setTimeout(ask, 200);
    return () => {
      shown = false;
      clearTimeout(timer);
    };
  }, [projectId, tenantId]);
  return <Badge count={count} style={styles.corner} />;
}

const styles = StyleSheet.create({ corner: { position: 'absolute', top: -6, left: 28 } });
