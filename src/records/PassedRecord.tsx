import { type ReactNode, useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, inColumn, lineHeight, space } from '#/core/tokens';
import { clearData } from '#/platform/storage/interruptedForm';
import { AppText } from '#/widgets/AppText';
import { Notice } from '#/widgets/Notice';

interface Props {
  /** The word for what it has become. */
  state: string;
  /** The key of the form that was filled in for it. */
  keptForm?: string;
  /** What the user had written there: it may be wanted elsewhere. */
  typed?: string;
  /** The record. */
  children?: ReactNode;
}

/** Stands in place of a form whose record waits for it no longer: its user sees what has happened instead. */
export function PassedRecord({ state, keptForm, typed, children }: Props) {
  // It would else be offered again with every start.
  useEffect(() => {
    if (keptForm) clearData(keptForm).catch((error) => logError('an unfinished form', error));
  }, [keptForm]);
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Notice text={t('该单据已更新为“{{state}}”，无需再提交', { state })} />
      {!!typed && (
        <View style={styles.typed}>
          <AppText style={styles.label}>{t('您填写的内容')}</AppText>
          <AppText selectable style={styles.text}>
            {typed}
          </AppText>
        </View>
      )}
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.form, paddingBottom: 24, backgroundColor: color.row },
  typed: { gap: 4, marginBottom: 10, paddingHorizontal: space.row },
  label: { color: color.textSecond, fontSize: font.body },
  text: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) },
});
