/*
 * Draws one button for each section key and scrolls the list through its ref, by the position of
 * the section.
 */
import type { RefObject } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { font } from '#/core/tokens';
import { AppText } from '../AppText';
import type { SectionedListHandle } from './SectionedList';
import type { Section } from './sections';

interface Props {
  list: RefObject<SectionedListHandle | null>;
  /**
   * Must have the same order as the sections in the list, since only the index is passed on.
   */
  sections: readonly Section[];
}

/** The section titles beside a long list. A tap scrolls to the section. */
export const LetterBar = ({ list, sections }: Props) => (
  <View style={styles.letters}>
    {sections.map(({ key }, sectionIndex) => (
      <Pressable
        key={key}
        role="button"
        style={styles.letter}
        onPress={() => list.current?.scrollToLocation({ sectionIndex, itemIndex: 0 })}
      >
        <AppText style={{ color: AppTheme.primaryColor, fontSize: font.note }}>{key}</AppText>
      </Pressable>
    ))}
  </View>
);

/**
 * Letters shrink from 28 to 18 when space is short: 26 of them take 728 at full height and at
 * least 468.
 */
const styles = StyleSheet.create({
  letters: { width: 32, justifyContent: 'center' },
  letter: { flexShrink: 1, minHeight: 18, height: 28, alignItems: 'center', justifyContent: 'center' },
});
