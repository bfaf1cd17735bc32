/*
 * Draws a title with its choices as pressable pills that wrap onto further lines. `OpenChoices`
 * keeps no state: it asks `isChosen` about each entry while rendering and hands a pressed entry to
 * `onPress`. `RadioChoiceRow` builds on it, holding the chosen entry itself and passing each press
 * on to the form.
 */
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { useEditableValue } from '#/widgets/useEditableValue';

interface Choice {
  /**
   * Also the React key, so names must differ within a list. An entry without a name is labelled
   * "radio".
   */
  name?: string;
}

interface OpenChoicesProps<Item> {
  title: string;
  dataList: readonly Item[];
  /**
   * Runs for each entry on every render, so it should be quick and change nothing.
   */
  isChosen: (item: Item) => boolean;
  /**
   * Without it the choices are disabled but still show which one is chosen.
   */
  onPress?: (item: Item) => void;
  /** Several entries can be chosen. */
  multiple?: boolean;
  required?: boolean;
  /**
   * Applies to the box around the choices, not to the whole row.
   */
  style?: StyleProp<ViewStyle>;
}

/** A title with its few choices. All are visible, so one tap is enough. */
export function OpenChoices<Item extends Choice>({
  title,
  dataList,
  isChosen,
  onPress,
  ...look
}: OpenChoicesProps<Item>) {
  const { multiple, required, style } = look;
  return (
    <RequiredStarView showStar={required} style={styles.row}>
      <AppText style={styles.title}>{title}</AppText>
      <View role={multiple ? 'group' : 'radiogroup'} aria-label={title} style={[styles.choices, style]}>
        {dataList.map((item) => {
          const chosen = isChosen(item);
          return (
            <Pressable
              key={item.name}
              role={multiple ? 'checkbox' : 'radio'}
              aria-checked={chosen}
              disabled={!onPress}
              style={[
                styles.choice,
                chosen && { borderColor: AppTheme.primaryColor, backgroundColor: AppTheme.primaryColor10 },
              ]}
              onPress={() => onPress?.(item)}
            >
              <AppText style={[styles.text, chosen && { color: AppTheme.primaryColor, fontWeight: 'bold' }]}>
                {item.name ?? 'radio'}
              </AppText>
            </Pressable>
          );
        })}
      </View>
    </RequiredStarView>
  );
}

interface RadioProps<Item> {
  title: string;
  /**
   * A missing list counts as empty, which leaves only the title.
   */
  dataList?: readonly Item[];
  /** The initial choice. */
  dValue?: Item;
  selectCallback?: (item: Item) => void;
  contentStyle?: StyleProp<ViewStyle>;
  required?: boolean;
}

/** A choice between a few entries, which are compared by name. */
export function RadioChoiceRow<Item extends Choice>({
  dValue,
  selectCallback,
  contentStyle,
  ...row
}: RadioProps<Item>) {
  // While nothing is chosen no entry is marked. The test for `chosen` below comes before the names
  // are compared, as otherwise an entry without a name would match the missing choice.
  const [chosen, setChosen] = useEditableValue(dValue);
  return (
    <OpenChoices
      {...row}
      dataList={row.dataList ?? []}
      style={contentStyle}
      isChosen={({ name }) => !!chosen && chosen.name === name}
      onPress={(item) => {
        // A press replaces the choice and can't clear it. Pressing the chosen entry again reports
        // it once more.
        setChosen(item);
        selectCallback?.(item);
      }}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.row,
    rowGap: 6,
    paddingHorizontal: space.row,
    paddingVertical: 6,
    backgroundColor: color.row,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  title: { color: color.text, fontSize: font.value },
  choices: { flexGrow: 1, maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: space.target },
  choice: {
    minHeight: size.target,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: color.buttonDisabled,
    borderRadius: size.target / 2,
  },
  text: { color: color.text, fontSize: font.body },
});
