import { LinearGradient } from 'expo-linear-gradient';
import { useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { TabIndicator } from './tabItem';

export interface IndicatorProps {
  /** Type of the mark for the active tab. */
  indicator?: 'none' | 'normal' | 'linearGradient';
  /** Style of the "normal" mark. */
  indicatorStyle?: StyleProp<ViewStyle>;
  /** Colours of the "linearGradient" mark, from left to right. */
  linearGradient?: string[];
}

/** The mark of the active tab. If its style is missing, there is no mark and a log message explains why. */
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
