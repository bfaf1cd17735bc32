/*
 * Shows a titled list from which the user picks one row or ticks several. Rows are named by their
 * index in `items` all the way from the first ticks to the answer, so filtering by text cannot
 * shift them. A single choice answers on the tap itself, while multiple choices collect in state
 * until the button is pressed. The list does not close itself: the owner does that in `onDone` or
 * `onClose`.
 */
import { useState } from 'react';
import { FlatList, Image, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, maxFontScale, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { ActionButton } from '../buttons/ActionButton';
import { CheckIcon } from '../icons/CheckIcon';
import { loadIcon } from '../icons/icons';
import { SheetTitle } from './SheetTitle';

interface Props<T> {
  title?: string | null;
  items: T[];
  /** Indexes of the items that are ticked at first. */
  chosen: ReadonlySet<number>;
  itemText: (item: T, index: number) => string;
  /** Adds a field that filters the rows by their text. */
  search?: boolean;
  /** The user ticks several rows and confirms them together. Without it, a tap on a row is the answer. */
  multiple?: boolean;
  /**
   * Gets one index for a single choice. For multiple choices, the indexes are in ascending order,
   * and there are none if nothing is ticked.
   */
  onDone: (indexes: number[]) => void;
  onClose: () => void;
}

export function SelectList<T>({ title, items, chosen, itemText, search, multiple, onDone, onClose }: Props<T>) {
  // `chosen` counts only at the first render. Later changes of the prop do not reach the ticks.
  const [ticked, setTicked] = useState(chosen);
  const [word, setWord] = useState('');
  // The index is attached before filtering. With the texts "Ab", "Cd" and "Eb", the word "b"
  // leaves the rows 0 and 2, not 0 and 1. The match is case-sensitive, and an empty word matches
  // every row. Ticks on hidden rows stay and are part of the answer.
  const rows = items
    .map((item, index) => ({ index, text: itemText(item, index) }))
    .filter(({ text }) => text.includes(word));

  const press = (index: number) => {
    if (!multiple) return onDone([index]);
    // A copy keeps the caller's set unchanged, and as a new object it makes React and, through
    // `extraData`, the list render again.
    const next = new Set(ticked);
    // `delete` returns false if the index was not there. From {1, 3}, a tap on 3 gives {1}, and a
    // tap on 2 adds it.
    if (!next.delete(index)) next.add(index);
    setTicked(next);
  };

  return (
    <View style={styles.view}>
      <SheetTitle title={title} onClose={onClose} />
      {search && (
        <TextInput
          aria-label={t('搜索')}
          placeholder={t('搜索')}
          placeholderTextColor={color.hint}
          maxFontSizeMultiplier={maxFontScale}
          style={styles.search}
          value={word}
          onChangeText={setWord}
        />
      )}
      <FlatList
        style={styles.list}
        data={rows}
        extraData={ticked}
        keyExtractor={({ index }) => String(index)}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={<AppText style={styles.empty}>{t('暂无数据')}</AppText>}
        renderItem={({ item: { index, text } }) => {
          const on = ticked.has(index);
          return (
            <Pressable
              role={multiple ? 'checkbox' : 'radio'}
              aria-checked={on}
              style={({ pressed }) => [styles.row, pressed && styles.pressed]}
              onPress={() => press(index)}
            >
              {multiple && <CheckIcon selected={on} />}
              <AppText style={[styles.text, on && { color: AppTheme.primaryColor }]}>{text}</AppText>
              {on && !multiple && (
                <Image
                  source={loadIcon('icon_choose_list_selected')}
                  style={styles.tick}
                  tintColor={AppTheme.primaryColor}
                />
              )}
            </Pressable>
          );
        }}
      />
      {multiple && (
        <View style={styles.foot}>
          <ActionButton
            text={t('确定')}
            isDisabled={() => false}
            onPress={() => onDone([...ticked].sort((a, b) => a - b))}
          />
        </View>
      )}
    </View>
  );
}

/**
 * `view` and `list` can shrink, so under a height limit the rows scroll while the title and button
 * stay.
 */
const styles = StyleSheet.create({
  view: { flexShrink: 1 },
  list: { flexGrow: 0, flexShrink: 1 },
  search: {
    minHeight: size.target,
    margin: 12,
    paddingHorizontal: 16,
    borderRadius: size.target / 2,
    backgroundColor: color.page,
    color: color.text,
    fontSize: font.value,
  },
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    paddingVertical: 10,
    outlineOffset: -2,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  pressed: { backgroundColor: color.line },
  text: { flex: 1, fontSize: font.value },
  tick: { width: 20, height: 20 },
  empty: { padding: 32, textAlign: 'center', color: color.hint, fontSize: font.value },
  foot: { padding: 12 },
});
