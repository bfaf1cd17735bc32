/*
 * Offers browsers the same Wi-Fi functions as phones, all of which reject with one `Unavailable`
 * message.
 */
import { t } from '#/core/i18n';
import type { WifiInfo, WifiNetwork } from '../internal/wifi';
import { Unavailable } from '../unavailable';

export type { WifiInfo, WifiNetwork } from '../internal/wifi';

/** Browsers cannot control the Wi-Fi. */
const refuse = async (): Promise<never> => {
  throw new Unavailable(t('当前浏览器不支持Wi-Fi操作'));
};

/**
 * As `refuse` is async, callers get a rejected promise, not a synchronous exception, and `never`
 * fits each result type.
 */
export const wifiInfo = (): Promise<WifiInfo> => refuse();
export const wifiList = (): Promise<WifiNetwork[]> => refuse();
export const wifiScan = (): Promise<WifiNetwork[]> => refuse();
export const wifiConnect = (_ssid: string, _password?: string): Promise<void> => refuse();
export const wifiDisconnect = (): Promise<void> => refuse();
