/*
 * Provides the header buttons that open the project and organisation drawers, lead to the
 * messages, show the organisation's name or return to the top level. The buttons for drawers and
 * messages share `MenuButton`, which checks the connection before it runs their action. The title
 * and the return button draw themselves from the menu entry and the stored settings.
 */
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { font } from '#/core/tokens';
import { type BarViewProps, refuseOffline } from '#/shell/menu';
import { portalSettings, switchPortalTo } from '#/shell/portals';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { OrgSwitchDrawer } from './OrgSwitchDrawer';
import { ProjectLeftDrawer } from './ProjectLeftDrawer';

interface Props extends BarViewProps {
  /** Called only if the server can be reached. */
  onPress: () => void;
}

/** A header button with the icon of its menu entry, or with the entry's name if it has no icon. */
const MenuButton = ({ navigation, menuItem, options, onPress }: Props) => {
  // Decides between icon and text: without a picture, the entry's name is shown. The label is set
  // in both cases, so a button with only an icon still has a name.
  const picture = loadIcon(menuItem?.icon);
  return (
    <BarItems.LeftBarItem
      navigation={navigation}
      options={options}
      imageSource={picture}
      text={picture ? undefined : menuItem?.name}
      label={menuItem?.name || t('更多')}
      onPress={() => {
        // The check stands here so that the views below don't each need their own. If it refuses,
        // the press does nothing more.
        if (!refuseOffline()) onPress();
      }}
    />
  );
};

/**
 * `onPress` follows the spread props, so it takes precedence over a property of the same name in
 * them.
 */
export const MainLeftDrawerBarItemView = (props: BarViewProps) => (
  <MenuButton {...props} onPress={ProjectLeftDrawer.open} />
);

export const MainRightMessageBarItemView = (props: BarViewProps) => (
  <MenuButton {...props} onPress={() => storage.pushNext(props.navigation, 'MessageCenterPage')} />
);

/**
 * Without a menu entry the code is undefined, which equals the call of the ERP button below.
 */
export const GlobalLeftDrawerBarItemView = (props: BarViewProps) => (
  <MenuButton {...props} onPress={() => OrgSwitchDrawer.open(props.menuItem?.moduleCode)} />
);

/** The same button, but without the module's settings. */
export const ERPGlobalLeftDrawerBarItemView = (props: BarViewProps) => (
  <MenuButton {...props} onPress={() => OrgSwitchDrawer.open()} />
);

export const OrgTitleBarItemView = ({ menuItem }: BarViewProps) => {
  // The settings are stored per tenant. If there are none, or the name in them is empty, the title
  // is the menu entry's name.
  const name = storage.loadLocalConfig(storage.getTenantId())?.orgName;
  return <BarItems.TitleBarItem text={name || menuItem?.name} />;
};

/** A button that leads to the top level of the organisation. */
export const RightReturnBarItemView = ({ menuItem }: BarViewProps) => {
  const goUp = () => {
    const { menuIndex } = portalSettings(menuItem?.moduleCode);
    // The callback picks the first organisation of the list it is given, and returns undefined if
    // the list is empty.
    void switchPortalTo(([first]) => first, menuIndex, t('未找到组织信息, 请稍后重试'));
  };
  // `hitSlop` adds 8 on each side, so a pill with the minimum height of 28 reacts to presses over
  // a height of 44.
  return (
    <Pressable
      role="button"
      hitSlop={8}
      style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
      onPress={goUp}
    >
      <Image source={loadIcon(menuItem?.icon)} style={styles.icon} tintColor={AppTheme.navBarTintColor} />
      <AppText style={[styles.text, { color: AppTheme.navBarTintColor }]}>{menuItem?.name}</AppText>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  pill: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    marginRight: 8,
    paddingHorizontal: 10,
    borderRadius: 14,
    backgroundColor: 'rgba(255, 255, 255, 0.15)',
  },
  pressed: { opacity: 0.5 },
  icon: { width: 18, height: 18 },
  text: { fontSize: font.body },
});
