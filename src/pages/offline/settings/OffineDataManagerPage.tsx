/*
 * Builds the offline settings page from setting entries, not from fixed elements. `loadEntries`
 * puts the client's own group before the children from the portal's menu, and `Entry` finds the
 * view of each by its type name. Rows whose data can change while the user is elsewhere carry
 * `renderNavEvent`, through which a return to the page reaches their reload function. On the web
 * client there are no entries, and the page shows just its introduction.
 */
import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, StatusBar, StyleSheet, View } from 'react-native';
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { findViewByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, inColumn } from '#/core/tokens';
import { isWebClient } from '#/platform/client';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import type { MenuNavigation } from '#/shell/menu';
import { findSetting, type SettingEntry } from '#/shell/settingRows';
import { worksOffline } from '#/transport/network/connection';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { Intro } from '../Intro';
import { OfflineStateButton } from '../OfflineModalBarItemView';

interface Props {
  navigation: MenuNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
}

/**
 * A component, because `useEachVisit` is a hook and a row is handed a mere render function. A ref
 * holds the flag, so that changing it does not render again.
 */
function Visits({ onEvent }: { onEvent: (event: string) => void }): null {
  const isFirst = useRef(true);
  useEachVisit(() => {
    // The row loads on its own at the first visit.
    if (!isFirst.current) onEvent('onDidFocus');
    // Cleared after the check above: the first visit sends no event, the second and later ones do.
    isFirst.current = false;
  });
  return null;
}
const renderNavEvent = (onEvent: (event: string) => void): ReactNode => <Visits onEvent={onEvent} />;

/**
 * `more` is spread last, so it can replace the id and icon set here. Rows that share a type must
 * pass an id of their own: both inspection rows would otherwise be `id_SettingRowItemView`, and
 * ids serve as React keys.
 */
const row = (type: string, name: string, more: object = {}): SettingEntry => ({
  type,
  id: `id_${type}`,
  name,
  local: true,
  icon: 'icon_setting_offline_list.png',
  ...more,
});

const inspectionRows = (): SettingEntry[] => [
  row('SettingRowItemView', t('本地文件'), {
    id: 'id_FolderListPage',
    config: { path: 'FolderListPage', isRoot: true },
  }),
  row('SettingRowItemView', t('文件记录'), { id: 'id_DBFileListPage', config: { path: 'DBFileListPage' } }),
];

/**
 * A function, so that the names are translated when the page opens and not when the module loads.
 * The inspection rows are added if `ENABLE_CONSOLE` is exactly the string '1'.
 */
const ownRows = (): SettingEntry => ({
  type: 'SettingGroupView',
  id: 'id_OffineDataManagerPageSettingGroupView',
  local: true,
  children: [
    row('OfflineBasicDataRowItemView', t('基础数据'), {
      icon: 'icon_offline_basic',
      config: { path: 'OfflineBasicDataTaskPage' },
    }),
    row('OfflineTaskDataRowItemView', t('我的待办数据'), {
      icon: 'icon_offline_todo',
      config: { path: 'OfflineTaskTaskPage' },
      renderNavEvent,
    }),
    row('OfflineCacheRowItemView', t('清理离线缓存'), { icon: 'icon_offline_clear', renderNavEvent }),
    row('OfflineChangeRowItemView', t('离线模式切换')),
    ...(BASE_CONFIG.ENABLE_CONSOLE === '1' ? inspectionRows() : []),
  ],
});

/** The client's own rows, followed by the children of the page in the portal's menu. */
const loadEntries = (menuId?: Id): SettingEntry[] => {
  if (isWebClient()) return [];
  // Without a menu id nothing is looked up, and the own rows stand alone. A child may be an entry
  // or the id of one, which `findSetting` resolves.
  const children = (menuId === undefined ? undefined : findSetting(menuId).children) ?? [];
  return [ownRows(), ...children.map((child) => (typeof child === 'object' ? child : findSetting(child)))];
};

interface EntryProps {
  entry: SettingEntry;
  navigation: MenuNavigation;
}

/** Shows an entry with the view of its type or, if there is none, the entry's children. */
function Entry({ entry, navigation }: EntryProps) {
  // The entry's own view takes precedence and then has to show any children itself. Without one, a
  // single level of children is laid out in wrapping rows.
  const EntryView = findViewByKey(entry.type ?? '');
  if (EntryView) return <EntryView navigation={navigation} menuId={entry.id} menuItem={entry} />;
  const children = (entry.children ?? []).map((child) => (typeof child === 'object' ? child : findSetting(child)));
  return (
    <View style={styles.wrap}>
      {children.map((child) => {
        const ChildView = findViewByKey(child.type ?? '');
        // A child whose type has no view is left out, and the others still show.
        return ChildView && <ChildView key={child.id} navigation={navigation} menuId={child.id} menuItem={child} />;
      })}
    </View>
  );
}

/** The page on which the user prepares a project for offline work, and switches to offline mode. */
export function OffineDataManagerPage({ navigation, route, menuId = route?.params?.menuId }: Props) {
  // The initializer runs at the first render, so the entries keep their identity while the page is
  // open, and a later change of `menuId` does not rebuild them.
  const [entries] = useState(() => loadEntries(menuId));
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader
        title={t('离线设置')}
        left={
          <>
            <BarItems navigation={{ goBack: () => storage.goBack(navigation) }} />
            {worksOffline() && <OfflineStateButton />}
          </>
        }
      />
      <ScrollView bounces={false} contentContainerStyle={styles.content}>
        <Intro
          text={
            isWebClient()
              ? t('web 版本不支持离线功能')
              : t(
                  '离线模式支持您在没有网络状态下完成业务待办等基本业务操作。为了便于您更好的离线体验，请选择下列必备的数据预先下载至您的手机上。',
                )
          }
        />
        {entries.map((entry) => (
          <Entry key={entry.id} {...{ entry, navigation }} />
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  content: { ...inColumn.form, paddingBottom: 24 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap' },
});
