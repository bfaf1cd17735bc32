/*
 * Lays out the settings page with a coloured head for the account, a card with the menu's entries
 * that overlaps it, and a foot. The entries pass through `withoutLogout` first, which drops each
 * type starting with `LogoutItemView`, at any depth, so `LogoutItemViewV5` disappears as well. The
 * caller supplies the button in `foot` instead. The page header is transparent and lies over the
 * list, so the head reserves the space for it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size, space } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { childrenOf, type SettingEntry } from '#/shell/settingRows';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { BottomRadiusItemView, TopRadiusItemView } from '../rows/cardEnds';
import { SettingSection } from './SettingSection';
import { SettingsList } from './SettingsList';

/** The logout button is at the bottom, wherever the menu places it. */
const withoutLogout = (entries: SettingEntry[]): SettingEntry[] =>
  entries
    .filter(({ type }) => !type?.startsWith('LogoutItemView'))
    .map((entry) => (entry.children ? { ...entry, children: withoutLogout(childrenOf(entry)) } : entry));

/**
 * The caller prepares the account's texts and pictures; only the tenant's name is read from the
 * storage here.
 */
interface Props {
  navigation: MenuNavigation;
  /** A tab has no back button and needs no title. */
  isTab: boolean;
  /**
   * May still contain logout entries. Their ids become React keys, so they must differ among the
   * top entries.
   */
  entries: SettingEntry[];
  avatar: ReactNode;
  /**
   * Cut off after one line.
   */
  userLine: string;
  /** Shown behind the account. */
  picture?: ReactNode;
  /**
   * Rendered below the card, within the same list. Without a logout button in it, the page would
   * offer none.
   */
  foot: ReactNode;
}

/** The settings on a card below the account, with the logout button at the bottom. */
export function CardSettingsPage({ navigation, isTab, entries, avatar, userLine, picture, foot }: Props) {
  // The head reaches up behind the status bar, so its content has to keep clear of the inset
  // itself.
  const { top } = useSafeAreaInsets();
  const tint = { color: AppTheme.navBarTintColor };
  // Inset and header height together keep the account below the floating header: 44 and 48 would
  // make it start at 92.
  const ground = { backgroundColor: AppTheme.navBarColor, paddingTop: top + size.header };
  // The header comes after the list so that it is drawn above it and its back button can be
  // pressed.
  return (
    <View style={styles.page}>
      <SettingsList
        header={
          <View style={[styles.head, ground]}>
            {picture}
            <View style={styles.account}>
              {avatar}
              <View style={styles.lines}>
                <AppText role="heading" aria-level={1} numberOfLines={1} style={[styles.name, tint]}>
                  {userLine}
                </AppText>
                <AppText numberOfLines={1} style={[styles.tenant, tint]}>
                  {storage.getTenantName()}
                </AppText>
              </View>
            </View>
          </View>
        }
      >
        <View style={styles.card}>
          <TopRadiusItemView />
          {withoutLogout(entries).map((entry) => (
            <SettingSection key={entry.id} entry={entry} navigation={navigation} />
          ))}
          <BottomRadiusItemView />
        </View>
        {foot}
      </SettingsList>
      <PageHeader
        style={styles.header}
        title={!isTab && t('设置')}
        left={!isTab && <BarItems top navigation={navigation} />}
      />
    </View>
  );
}

/**
 * The card's margin of -16 pulls it over the head. The account's bottom padding of 32 leaves 16
 * free between its content and the card, so change these two together. `overflow` keeps the
 * picture within the head.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  header: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: 'transparent' },
  head: { overflow: 'hidden' },
  account: {
    ...inColumn.form,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: space.settings,
    paddingBottom: 32,
  },
  lines: { flex: 1, gap: 4 },
  name: { fontSize: font.dialogButton, fontWeight: 'bold' },
  tenant: { fontSize: font.body },
  card: { margin: space.card, marginTop: -16 },
});
