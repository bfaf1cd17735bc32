import { Image, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size, space } from '#/core/tokens';
import { childrenOf, type SettingEntry } from '#/pages/common/settingRows';
import { AppText } from '#/widgets/AppText';
import { BarItems, PageHeader } from '#/widgets/BarItems';
import { loadIcon } from '#/widgets/icons';
import { BottomRadiusItemView, TopRadiusItemView } from '../rows/cardEnds';
import { LogoutItemViewV5 } from '../rows/logoutViews';
import { type SettingsPageProps, useSections } from './MySettingPage';
import { SettingSection } from './SettingSection';
import { SettingsList } from './SettingsList';

const accountLine = (): string => {
  const { name, phone, loginName = '' } = storage.loadUserInfo()?.accountInfo ?? {};
  const shownName = name || loginName;
  const contact = phone || loginName;
  return shownName === contact ? shownName : `${shownName}(${contact})`;
};

function AccountCard() {
  const { top } = useSafeAreaInsets();
  const tint = { color: AppTheme.navBarTintColor };
  const ground = { backgroundColor: AppTheme.navBarColor, paddingTop: top + size.header };
  return (
    <View style={ground}>
      <View style={styles.account}>
        <Image source={loadIcon('icon5_user_avatar')} style={styles.avatar} />
        <View style={styles.lines}>
          <AppText numberOfLines={1} style={[styles.name, tint]}>
            {accountLine()}
          </AppText>
          <AppText numberOfLines={1} style={[styles.tenant, tint]}>
            {storage.getTenantName()}
          </AppText>
        </View>
      </View>
    </View>
  );
}

/** The way out has its place at the foot, wherever the menu names it. */
const withoutLogout = (entries: SettingEntry[]): SettingEntry[] =>
  entries
    .filter(({ type }) => type !== 'LogoutItemView')
    .map((entry) => (entry.children ? { ...entry, children: withoutLogout(childrenOf(entry)) } : entry));

/** The settings in the newer themes: a card below the account, and the way out at the foot. */
export function MySettingPageV5(props: SettingsPageProps) {
  const { navigation, menuUpdate } = props;
  const isTab = menuUpdate !== undefined;
  return (
    <View style={styles.page}>
      <SettingsList header={<AccountCard />}>
        <View style={styles.card}>
          <TopRadiusItemView />
          {withoutLogout(useSections(props, false)).map((entry) => (
            <SettingSection key={entry.id} entry={entry} navigation={navigation} />
          ))}
          <BottomRadiusItemView />
        </View>
        <LogoutItemViewV5 />
      </SettingsList>
      <PageHeader
        style={styles.header}
        title={isTab ? '' : t('设置')}
        left={!isTab && <BarItems top navigation={navigation} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  header: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: 'transparent' },
  account: {
    ...inColumn.form,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: space.settings,
    paddingBottom: 32,
  },
  avatar: { width: 56, height: 56, borderRadius: 28 },
  lines: { flex: 1, gap: 4 },
  name: { fontSize: font.dialogButton, fontWeight: 'bold' },
  tenant: { fontSize: font.body },
  card: { margin: space.card, marginTop: -16 },
});
