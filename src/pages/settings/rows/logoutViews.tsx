import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { askToLogOut, logout } from '#/shell/logout';
import type { SettingViewProps } from '#/shell/settingRows';
import { isOfflineModal } from '#/transport/network/connection';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { askToClear } from './askToClear';
import { clearLocalData } from './localData';

const never = () => false;

/** Users from another system log out there. In offline mode, the user could not enter the project again. */
const canLogOut = (): boolean => !isOfflineModal() && !storage.ssoMode;

export const LogoutItemView = ({ navigation }: SettingViewProps) =>
  canLogOut() && (
    <ActionButton
      text={t('退出登录')}
      isDisabled={never}
      style={styles.button}
      onPress={() => askToLogOut(navigation)}
    />
  );

interface Look {
  switchText: string;
  logoutText: string;
  logoutGround: string;
}

/** The bottom of the settings in the newer themes and on the newer home, which use different colours. */
const LogoutFoot = ({ navigation, look }: SettingViewProps & { look: Look }) =>
  canLogOut() && (
    <View style={styles.foot}>
      {storage.hasSeveralTenants() && (
        <StatusActionButton
          text={t('切换租户')}
          color={look.switchText}
          textStyle={styles.text}
          style={styles.wide}
          onClick={() => storage.pushNext(null, 'TenantSwitchPage', { change: true })}
        />
      )}
      <StatusActionButton
        text={t('退出登录')}
        color={look.logoutText}
        textStyle={styles.text}
        style={[styles.wide, { backgroundColor: look.logoutGround }]}
        onClick={() => askToLogOut(navigation)}
      />
    </View>
  );

export const LogoutItemViewV5 = (props: SettingViewProps) => {
  const { primaryColor } = AppTheme;
  return (
    <LogoutFoot {...props} look={{ switchText: primaryColor, logoutText: color.white, logoutGround: primaryColor }} />
  );
};

export const LogoutItemViewV6 = (props: SettingViewProps) => {
  const look = { switchText: color.textSecond, logoutText: AppTheme.primaryColor, logoutGround: color.white };
  return <LogoutFoot {...props} look={look} />;
};

/** Logs out without waiting. The data to clear is determined at the start, so the device can change hands earlier. */
const clearAndLogOut = (navigation: SettingViewProps['navigation']): Promise<void> => {
  clearLocalData().catch((error: unknown) => logError('退出出错', error));
  return logout(navigation, true);
};

/** Removes all data of the user from a shared device, except for unsent forms. */
export const CleanStorageItemView = ({ navigation }: SettingViewProps) => (
  <ActionButton
    text={t('退出登录')}
    isDisabled={never}
    style={styles.button}
    onPress={() =>
      void askToClear(t('是否退出并清空所有本地用户数据？'), t('退出'), () => void clearAndLogOut(navigation))
    }
  />
);

const styles = StyleSheet.create({
  button: { width: 'auto', margin: space.row, alignSelf: 'stretch', flexGrow: 1 },
  foot: { gap: 16, padding: space.settings, paddingTop: 24 },
  wide: { height: size.target, backgroundColor: color.white },
  text: { fontSize: font.value },
});
