/*
 * Shows the client's version in a settings row and starts a version check when pressed.
 */
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { isWebClient, platformName } from '#/platform/client';
import { SettingRow, type SettingViewProps } from '#/shell/settingRows';
import { checkVersion } from '#/shell/update';

const isPage = isWebClient() || platformName === 'web';

const versionText = (): string => {
  const { APP_VERSION, APP_BUILD_INFO, BUILD_DATE, ENABLE_CONSOLE } = BASE_CONFIG;
  const version = `v${APP_VERSION}${APP_BUILD_INFO}`;
  // Version "1.2" without build info gives "v1.2". The date follows on a second line, but outside
  // a page only if ENABLE_CONSOLE is the string "1".
  return BUILD_DATE && (isPage || ENABLE_CONSOLE === '1') ? `${version}\n${BUILD_DATE}` : version;
};

export const UpgradeItemView = (props: SettingViewProps) => (
  <SettingRow
    {...props}
    title={isPage ? t('版本信息') : t('检查更新')}
    extra={versionText()}
    hideArrow
    onPress={() => void checkVersion('setting')}
  />
);
