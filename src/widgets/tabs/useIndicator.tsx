import { LinearGradient } from 'expo-linear-gradient';
import { useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { TabIndicator } from './tabItem';

export interface IndicatorProps {
  /** Mark of the active tab. */
  indicator?: 'none' | 'normal' | 'linearGradient';
  /** Look of the "normal" mark. */
  indicatorStyle?: StyleProp<ViewStyle>;
  /** Colours of the "linearGradient" mark, from left to right. */
  linearGradient?: string[];
}

/** The mark under the active tab. One without its look is not drawn, and the log says so. */
export function useIndicator({ indicator = 'none', indicatorStyle, linearGradient }: IndicatorProps): TabIndicator {
  const [first, second = first, ...rest] = linearGradient ?? [];
  const missing =
    (indicator === 'linearGradient' && !first && 'linearGradient') ||
    (indicator === 'normal' && !indicatorStyle && 'indicatorStyle');
  useEffect(() => {
    if (missing) console.log(`you should set a ${missing} property!`);
  }, [missing]);

  if (indicator === 'none' || missing) return 'none';
  if (indicator === 'normal' || !first || !second) return <View style={[styles.line, indicatorStyle]} />;
  return <LinearGradient style={styles.line} colors={[first, second, ...rest]} start={[0, 0]} end={[1, 0]} />;
}

const styles = StyleSheet.create({ line: { alignSelf: 'stretch', height: 3, marginTop: 4 } });
