/*
 * Lists the user's tenants and enters the one that is pressed. The route parameters select between
 * the first choice after the login and a later switch, which changes the title, the back button
 * and the logout button. A press runs through choose, which may ask first, then goTo and enter. A
 * sole tenant outside switch mode skips this path: an effect calls enter directly while a loading
 * view stands in for the list.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useCallback, useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { UserTenant } from '#/core/records';
import { storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { enterTenant } from '#/services/tenant';
import { askToLogOut, unsentWork } from '#/shell/logout';
import { showFailure } from '#/transport/showFailure';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { TenantRow } from './TenantRow';

interface Params {
  /** The user already works in a tenant, and opened the page from the settings or the drawer. */
  change?: boolean;
  /**
   * Has the same effect as change: either of them selects the switch mode.
   */
  changeTenant?: boolean;
}

/** The user's tenants, from which one is chosen after the login, or later. */
export default function TenantsPage({ navigation, route }: StackScreenProps<Record<string, Params | undefined>>) {
  const isSwitch = Boolean(route.params?.change || route.params?.changeTenant);
  // Read again on each render. Without user info the list is empty and shows NoDataView.
  const memberships = storage.loadUserInfo()?.accountInfo?.userTenants ?? [];
  // Decided once, because the session can return new records at any time.
  const [only] = useState(memberships.length === 1 && !isSwitch ? memberships[0] : undefined);
  // Starts as true only for the automatic entry, so that the list does not flash up before the
  // effect runs. A press on a row leaves it false, because goTo covers the page with a modal
  // instead.
  const [isEntering, setEntering] = useState(Boolean(only));

  // A failure of enterTenant is logged and shown here and not passed on, so callers simply
  // continue. The empty dependency list keeps the function the same across renders, otherwise the
  // effect below would enter the tenant again.
  const enter = useCallback(async (membership: UserTenant) => {
    try {
      await enterTenant(membership);
    } catch (error) {
      logError('enterTenant', error);
      // An error with an empty message, or a thrown value that is not an Error, gets the general
      // text.
      showFailure((error instanceof Error && error.message) || t('获取企业权限失败'));
    }
    // Reached after success and failure alike, so the list replaces the loading view in both
    // cases.
    setEntering(false);
  }, []);

  // There is nothing to choose. If the user comes back, the list shows the tenant.
  useEffect(() => {
    if (only) void enter(only);
  }, [only, enter]);

  const goTo = async (membership: UserTenant) => {
    ActionModal.loading(20);
    await enter(membership);
    ActionModal.hide();
  };

  // A question is asked only if another tenant is being left in switch mode and unsentWork returns
  // a text. After the login, or for the current tenant, note is null and the tenant is entered at
  // once. With a text, only the confirming button leads to goTo.
  const choose = async (membership: UserTenant) => {
    const note = isSwitch && !storage.isCurrentTenant(membership.tenantId) ? await unsentWork() : null;
    if (!note) return goTo(membership);
    const confirm = { text: t('切换'), onPress: () => void goTo(membership) };
    ActionModal.alertConfirmNormal(t('切换租户'), note, undefined, confirm);
  };

  const logOut = <BarItems.RightBarItem text={t('退出')} onPress={() => askToLogOut()} />;
  return (
    <View style={styles.page}>
      <PageHeader
        title={isSwitch ? t('切换租户') : t('选择企业')}
        onBack={isSwitch ? navigation.goBack : undefined}
        right={!isSwitch && !storage.ssoMode && logOut}
      />
      {isEntering ? (
        <LoadingView />
      ) : (
        <FlatList
          data={memberships}
          keyExtractor={({ id }) => String(id)}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<NoDataView />}
          renderItem={({ item }) => (
            <TenantRow
              name={item.tenantName}
              isCurrent={storage.isCurrentTenant(item.tenantId)}
              onPress={() => choose(item)}
            />
          )}
        />
      )}
    </View>
  );
}

/**
 * With flexGrow the content fills the list's height even without rows, which gives NoDataView
 * room. The padding follows the spread, so it overrides one from inColumn.form.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  list: { flexGrow: 1, ...inColumn.form, padding: 12, gap: 12 },
});
