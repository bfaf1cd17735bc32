/*
 * Gathers the support tools in one list of buttons. An entry opens a page, tries a web page,
 * checks for a new version or clears the stored data. Login state and access rights are read while
 * rendering and decide which entries are enabled.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { PageName } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import { Toast } from '#/widgets/overlay/Toast';
import { askToClear } from '../rows/askToClear';
import { clearLocalData } from '../rows/localData';
import { canAskForAccess } from './askForAccess';
import { checkVersion } from './checkVersion';
import { tryPage } from './trials/askForAddress';
import { type Trial, TrialButtons } from './trials/TrialButtons';

/**
 * Returns a handler, so the same text serves as the log label and, translated, as the toast.
 */
const fail = (text: string) => (error: unknown) => {
  logError(text, error);
  Toast.info(t(text));
};

/**
 * The failure handler is the second argument of then, so it covers the clearing itself and not an
 * error from the success toast.
 */
const clear = () => clearLocalData().then(() => Toast.info(t('清理完成')), fail('清理失败'));

/**
 * The last argument is only the fallback note. With unsent forms on the device, askToClear shows
 * its warning about them instead.
 */
const askForClearing = () => void askToClear(t('是否确定删除？'), t('删除'), () => void clear(), t('删除后将无法恢复'));

const page = { key: 'demoH5Test', path: '/app-m/index.html', title: 'H5页面', name: 'demo测试' };
const wifiTitle = 'wifi组件测实页面';
const wifi = { key: 'demoLastWifiUrl', path: '/app-m/wifi.html', title: wifiTitle, name: wifiTitle };

/** Tools for support and developers. No menu opens this page, only taps on hidden places. */
export default function PortalDemoPage({ navigation }: { navigation: MaybeNavigator }) {
  // Returns a press handler. The PageName type lets the compiler reject a page that does not
  // exist.
  const open = (name: PageName) => () => storage.pushNext(navigation, name);
  // Needs a login as well as a positive storage.hasChoose(). Being logged in alone is not enough.
  const isEntered = storage.isLogin() && storage.hasChoose();
  // Device details, update check and network test set no condition, so they do not depend on a
  // login. The entries for client configuration, facility configuration and update notices also
  // require canAskForAccess().
  const trials: Trial[] = [
    { title: '设备信息', onClick: open('DeviceInfoPage') },
    { title: '检查更新', onClick: () => void checkVersion().catch(fail('检查更新失败')) },
    { title: page.title, onClick: () => tryPage(navigation, page), enabled: isEntered },
    { title: wifi.title, onClick: () => tryPage(navigation, wifi), enabled: isEntered },
    { title: 'H5测试', onClick: open('H5DemoPage'), enabled: isEntered },
    { title: '组件演示', onClick: open('ComponentDemoPage'), enabled: isEntered },
    { title: '360相机', onClick: open('Ins360CameraDemoPage'), enabled: isEntered },
    { title: '机器人', onClick: open('RobotDemoPage'), enabled: isEntered },
    { title: '网络测试', onClick: open('NetworkDemoPage') },
    { title: '租户配置', onClick: open('TenantConfigPage'), enabled: isEntered },
    { title: '移动端租户配置管理', onClick: open('CustomConfigPage'), enabled: isEntered && canAskForAccess() },
    { title: '材设配置', onClick: open('FacilityTenantConfigPage'), enabled: isEntered && canAskForAccess() },
    { title: '升级推送配置', onClick: open('UpdateConfigPage'), enabled: isEntered && canAskForAccess() },
    {
      title: '清理缓存',
      onClick: askForClearing,
      enabled: isEntered,
    },
  ];
  return <TrialButtons navigation={navigation} title={t('系统设置')} trials={trials} />;
}
