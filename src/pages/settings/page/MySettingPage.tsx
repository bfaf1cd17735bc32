import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import type { SettingEntry } from '#/shell/settingRows';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { SettingSection } from './SettingSection';
import { SettingsList } from './SettingsList';
import { loadSections } from './sections';

export interface SettingsPageProps {
  navigation: MenuNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
  /** Set by the home frame. Counts how often the menu has been loaded since the page was created. */
  menuUpdate?: number;
}

/** The entries of the page. They are updated when the home loads the menu again. */
export const useSections = (
  { menuId, route, menuUpdate }: SettingsPageProps,
  offersTenants: boolean,
  menuItems?: SettingEntry[],
) => {
  const id = menuId ?? route?.params?.menuId;
  // biome-ignore lint/correctness/useExhaustiveDependencies: `menuUpdate` changes with the stored menu
  return useMemo(() => loadSections(menuItems ?? id, offersTenants), [menuItems, id, offersTenants, menuUpdate]);
};

/** The name and contact of the user, such as "张工(13800000001)". */
const accountTitle = (): string => {
  const account = storage.loadUserInfo()?.accountInfo;
  if (!account) return t('我');
  const { name, phone, loginName } = account;
  return name ? `${name}(${phone || loginName})` : phone || loginName;
};

/** The settings, as the user's own tab or as a page. */
export function MySettingPage(props: SettingsPageProps) {
  const { navigation, menuUpdate } = props;
  const isTab = menuUpdate !== undefined;
  return (
    <View style={styles.page}>
      <PageHeader
        title={isTab ? accountTitle() : t('设置')}
        left={!isTab && <BarItems top navigation={navigation} />}
      />
      <SettingsList>
        {useSections(props, true).map((entry) => (
          <SettingSection key={entry.id} entry={entry} navigation={navigation} />
        ))}
      </SettingsList>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
