/*
 * Draws a row of text tabs and underlines the active one. A tap reports the index through
 * `goToTab` and also moves the bar's own mark, so the owner does not need to pass the index back.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { font, size } from '#/core/tokens';
import { AppText } from '../AppText';

interface Props {
  /**
   * Titles serve as React keys, so no two tabs may share one.
   */
  tabs: { title: string }[];
  /** The initial tab. Later, the bar follows its own taps. */
  activeTab: number;
  goToTab: (index: number) => void;
}

/** Tabs in the colours of the page header. */
export function QRNTabBar({ tabs, activeTab, goToTab }: Props) {
  const [active, setActive] = useState(activeTab);
  const tint = AppTheme.navBarTintColor;
  return (
    <View role="tablist" style={[styles.bar, { backgroundColor: AppTheme.navBarColor }]}>
      {tabs.map(({ title }, index) => {
        const on = index === active;
        return (
          <Pressable
            key={title}
            role="tab"
            aria-selected={on}
            style={styles.tab}
            onPress={(event) => {
              event.preventDefault();
              // Runs at every tap, even on the tab that is already active.
              goToTab(index);
              setActive(index);
            }}
          >
            <AppText style={{ color: tint, fontSize: on ? font.title : 15 }}>{title}</AppText>
            {on && <View style={[styles.line, { backgroundColor: tint }]} />}
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * `line` is positioned absolutely, so the mark does not move the title.
 */
const styles = StyleSheet.create({
  bar: { minHeight: size.target, flexDirection: 'row', justifyContent: 'center' },
  tab: { minWidth: size.target, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 12.5 },
  line: { position: 'absolute', bottom: 2, width: 26, height: 2 },
});
