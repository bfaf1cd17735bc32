import { type ReactNode, useEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, inColumn } from '#/core/tokens';
import { clearData } from '#/platform/interruptedForm';
import { Notice } from './Notice';

interface Props {
  /** The word for what it has become. */
  state: string;
  /** What was entered for it and interrupted. */
  keptForm?: string;
  /** The record. */
  children?: ReactNode;
}

/** Stands in place of a form whose record waits for it no longer: its user sees what has happened instead. */
export function PassedRecord({ state, keptForm, children }: Props) {
  // It would else be offered again with every start.
  useEffect(() => {
    if (keptForm) clearData(keptForm).catch((error) => logError('an unfinished form', error));
  }, [keptForm]);
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Notice text={t('该单据已更新为“{{state}}”，无需再提交', { state })} />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { ...inColumn.form, paddingBottom: 24, backgroundColor: color.row } });
