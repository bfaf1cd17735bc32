import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, inColumn, lineHeight, space } from '#/core/tokens';
import { enteredContent, type Values } from '#/forms/engine';
import { ImageChooserView } from '#/media/ImageChooserView';
import { clearData, loadData } from '#/platform/storage/interruptedForm';
import { AppText } from '#/widgets/AppText';
import { Notice } from '#/widgets/Notice';
import type { FormRest } from './useRecordForm';

interface Props {
  /** Name of the record's new state. Missing if the record needs the same step again. */
  state?: string;
  /** The user's unfinished form, mostly from the parameters of its page. */
  rest?: FormRest;
  children?: ReactNode;
}

/** Shows what the user has entered, since it may still be needed elsewhere. */
function Entered({ values }: { values: Values }) {
  const { texts, files } = enteredContent(values);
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

/** Replaces a form whose record no longer needs this step. Shows the record's new state and what the user entered. */
export function ObsoleteForm({ state, rest = {}, children }: Props) {
  const { keptForm, reopened, values } = rest;
  const [kept, setKept] = useState<Values>();
  const isSeen = !!values;
  useEffect(() => {
    if (!keptForm) return;
    const note = (error: unknown) => logError('an unfinished form', error);
    // Otherwise the form would be offered again at every start.
    const forget = () => void clearData(keptForm).catch(note);
    if (isSeen) return forget();
    loadData(keptForm).then((form) => setKept(form?.formData), note);
    return forget;
  }, [keptForm, isSeen]);
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Notice
        text={
          state === undefined
            ? t('该单据在此期间已处理过一轮，请返回后重新打开并填写')
            : t('该单据已更新为“{{state}}”，无需再提交', { state: t(state) })
        }
      />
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
