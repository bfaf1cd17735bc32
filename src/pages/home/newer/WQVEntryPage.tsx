/*
 * Turns the menu tree of the shared home data into tabs. Without tabs it shows a loading view, an
 * error with a retry, or a notice that the user has no rights. The exported page wraps the inner
 * component in the provider, because the inner one reads the data from its context. Choosing
 * another organisation in a tab changes that data and so starts a new search for an interrupted
 * form.
 */
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { offerInterruptedForm } from '#/records/form/offerInterruptedForm';
import { eventsAppUseProjectAll } from '#/services/events';
import { askToLogOut } from '#/shell/logout';
import { checkVersion } from '#/shell/update';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import type { HomeProps } from '../frame/HomeTabPage';
import { HomeTabs } from '../frame/HomeTabs';
import type { HomeTab } from '../frame/loadTabs';
import { HomeDataProvider, useHomeData } from './data/HomeData';
import type { MenuTree } from './data/menuTree';
import { rightsKey } from './data/orgMenu';

const ownPages = ['ProfileScreen', 'SettingsScreen', 'SettingPage', 'MySettingPage', 'MySettingPageV5'];

/** A default tab for the user's own page, which has the logout button. */
const ownTab = (): HomeTab => ({
  entry: { id: 'own', name: t('我的'), icon: 'icon_main_mine', type: 'ProfileScreen' },
  page: findPageByKey('ProfileScreen'),
  isDefaultValue: true,
});

/**
 * Keeps the order of the root menus and drops an entry that is missing, invisible or without a
 * page. The path is tried first and the type second, so an entry with an unknown path can still
 * open by its type.
 */
const tabsOf = ({ availableMenus, rootMenus }: MenuTree): HomeTab[] => {
  const tabs = rootMenus.flatMap((id) => {
    const entry = availableMenus[id];
    const page = findPageByKey(entry?.path ?? '') ?? findPageByKey(entry?.type ?? '');
    return entry?.visible && page ? { entry, page } : [];
  });
  const hasOwn = tabs.some(({ entry: { path = '', type = '' } }) =>
    ownPages.some((name) => [path, type].includes(name)),
  );
  // An empty list stays empty, without the default tab. Otherwise there would be a tab even before
  // the menu is loaded, and the loading, error and no-rights views below would not be reached.
  return hasOwn || !tabs.length ? tabs : [...tabs, ownTab()];
};

function Tabs({ navigation, route }: HomeProps) {
  const { menuTree, isLoading, error, retry, apps } = useHomeData();
  // The tabs are rebuilt only for a new tree, so they remain the same array when another part of
  // the shared data changes.
  const tabs = useMemo(() => (menuTree ? tabsOf(menuTree) : []), [menuTree]);
  const place = apps.orgData && rightsKey(apps.orgData);
  // An interrupted form is offered only in its own project, so look again when the user has chosen another one.
  useEffect(() => {
    if (place) offerInterruptedForm(navigation).catch((error: unknown) => logError('the unfinished form', error));
  }, [navigation, place]);
  // Tabs are checked before loading and errors, so a reload or a failure doesn't replace them as
  // long as there is a menu tree.
  if (tabs.length) return <HomeTabs tabs={tabs} navigation={navigation} firstIndex={route?.params?.activeIndex} />;
  if (isLoading) return <LoadingView />;
  // Without a menu the user must still be able to log out.
  const logOut = !storage.ssoMode && <BarItems.RightBarItem text={t('退出')} onPress={() => askToLogOut(navigation)} />;
  return (
    <View style={styles.page}>
      <PageHeader title={storage.getTenantName()} right={logOut} />
      {error ? <FailedView error={error} onRetry={retry} /> : <NoDataView text={t('未授权，请联系管理员获取！')} />}
    </View>
  );
}

/** The newer home page, which is shared by all organisations of a tenant. */
export function WQVEntryPage(props: HomeProps) {
  const { navigation } = props;
  useEffect(() => {
    storage.homeNavigation = navigation;
    eventsAppUseProjectAll();
    void checkVersion('auto');
  }, [navigation]);
  return (
    <HomeDataProvider>
      <Tabs {...props} />
    </HomeDataProvider>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
