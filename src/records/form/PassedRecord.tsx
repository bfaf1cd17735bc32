import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, inColumn, lineHeight, space } from '#/core/tokens';
import { enteredIn, type Values } from '#/forms/engine';
import { ImageChooserView } from '#/media/ImageChooserView';
import { clearData, loadData } from '#/platform/storage/interruptedForm';
import { AppText } from '#/widgets/AppText';
import { Notice } from '#/widgets/Notice';
import type { FormRest } from './useRecordForm';

interface Props {
  /** The word for what it has become. */
  state: string;
  /** Of the form that was filled in for it, mostly the parameters of its page. */
  rest?: FormRest;
  /** The record. */
  children?: ReactNode;
}

/** What the user had entered: it may be wanted elsewhere. */
function Entered({ values }: { values: Values }) {
  const { texts, files } = enteredIn(values);
  if (!texts.length && !files.length) return null;
  return (
    <View style={styles.entered}>
      <AppText style={styles.label}>{t('您填写的内容')}</AppText>
      {texts.map((text) => (
        <AppText key={text} selectable style={styles.text}>
          {text}
        </AppText>
      ))}
      {files.length > 0 && <ImageChooserView readOnly files={files} />}
    </View>
  );
}

/** Stands in place of a form whose record waits for it no longer: its user sees what has happened instead. */
export function PassedRecord({ state, rest = {}, children }: Props) {
  const { keptForm, reopened, values } = rest;
  const [kept, setKept] = useState<Values>();
  const isSeen = !!values;
  useEffect(() => {
    if (!keptForm) return;
    const note = (error: unknown) => logError('an unfinished form', error);
    // It would else be offered again with every start.
    const forget = () => void clearData(keptForm).catch(note);
    if (isSeen) return forget();
    loadData(keptForm).then((form) => setKept(form?.formData), note);
    return forget;
  }, [keptForm, isSeen]);
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Notice text={t('该单据已更新为“{{state}}”，无需再提交', { state: t(state) })} />
      <Entered values={values ?? kept ?? reopened?.values ?? {}} />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.form, paddingBottom: 24, backgroundColor: color.row },
  entered: { gap: 4, marginBottom: 10, paddingHorizontal: space.row },
  label: { color: color.textSecond, fontSize: font.body },
  text: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) },
});
