/*
 * Shows the name, version and build of the app in the middle of an otherwise empty page, without
 * loading anything from a server.
 */
import { StyleSheet, View } from 'react-native';
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { appInfo } from '#/platform/device/device';
import type { MenuNavigation } from '#/shell/menu';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';

export default function AboutPage({ navigation }: { navigation: MenuNavigation }) {
  // The name and version here are just fallbacks for those that the device reports.
  const { APP_NAME, APP_VERSION, APP_BUILD_INFO, BUILD_DATE, APP_BEI_AN_INFO } = BASE_CONFIG;
  // An empty value falls back too, and each one separately: with no name but version 2.1, the line
  // reads `APP_NAME` followed by `v2.1`.
  const { name, version } = appInfo();
  return (
    <View style={styles.page}>
      <PageHeader title={t('关于')} onBack={navigation.goBack} />
      <View style={styles.content}>
        <AppText style={styles.name}>{`${name || APP_NAME} v${version || APP_VERSION}`}</AppText>
        <AppText style={styles.build}>{`${BUILD_DATE}${APP_BUILD_INFO}`}</AppText>
        {!!APP_BEI_AN_INFO && <AppText style={styles.build}>{`${t('备案号：')}${APP_BEI_AN_INFO}`}</AppText>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24 },
  name: { fontSize: font.dialogButton, fontWeight: 'bold' },
  build: { color: color.textSecond, fontSize: font.body },
});
