import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, inColumn } from '#/core/tokens';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { SearchField } from '#/widgets/search/SearchField';

interface Props {
  title: string;
  /** Beside the way back. */
  left?: ReactNode;
  onBack: () => void;
  /** Without it every press on a person is the answer. */
  onConfirm?: () => void;
  /** Those who are chosen. */
  strip?: ReactNode;
  words: string;
  onWords: (words: string) => void;
  placeholder?: string;
  children: ReactNode;
}

/** A page on which people are chosen: who is chosen, a field to search with, and the list. */
export const PickerFrame = (props: Props) => (
  <View style={styles.page}>
    <PageHeader
      title={props.title}
      left={
        <>
          <BarItems navigation={{ goBack: props.onBack }} />
          {props.left}
        </>
      }
      right={props.onConfirm && <BarItems.RightBarItem text={t('确定')} onPress={props.onConfirm} />}
    />
    <View style={[styles.column, styles.top]}>
      {props.strip}
      <SearchField
        value={props.words}
        placeholder={props.placeholder ?? t('请输入用户名称或者手机号码')}
        onChangeText={props.onWords}
        style={styles.search}
      />
    </View>
    <View style={[styles.column, styles.body]}>{props.children}</View>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  column: inColumn.form,
  body: { flex: 1 },
  top: { backgroundColor: color.white, borderBottomWidth: 1, borderColor: color.lineDay },
  search: { marginHorizontal: 16, marginVertical: 10 },
});
