import { NativeModules } from 'react-native';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import type { WifiInfo, WifiNetwork } from '../internal/wifi';
import { Unavailable } from '../unavailable';
import { request } from './permissions';

export type { WifiInfo, WifiNetwork } from '../internal/wifi';

type Package = typeof import('react-native-wifi-reborn').default;

/** Phones require the location permission, because the networks nearby reveal where the user is. */
const open = async (): Promise<Package> => {
  if (!NativeModules.WifiManager) throw new Unavailable(t('当前设备不支持Wi-Fi操作'));
  const reason = { title: t('定位权限申请'), message: t('查看和连接Wi-Fi时需要使用您的位置') };
  if (!(await request('location', reason))) throw new Unavailable(t('需要允许位置权限才可以使用Wi-Fi设备'));
  return (await import('react-native-wifi-reborn')).default;
};

const onAndroid = async (): Promise<Package> => {
  if (platformName !== 'android') throw new Unavailable(t('iPhone不提供此功能，请在系统设置中操作'));
  return open();
};

const reasons: Record<string, string> = {
  userDenied: t('您已取消连接'),
  invalidPassphrase: t('密码不正确'),
  authenticationErrorOccurred: t('密码不正确'),
  didNotFindNetwork: t('未找到该网络'),
  timeoutOccurred: t('连接超时'),
  locationServicesOff: t('请先打开定位服务'),
  couldNotScan: t('搜索过于频繁，请稍后重试'),
};

/** Replaces the package's error code by a message for the user. */
const explained = async <Result>(work: Promise<Result>, usual: string): Promise<Result> => {
  try {
    return await work;
  } catch (error) {
    throw new Unavailable(reasons[String(Object(error).code)] ?? usual, { cause: error });
  }
};

const networkOf = ({ SSID, BSSID, ...others }: Awaited<ReturnType<Package['loadWifiList']>>[number]): WifiNetwork => ({
  ssid: SSID,
  bssid: BSSID,
  ...others,
});

/** Also works for a network without internet access, such as that of a measuring device. */
export const wifiInfo = async (): Promise<WifiInfo> => {
  const asked = (await open()).getCurrentWifiSSID().catch((error) => {
    if (Object(error).code === 'couldNotDetectSSID') return '';
    throw error;
  });
  const ssid = await explained(asked, t('无法获取当前Wi-Fi'));
  return { connected: ssid !== '', ssid };
};

export const wifiList = async (): Promise<WifiNetwork[]> =>
  (await explained((await onAndroid()).loadWifiList(), t('获取Wi-Fi列表失败'))).map(networkOf);

/** Like `wifiList`, but scans again first. */
export const wifiScan = async (): Promise<WifiNetwork[]> => {
  const found = await explained((await onAndroid()).reScanAndLoadWifiList(), t('获取Wi-Fi列表失败'));
  // Android allows four scans in two minutes. After that the package returns a sentence instead of the list.
  if (!Array.isArray(found)) throw new Unavailable(reasons.couldNotScan);
  return found.map(networkOf);
};

export const wifiConnect = async (ssid: string, password?: string): Promise<void> =>
  explained((await open()).connectToProtectedWifiSSID({ ssid, password: password || null }), t('连接Wi-Fi失败'));

export const wifiDisconnect = async (): Promise<void> => {
  const wifi = await open();
  const leave = async () => {
    if (platformName === 'android') return wifi.disconnect();
    await wifi.disconnectFromSSID(await wifi.getCurrentWifiSSID());
    return true;
  };
  if (!(await explained(leave(), t('断开Wi-Fi失败')))) throw new Unavailable(t('断开Wi-Fi失败'));
};
