/*
 * Fills the card settings page with the entries of useSections, a round avatar with the user's
 * initials and the V6 logout row. The account is read from storage on every render. One text,
 * userLine, serves both as the visible line and as the source of the initials.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font } from '#/core/tokens';
import type { SettingEntry } from '#/shell/settingRows';
import { AppText } from '#/widgets/AppText';
import { LogoutItemViewV6 } from '../rows/logoutViews';
import { CardSettingsPage } from './CardSettingsPage';
import { type SettingsPageProps, useSections } from './MySettingPage';

/** "L" for Lina, "小明" for 王小明. */
const initialsOf = (name: string): string => (/^\w/.test(name) ? name.charAt(0).toUpperCase() : name.slice(-2));

interface Props extends SettingsPageProps {
  /** Settings from a menu that the session does not store. */
  menuItems?: SettingEntry[];
  picture?: ReactNode;
}

/** The settings of the newer home. */
export function SettingsScreen({ menuItems, picture, ...props }: Props) {
  // The props left after taking out menuItems and picture go on to useSections. menuItems stays
  // undefined unless the caller has a menu of its own.
  const entries = useSections(props, false, menuItems);
  const account = storage.loadUserInfo()?.accountInfo;
  // The operator || also skips empty strings, so a blank name falls through to loginName and then
  // to phone.
  const userLine = account?.name || account?.loginName || account?.phone || '';
  // Without a usable account, userLine is empty and the translated word takes its place, so the
  // avatar still shows something.
  const initials = initialsOf(userLine || t('我'));
  return (
    <CardSettingsPage
      navigation={props.navigation}
      isTab={props.menuUpdate !== undefined}
      entries={entries}
      avatar={
        <LinearGradient colors={['#FFD168', '#F68600']} style={styles.avatar}>
          <AppText aria-hidden style={[styles.initials, initials.length === 1 && styles.letter]}>
            {initials}
          </AppText>
        </LinearGradient>
      }
      userLine={userLine}
      picture={picture}
      foot={<LogoutItemViewV6 navigation={props.navigation} />}
    />
  );
}

/**
 * The letter style comes after initials in the style array, so its size wins when there is just
 * one character.
 */
const styles = StyleSheet.create({
  avatar: { width: 64, height: 64, borderRadius: 32, alignItems: 'center', justifyContent: 'center' },
  initials: { color: color.white, fontSize: font.dialogButton, fontWeight: 'bold' },
  letter: { fontSize: 24 },
});
