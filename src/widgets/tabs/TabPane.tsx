import { type ReactNode, use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InSight } from './inSight';

/**
 * The content of one of several tabs. It is mounted when the tab is first opened. When the tab is hidden, the content
 * keeps its state, and its lists load only after the tab is visible again.
 */
export function TabPane({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  const isAroundInSight = use(InSight);
  const [wasShown, setWasShown] = useState(isShown);
  if (isShown && !wasShown) setWasShown(true);
  if (!wasShown) return null;
  return (
    <View style={isShown ? styles.shown : styles.hidden}>
      <InSight value={isAroundInSight && isShown}>{children}</InSight>
    </View>
  );
}

const styles = StyleSheet.create({ shown: { flex: 1 }, hidden: { display: 'none' } });
