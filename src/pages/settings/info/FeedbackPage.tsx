import { useState } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, inColumn, maxFontScale, size, space } from '#/core/tokens';
import { type FormNavigation, leaveQuestions, useLeaveQuestion } from '#/forms/engine';
import { FootBar } from '#/records';
import { feedbacks } from '#/services/account';
import type { MenuNavigation } from '#/shell/menu';
import { reachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/BarItems';
import { TextInputNormal } from '#/widgets/inputs/TextInputs';
import { Toast } from '#/widgets/overlay/Toast';

const empty = { name: '', email: '', title: '', content: '' };
type Field = keyof typeof empty;

/** Only its beginning is checked, since addresses are more varied than any pattern. */
const email = /^[A-Za-z0-9_.+-]+@[A-Za-z0-9_-]+(.[A-Za-z0-9_-])+/;

/** What is still wrong with a message; nothing when it can be sent. */
const feedbackProblem = (message: typeof empty): string | undefined => {
  if (!message.name) return '请输入名称';
  if (!email.test(message.email)) return '请输入合法邮箱';
  if (!message.title) return '请输入主题';
  return message.content ? undefined : '请输入内容';
};

const lines: { field: Field; label: string }[] = [
  { field: 'name', label: '姓名：' },
  { field: 'email', label: '邮箱：' },
  { field: 'title', label: '标题：' },
];

/** What is typed, outside the page's state: typing draws nothing anew. */
const makeForm = () => {
  const message = { ...empty };
  const now = { isSending: false, hasLeft: false };
  return {
    message,
    now,
    isChanged: () => !now.hasLeft && Object.values(message).some((text) => text.trim()),
    isSending: () => now.isSending,
    leave: () => {
      now.hasLeft = true;
    },
  };
};

export default function FeedbackPage({ navigation }: { navigation: MenuNavigation & FormNavigation }) {
  const [form] = useState(makeForm);
  const { message, now } = form;
  useLeaveQuestion(form, navigation, leaveQuestions.leaving);
  const set = (field: Field) => (text: string) => {
    if (text !== '\n') message[field] = text;
  };

  const submit = async () => {
    const problem = feedbackProblem(message);
    if (problem || !reachesServer()) {
      Toast.info(t(problem ?? '暂无网络，请稍后重试'), 1);
      return;
    }
    if (now.isSending) return;
    now.isSending = true;
    try {
      if (!(await feedbacks(message))) throw new Error('no answer');
      Toast.success(t('提交成功'), 1);
      form.leave();
      navigation.goBack();
    } catch (error) {
      logError('feedbacks', error);
      Toast.info(t('服务正在维护中，请使用其他联系方式'), 1);
    } finally {
      now.isSending = false;
    }
  };

  return (
    <View style={styles.page}>
      <PageHeader title={t('意见反馈')} onBack={navigation.goBack} />
      <KeyboardAvoidingView behavior="padding" style={styles.fill}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {lines.map(({ field, label }) => (
            <View key={field} style={styles.row}>
              <AppText style={styles.label}>{t(label)}</AppText>
              <View style={styles.fill}>
                <TextInputNormal
                  placeholder={t(label).replace(/[：:]\s*$/, '')}
                  maxLength={null}
                  onChangeText={set(field)}
                />
              </View>
            </View>
          ))}
          <TextInput
            multiline
            placeholder={t('留言内容...')}
            aria-label={t('留言内容...')}
            placeholderTextColor={color.hint}
            maxFontSizeMultiplier={maxFontScale}
            style={styles.text}
            onChangeText={set('content')}
          />
        </ScrollView>
        <FootBar actions={[{ text: t('提交'), tone: 'main', onPress: () => void submit() }]} />
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  fill: { flex: 1 },
  content: { ...inColumn.form },
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.row,
    borderBottomWidth: 1,
    borderBottomColor: color.lineIndented,
    backgroundColor: color.row,
  },
  label: { width: 72, fontSize: font.value },
  text: {
    minHeight: 160,
    marginTop: space.card,
    padding: space.row,
    fontSize: font.value,
    textAlignVertical: 'top',
    backgroundColor: color.row,
  },
});
