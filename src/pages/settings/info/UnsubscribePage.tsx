/*
 * Shows fixed, translated instructions below a header. It sends no request and changes nothing
 * about the account; going back is the only action. The texts are in a scroll view, so that long
 * translations or large fonts remain readable on small screens.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, inColumn, lineHeight } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';

/** Accounts cannot be cancelled in the client, so this page explains how to do it. */
export default function UnsubscribePage({ navigation }: { navigation: MenuNavigation }) {
  return (
    <View style={styles.page}>
      <PageHeader title={t('注销账号')} onBack={navigation.goBack} />
      <ScrollView contentContainerStyle={styles.content}>
        <AppText role="heading" style={styles.heading}>
          {t('注销说明:')}
        </AppText>
        <AppText style={styles.text}>
          {t(
            '请您联系所在企业的管理员提出注销账号申请，如果您是企业管理员，请通过系统管理-用户管理关闭申请注销的账号。',
          )}
        </AppText>
        <AppText style={styles.text}>
          {t('您的账户注销后，您将无法登录当前租户，并且无法使用该租户下所有业务功能。')}
        </AppText>
      </ScrollView>
    </View>
  );
}

/**
 * `gap` and `padding` follow the spread, so they win over equal keys in `inColumn.form`. The line
 * height is derived from the font size, so change both together.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { ...inColumn.form, gap: 12, padding: 20 },
  heading: { fontSize: font.dialogButton, fontWeight: 'bold' },
  text: { fontSize: font.value, lineHeight: lineHeight(font.value) },
});
