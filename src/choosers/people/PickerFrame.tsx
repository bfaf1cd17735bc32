import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, inColumn } from '#/core/tokens';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { RecordAction } from '#/widgets/buttons/recordActions';
import { PageHeader } from '#/widgets/header/PageHeader';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { SearchField } from '#/widgets/search/SearchField';

interface Props {
  title: string;
  onBack: () => void;
  /** Buttons at the bottom if several people can be chosen. Without them, a tap on a person is the answer. */
  actions?: readonly RecordAction[];
  /** Number of chosen people. */
  count: number;
  /** Shows the chosen people. */
  strip?: ReactNode;
  words: string;
  onWords: (words: string) => void;
  placeholder?: string;
  children: ReactNode;
}

/** The layout of a people picker: the chosen people, a search field and the list. */
export const PickerFrame = (props: Props) => (
  <View style={styles.page}>
    <PageHeader title={props.title} onBack={props.onBack} />
    <View style={[styles.column, styles.top]}>
      {props.strip}
      <SearchField
        value={props.words}
        placeholder={props.placeholder ?? t('请输入用户名称或者手机号码')}
        onChangeText={props.onWords}
        style={styles.search}
      />
    </View>
    <AboveKeyboard>
      <View style={[styles.column, styles.body]}>{props.children}</View>
      {props.actions && <FootBar note={t('已选{{count}}人', { count: props.count })} actions={props.actions} />}
    </AboveKeyboard>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  column: inColumn.form,
  body: { flex: 1 },
  top: { backgroundColor: color.white, borderBottomWidth: 1, borderColor: color.lineDay },
  search: { marginHorizontal: 16, marginVertical: 10 },
});
