/*
 * Puts the stored account and the entries from useSections into the card settings page, with the
 * V5 logout row at its foot.
 */
import { Image, StyleSheet } from 'react-native';
import { storage } from '#/core/session';
import { loadIcon } from '#/widgets/icons/icons';
import { LogoutItemViewV5 } from '../rows/logoutViews';
import { CardSettingsPage } from './CardSettingsPage';
import { type SettingsPageProps, useSections } from './MySettingPage';

/**
 * A name "Lina" with phone "138" gives "Lina(138)". If name and phone are both empty, both parts
 * fall back to loginName, so it appears once and without brackets. Without stored user info the
 * line is empty.
 */
const accountLine = (): string => {
  const { name, phone, loginName = '' } = storage.loadUserInfo()?.accountInfo ?? {};
  const shownName = name || loginName;
  const contact = phone || loginName;
  return shownName === contact ? shownName : `${shownName}(${contact})`;
};

/** The settings in the newer themes. */
export const MySettingPageV5 = (props: SettingsPageProps) => (
  <CardSettingsPage
    navigation={props.navigation}
    isTab={props.menuUpdate !== undefined}
    entries={useSections(props, false)}
    avatar={<Image source={loadIcon('icon5_user_avatar')} style={styles.avatar} />}
    userLine={accountLine()}
    foot={<LogoutItemViewV5 />}
  />
);

const styles = StyleSheet.create({ avatar: { width: 56, height: 56, borderRadius: 28 } });
