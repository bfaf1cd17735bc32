import { useCallback, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { color, font, inColumn, maxFontScale, radius, space } from '#/core/tokens';
import { serverMessage } from '#/services/request';
import { AboveKeyboard } from '#/widgets/AboveKeyboard';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/Buttons';
import { Page } from '#/widgets/Page';
import { Toast } from '#/widgets/Toast';
import { askForAccess, canAskForAccess } from './askForAccess';
import { readRecord, replaceRecord, type TenantRecord } from './tenantRecord';

const parse = (text: string): TenantRecord | undefined => {
  try {
    const record: unknown = JSON.parse(text);
    return record && typeof record === 'object' && !Array.isArray(record) ? { ...record } : undefined;
  } catch {
    return undefined;
  }
};

const toText = (record: TenantRecord) => JSON.stringify(record, null, 4);

const fail = (text: string) => (error: unknown) => {
  logError(text, error);
  Toast.info(`${t(text)}, ${serverMessage(error, error instanceof Error ? error.message : String(error))}`);
};

/** The settings of all users of a tenant, as text, for whoever knows the access password. */
export default function TenantConfigPage({ navigation }: { navigation: MaybeNavigator }) {
  const [seen, setSeen] = useState<TenantRecord>();
  const [text, setText] = useState('');
  const isWriting = useRef(false);
  const edited = parse(text);

  const load = useCallback(async () => {
    const record = await readRecord();
    setSeen(record);
    setText(toText(record));
  }, []);
  const loadOrTell = useCallback(() => load().catch(fail('获取新配置失败！！！')), [load]);
  useEffect(() => void loadOrTell(), [loadOrTell]);

  const write = async (before: TenantRecord, next: TenantRecord) => {
    if (isWriting.current) return;
    isWriting.current = true;
    try {
      await replaceRecord(before, next);
      await load().then(() => Toast.info(t('操作成功')), fail('获取新配置失败！！！'));
    } catch (error) {
      fail('操作失败！！！')(error);
    } finally {
      isWriting.current = false;
    }
  };
  const update = () => {
    if (seen && edited) askForAccess(() => void write(seen, edited));
    else Toast.info(t(seen ? '数据格式错误' : '请先加载配置内容，加载后可以做修改'));
  };

  return (
    <Page navigation={navigation} title={t('租户配置')}>
      <AboveKeyboard style={styles.fill}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {seen && canAskForAccess() && (
            <>
              <AppText style={styles.title}>{`${t('当前租户配置')} ${t('租户自定义配置内容:')}`}</AppText>
              <TextInput
                multiline
                autoCapitalize="none"
                autoCorrect={false}
                spellCheck={false}
                aria-label={t('租户自定义配置内容:')}
                aria-invalid={!edited}
                maxFontSizeMultiplier={maxFontScale}
                style={[styles.text, !edited && styles.wrong]}
                value={text}
                onChangeText={setText}
              />
              <AppText role="status" style={styles.error}>
                {edited ? '' : t('数据格式错误')}
              </AppText>
            </>
          )}
          <View style={styles.buttons}>
            <StatusActionButton text={t('加载模块当前配置')} style={styles.button} onClick={loadOrTell} />
            <StatusActionButton text={t('更新模块配置')} style={styles.button} onClick={update} />
          </View>
        </ScrollView>
      </AboveKeyboard>
    </Page>
  );
}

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
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.card },
  button: { height: 40, minWidth: 160 },
});
