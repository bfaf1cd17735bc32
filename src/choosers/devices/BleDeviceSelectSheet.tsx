/*
 * Lets the user pick a measuring device from a sheet that searches while it is open. The search
 * hook supplies the known models and the devices found, while the connected device is read from
 * `BleInstance` on each render. The connected device gets the first row, the others follow, and a
 * tip fills the space if there are no others. A tap on a row first stops the search and closes the
 * sheet, then connects or disconnects.
 */
import { ActivityIndicator, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import type { BluetoothDevice } from '#/platform/device/bluetooth';
import { BleInstance, type DeviceConfiguration, findDeviceDatas } from '#/services/measuringDevices';
import { AppText } from '#/widgets/AppText';
import { BarItem } from '#/widgets/header/BarItem';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { BleDeviceRow } from './BleDeviceRow';
import { useNearbyDevices } from './useNearbyDevices';

/**
 * Puts the matching models before the device's own name: models "A" and "B" for the name "X1" give
 * "A/B(X1)". Without a match the bare name remains, or an empty text if the device has no name.
 */
const textOf = ({ name }: BluetoothDevice, known: DeviceConfiguration[]): string => {
  const models = findDeviceDatas(name, known).map((one) => one.name);
  return models.length ? `${models.join('/')}(${name})` : (name ?? '');
};

/** The devices nearby. A tap connects a device, or disconnects the one that is connected. */
export function BleDeviceSelectSheet({ types }: { types?: string[] }) {
  const { height } = useWindowDimensions();
  const { known, devices, lastFound, isScanning, problem, refresh, stop } = useNearbyDevices(types);
  const { current } = BleInstance;
  // The connected device already has its own row at the top, so a search that finds it too must
  // not list it again.
  const others = devices.filter(({ id }) => id !== current?.id);
  const tip = () => {
    // A failed load sets `known` to an empty list along with the problem, so this check does not
    // hide the error.
    if (!known) return t('加载中');
    if (problem) return problem;
    return isScanning ? '' : `${t('未获取到')}${t('可以连接设备')}`;
  };
  const close = () => {
    stop();
    QRNActionSheet.close();
  };
  return (
    <View style={{ maxHeight: (height * 2) / 3 }}>
      <View style={styles.head}>
        <AppText role="heading" numberOfLines={1} style={styles.title}>
          {`${t('设备 ')}${isScanning ? lastFound : ''}`}
        </AppText>
        {!known || isScanning ? (
          <ActivityIndicator color={color.control} accessibilityLabel={t('加载中')} />
        ) : (
          <BarItem text={t('刷新')} options={{ tintColor: color.text }} onPress={refresh} />
        )}
      </View>
      <ScrollView contentContainerStyle={styles.list}>
        {current && (
          <BleDeviceRow
            text={textOf(current, known ?? [])}
            selected
            onSelected={() => {
              // The sheet does not wait for the device: it is gone before the disconnection has
              // finished.
              close();
              void BleInstance.disconnectPeripheral();
            }}
          />
        )}
        {others.map((device) => (
          <BleDeviceRow
            key={device.id}
            text={textOf(device, known ?? [])}
            selected={false}
            onSelected={() => {
              close();
              void BleInstance.connectPeripheral(device, known ?? []);
            }}
          />
        ))}
        {others.length === 0 && (
          <View style={styles.tip}>
            <AppText style={styles.tipText}>{tip()}</AppText>
          </View>
        )}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 56, paddingHorizontal: 20 },
  title: { flex: 1, fontSize: font.title, fontWeight: 'bold', color: color.text },
  list: { paddingBottom: 44 },
  tip: { height: 120, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 20 },
  tipText: { fontSize: font.value, color: color.textSecond, textAlign: 'center' },
});
