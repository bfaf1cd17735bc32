/*
 * Settings rows that lead to another page or module. The wrappers spread the received props first
 * and set their own title or press handler afterwards, so theirs win over the same props from the
 * caller.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { onItemEntry } from '#/shell/menu';
import { SettingRow, type SettingViewProps } from '#/shell/settingRows';

export const SettingRowItemView = SettingRow;

/**
 * Hands over the name of the logged-in user together with the read-only flag.
 */
export const ChangePwdItemView = (props: SettingViewProps) => (
  <SettingRow
    {...props}
    title={t('重置密码')}
    onPress={() =>
      storage.pushNext(props.navigation, 'ForgotPage', {
        title: t('重置密码'),
        userName: storage.getLoginUserName(),
        readOnly: true,
      })
    }
  />
);

/**
 * The foot in logoutViews.tsx opens the same page with the same parameter, but only if there are
 * several tenants.
 */
export const SwitchTenantItemView = (props: SettingViewProps) => (
  <SettingRow
    {...props}
    title={t('切换租户')}
    onPress={() => storage.pushNext(props.navigation, 'TenantSwitchPage', { change: true })}
  />
);

export const UnsubscribeItemView = (props: SettingViewProps) => (
  <SettingRow
    {...props}
    title={t('注销账号')}
    onPress={() => storage.pushNext(props.navigation, 'UnsubscribePage', { change: true })}
  />
);

/** Opens the module of its entry, as the tiles of the home page do. */
export const ThirdRowItemView = (props: SettingViewProps) => (
  <SettingRow
    {...props}
    onPress={({ children: _children, ...entry }) =>
      onItemEntry(entry, { navigation: props.navigation, needEvensIO: false, updateWatermarkSetting: false })
    }
  />
);
