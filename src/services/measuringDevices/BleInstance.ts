import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import * as bluetooth from '#/platform/device/bluetooth';
import { emit } from '#/platform/events';
import { inOrder } from '#/platform/inOrder';
import { Unavailable } from '#/platform/unavailable';
import { Toast } from '#/widgets/overlay/Toast';
import { type DeviceConfiguration, findDeviceDatas } from './configurations';
import { resetReadByteBuffer } from './readings';

interface Connection {
  device: bluetooth.BluetoothDevice;
  configuration: DeviceConfiguration;
  /** A device serves only one tenant. After a switch of tenant, the user has to connect it again. */
  tenantId: string;
  stopListening: () => void;
}

const turns = inOrder();

/**
 * The connected measuring device, one at a time. Emits `BleDataUpdate` for each reading, and `BleStateChange` when a
 * device was connected or disconnected.
 */
class DeviceManager {
  private connection?: Connection;
  private starting?: Promise<void>;

  /** Opens Bluetooth, which asks the user for permission. Call this only when the user wants to connect a device. */
  start(): Promise<void> {
    this.starting ??= this.openBluetooth().catch((error) => {
      this.starting = undefined;
      throw error;
    });
    return this.starting;
  }

  get current(): bluetooth.BluetoothDevice | undefined {
    return this.connection?.device;
  }

  async isPeripheralConnected(): Promise<boolean> {
    if (!this.connection) return false;
    if (this.connection.tenantId === storage.getTenantId()) return true;
    await this.disconnectPeripheral();
    return false;
  }

  /** Replaces the device that was connected before. */
  connectPeripheral(device: bluetooth.BluetoothDevice, known: DeviceConfiguration[]): Promise<void> {
    return turns('device', async () => {
      const [configuration] = findDeviceDatas(device.name, known);
      // Without a configuration, its readings cannot be parsed.
      if (!configuration) return Toast.info(t('该设备不在可用设备列表中'));
      await this.disconnectCurrent();
      // If the old device fails to disconnect, stop listening to it. Otherwise the readings of both would mix.
      this.connection?.stopListening();
      this.connection = undefined;
      try {
        await this.start();
        await bluetooth.connect(device.id);
        this.connection = {
          device,
          configuration,
          tenantId: storage.getTenantId(),
          stopListening: await this.startReading(device.id, configuration),
        };
      } catch (error) {
        logError('connecting a device', error);
        Toast.info(error instanceof Unavailable ? error.message : t('连接失败'));
        await bluetooth.disconnect(device.id).catch((reason) => logError('a device that was not connected', reason));
        emit('BleStateChange', false, { peripheral: device });
        return;
      }
      emit('BleStateChange', true, { peripheral: device });
    });
  }

  disconnectPeripheral(): Promise<void> {
    return turns('device', () => this.disconnectCurrent());
  }

  private async openBluetooth(): Promise<void> {
    await bluetooth.start();
    await bluetooth.onDisconnect((id) => this.handleDisconnect(id));
    await bluetooth.onSwitch((isOn) => !isOn && Toast.info(t('蓝牙未开启')));
  }

  private async startReading(id: string, configuration: DeviceConfiguration): Promise<() => void> {
    const { point, startData } = configuration;
    // Drops an unfinished reading of the previous connection.
    resetReadByteBuffer();
    const stop = await bluetooth.listen(id, point, (bytes) => this.emitReadings(bytes, configuration));
    // Many devices also measure without this command.
    const refuse = (error: unknown) => Toast.info(`write error:${(error as Error)?.message ?? error}`);
    if (startData?.length) await bluetooth.write(id, point, startData).catch(refuse);
    return stop;
  }

  private emitReadings(bytes: number[], configuration: DeviceConfiguration): void {
    const { name, deviceConfig, convertData } = configuration;
    for (const { dValue: value, dValues, sValue = '', unit = configuration.unit || 'm' } of convertData(bytes)) {
      emit('BleDataUpdate', { value, dValues, unit, originValue: bytes, sValue, name, deviceConfig });
    }
  }

  private async disconnectCurrent(): Promise<void> {
    const { connection } = this;
    if (!connection) return;
    const { device, configuration, stopListening } = connection;
    // The system also reports when the client itself disconnects, so this is cleared first.
    this.connection = undefined;
    const { endData, point } = configuration;
    try {
      if (endData?.length) {
        await bluetooth.write(device.id, point, endData).catch((error) => logError('leaving a device', error));
      }
      await bluetooth.disconnect(device.id);
    } catch (error) {
      logError('leaving a device', error);
      this.connection = connection;
      Toast.info(t('断开失败'));
      return;
    }
    stopListening();
    emit('BleStateChange', false, { peripheral: device });
  }

  private handleDisconnect(id: string): void {
    if (this.connection?.device.id !== id) return;
    const { device, stopListening } = this.connection;
    this.connection = undefined;
    stopListening();
    emit('BleStateChange', false, { peripheral: device });
    Toast.info(`${device.name ?? ''}${t('连接已经断开')}`, 1.5);
  }
}

export const BleInstance = new DeviceManager();
