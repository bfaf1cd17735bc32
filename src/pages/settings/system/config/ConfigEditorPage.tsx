/*
 * Lays out one multiline text field above groups of buttons. It keeps no state: the owner passes
 * the text in and receives edits through `onChange`, so an edit stays visible only if the owner
 * passes it back. The text is parsed on each render just to mark the field and show the error.
 * Invalid text does not disable the buttons, so their handlers have to check it themselves.
 */
import { ScrollView, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { color, font, inColumn, maxFontScale, radius, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { Page } from '#/widgets/Page';
import { canAskForAccess } from '../askForAccess';
import { parseRecord } from './configRecord';

interface ButtonGroup {
  /**
   * Also serves as the React key of the group, so titles must differ and at most one group can go
   * without.
   */
  title?: string;
  /**
   * `text` is the React key of the button and must be unique within its group, but may occur again
   * in another group.
   */
  buttons: readonly { text: string; onClick: () => void }[];
}

interface Props {
  navigation: MaybeNavigator;
  title: string;
  /** The title of the loaded text. */
  heading: string;
  /** Undefined until it is loaded. */
  text?: string;
  onChange: (text: string) => void;
  groups: readonly ButtonGroup[];
  /**
   * Shown below the last group of buttons.
   */
  note?: string;
}

/** A configuration as text, with buttons for its actions. */
export function ConfigEditorPage({ navigation, title, heading, text, onChange, groups, note }: Props) {
  // Text that is not loaded yet counts as valid. Afterwards only a JSON object does: `{}` is
  // valid, while `[1]` is marked as wrong although it is correct JSON.
  const isValid = text === undefined || !!parseRecord(text);
  return (
    <Page navigation={navigation} title={title}>
      <AboveKeyboard style={styles.fill}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {text !== undefined && canAskForAccess() && (
            <>
              <AppText style={styles.title}>{heading}</AppText>
              <TextInput
                multiline
                autoCapitalize="none"
                autoCorrect={false}
                spellCheck={false}
                aria-label={heading}
                aria-invalid={!isValid}
                maxFontSizeMultiplier={maxFontScale}
                style={[styles.text, !isValid && styles.wrong]}
                value={text}
                onChangeText={onChange}
              />
              <AppText role="status" style={styles.error}>
                {isValid ? '' : t('数据格式错误')}
              </AppText>
            </>
          )}
          {groups.map((group) => (
            <View key={group.title ?? ''} style={styles.buttons}>
              {!!group.title && <AppText style={styles.group}>{group.title}</AppText>}
              {group.buttons.map((button) => (
                <StatusActionButton key={button.text} {...button} style={styles.button} />
              ))}
            </View>
          ))}
          {!!note && <AppText style={styles.group}>{note}</AppText>}
        </ScrollView>
      </AboveKeyboard>
    </Page>
  );
}

/**
 * The border of `text` has the colour of its background, so it shows only when `wrong` recolours
 * it, and the field keeps its size. The fixed height keeps a long record from pushing the buttons
 * down.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { ...inColumn.form, padding: space.card, gap: space.card },
  title: { fontSize: font.value, fontWeight: 'bold' },
  text: {
    height: 360,
    padding: space.card,
    borderWidth: 1,
    borderColor: color.row,
    borderRadius: radius.card,
    fontSize: font.body,
    textAlignVertical: 'top',
    backgroundColor: color.row,
  },
  wrong: { borderColor: color.error },
  error: { color: color.errorText, fontSize: font.note },
  group: { width: '100%', color: color.textSecond, fontSize: font.body },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.card },
  button: { height: 40, minWidth: 160 },
});
