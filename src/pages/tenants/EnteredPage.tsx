/*
 * Shows the current project and tenant on a card, with buttons that lead to the project list, the
 * tenant list and the logout. The page keeps no state of its own: it reads the session through
 * storage on each render, and the same session decides which of the buttons appear.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, radius } from '#/core/tokens';
import { askToLogOut } from '#/pages/common/logout';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/BarItems';
import { ActionButton } from '#/widgets/Buttons';

/**
 * Shared by the buttons as isDisabled, which takes a function here, so that none of them is ever
 * disabled.
 */
const never = () => false;

/** Where a user stands after he has chosen a project, and the ways on from there. */
export default function EnteredPage() {
  // A missing link anywhere in the record counts as no tenants. Three tenants give true, while one
  // gives false because there is no other to switch to.
  const hasTenants = (storage.loadUserInfo()?.accountInfo?.userTenants?.length ?? 0) > 1;
  // The two ids come from different session entries, loadLastTenant and loadTenant, so they can
  // differ. ProjectsPage receives both.
  const place = { tenantId: storage.loadLastTenant(), id: storage.loadTenant() };
  return (
    <View style={styles.page}>
      <PageHeader title={storage.loadCurrentProjectName()} />
      <View style={styles.content}>
        <View style={styles.card}>
          <AppText style={styles.project}>{storage.loadCurrentProjectName()}</AppText>
          <AppText style={styles.tenant}>{storage.getTenantName()}</AppText>
        </View>
        <ActionButton
          text={t('切换项目')}
          isDisabled={never}
          onPress={() => storage.pushNext(null, 'ProjectsPage', place)}
        />
        {hasTenants && (
          <ActionButton
            text={t('切换租户')}
            isDisabled={never}
            onPress={() => storage.pushNext(null, 'TenantSwitchPage', { change: true })}
          />
        )}
        {!storage.ssoMode && <ActionButton text={t('退出登录')} isDisabled={never} onPress={() => askToLogOut()} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  content: { width: '100%', maxWidth: 480, alignSelf: 'center', padding: 16, gap: 16 },
  card: { padding: 20, gap: 4, borderRadius: radius.card, backgroundColor: color.row },
  project: { fontSize: font.dialogButton, fontWeight: 'bold' },
  tenant: { fontSize: font.value, color: color.textSecond },
});
