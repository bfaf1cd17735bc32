import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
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
  if (!count) return null;
  return (
    <View style={styles.capsule}>
      <AppText maxFontSizeMultiplier={1} style={styles.text}>
        {count}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  capsule: {
    position: 'absolute',
    top: -6,
    left: 28,
    minWidth: size.badge,
    height: size.badge,
    paddingHorizontal: 5,
    borderRadius: size.badge / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#C2410C',
  },
  text: { color: color.white, fontSize: font.note, lineHeight: 16 },
});
