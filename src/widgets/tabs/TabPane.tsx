import { type ReactNode, use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InSight } from './inSight';

/**
 * What belongs to one of several tabs. It does not exist before the tab is first looked at; a tab that was left stays as it
 * is, and its lists wait with loading until they are seen again.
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
