/*
 * Starts the choice of a measuring device in one of two ways. Where the platform brings its own
 * device list, the known models are loaded first and the chosen device is connected directly.
 * Elsewhere Bluetooth is started and the sheet takes over. Errors from either way end in one
 * handler, which logs them and shows a toast.
 */
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { chooseDevice, showsOwnList } from '#/platform/device/bluetooth';
import { Unavailable } from '#/platform/unavailable';
import { BleInstance, type DeviceConfiguration, loadDevices } from '#/services/measuringDevices';
import { Toast } from '#/widgets/overlay/Toast';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { BleDeviceSelectSheet } from './BleDeviceSelectSheet';

/**
 * Name prefixes for the browser's device list. Empty, which shows all devices, if a model is recognised by a pattern.
 */
const namesOf = (known: DeviceConfiguration[]): string[] =>
  known.some(({ nameReg }) => nameReg) ? [] : known.flatMap(({ deviceConfig }) => deviceConfig.deviceModelCode ?? []);

const chooseInBrowser = async (types?: string[]): Promise<void> => {
  const known = await loadDevices(types).catch((error) => {
    logError('measuring devices', error);
    // Thrown as `Unavailable` so that `onSelectDevice` shows this text instead of the general one
    // about Bluetooth.
    throw new Unavailable(t('获取可用设备列表失败'));
  });
  if (known.length === 0) throw new Unavailable(t('未授权，请联系后台管理员！'));
  // Several models can share a service, so the set passes each one once.
  const services = [...new Set(known.map(({ point }) => point.service))];
  const device = await chooseDevice(namesOf(known), services);
  // Without a chosen device nothing is connected and no message appears.
  if (device) await BleInstance.connectPeripheral(device, known);
};

/** Lets the user connect or disconnect a measuring device. `types` limits the list. */
export const onSelectDevice = async (types?: string[]): Promise<void> => {
  Keyboard.dismiss();
  try {
    if (showsOwnList) await chooseInBrowser(types);
    else {
      await BleInstance.start();
      QRNActionSheet.show(<BleDeviceSelectSheet types={types} />, t('选择蓝牙设备'));
    }
  } catch (error) {
    logError('choosing a device', error);
    Toast.info(error instanceof Unavailable ? t(error.message) : t('蓝牙打开失败'));
  }
};
