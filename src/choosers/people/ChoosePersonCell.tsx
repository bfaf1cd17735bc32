/*
 * Draws a person as a row with a selection mark, an avatar, the name over an optional note, and an
 * optional text on the right. The row does not remember whether it is selected: the parent passes
 * `selected` and has to change it in response to `onPress`.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { loadIcon } from '#/widgets/icons/icons';

/** The texts of a person's row. */
export interface PersonTexts {
  name: string;
  /** Shown below the name. */
  note?: string;
  /** Shown on the right, in up to two lines. */
  aside?: string;
}

/**
 * The texts arrive ready for display. The label for screen readers joins those that are present:
 * the name "Li" without a note and with "Ops" on the right is read as "Li Ops".
 */
interface Props extends PersonTexts {
  selected: boolean;
  /**
   * Set if only one person can be chosen. The row then counts as a radio button instead of a
   * checkbox, and the mark follows.
   */
  single?: boolean;
  /**
   * Added to the normal margin on the left, so 0 lines up with rows that are not nested.
   */
  indent?: number;
  onPress: () => void;
}

/** A person in a picker. A tap anywhere on the row selects the person. */
export const ChoosePersonCell = ({ name, note, aside, selected, single, indent = 0, onPress }: Props) => (
  <Pressable
    role={single ? 'radio' : 'checkbox'}
    aria-checked={selected}
    aria-label={[name, note, aside].filter(Boolean).join(' ')}
    style={({ pressed }) => [styles.row, { paddingLeft: space.settings + indent }, pressed && styles.pressed]}
    onPress={onPress}
  >
    <CheckIcon selected={selected} single={single} />
    <Image source={loadIcon('icon5_user_avatar')} style={styles.avatar} />
    <View style={styles.texts}>
      <AppText numberOfLines={2} style={styles.name}>
        {name}
      </AppText>
      {!!note && (
        <AppText numberOfLines={2} style={styles.note}>
          {note}
        </AppText>
      )}
    </View>
    {!!aside && (
      <AppText numberOfLines={2} style={[styles.note, styles.aside]}>
        {aside}
      </AppText>
    )}
  </Pressable>
);

/**
 * `minWidth: 0` lets a long name shrink and wrap instead of pushing out the text on the right,
 * which in turn gets half of the row at most.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingRight: space.settings,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  avatar: { width: 32, height: 32, borderRadius: 16 },
  texts: { flex: 1, minWidth: 0 },
  name: { fontSize: font.value },
  note: { color: color.hint, fontSize: font.note },
  aside: { flexShrink: 1, maxWidth: '50%', textAlign: 'right' },
});
