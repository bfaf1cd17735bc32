/*
 * Keeps a header icon in step with the connection to the measuring device. On mounting it asks
 * once for the present state, then follows the `BleStateChange` events, which also bring a short
 * toast when the state differs from the last one known. A tap hands over to `onSelectDevice`.
 */
import { useEffect, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { size } from '#/core/tokens';
import { on } from '#/platform/events';
import { BleInstance } from '#/services/measuringDevices';
import { useBarTint } from '#/widgets/header/BarItem';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import { onSelectDevice } from './selectDevice';

/** A header button that shows whether a measuring device is connected, and opens the list of devices. */
export function BleStatusButton() {
  const [isConnected, setConnected] = useState(false);
  const tint = useBarTint();
  useEffect(() => {
    // The query below cannot be cancelled, so this flag makes an answer that arrives after
    // unmounting have no effect.
    let shown = true;
    // Serves only to decide about toasts. It lives in the effect because the handler is created
    // once and would otherwise keep seeing `isConnected` from the first render.
    let before = Boolean(BleInstance.current);
    BleInstance.isPeripheralConnected().then((connected) => shown && setConnected(connected));
    const stop = on('BleStateChange', (connected) => {
      setConnected(connected);
      // Two events in a row that both report a connection give one toast, not two.
      if (connected !== before) Toast.info(connected ? t('已经连接') : t('断开连接'), 1.5);
      before = connected;
    });
    return () => {
      shown = false;
      stop();
    };
  }, []);
  return (
    <Pressable
      role="button"
      aria-label={isConnected ? t('蓝牙设备 已连接') : t('蓝牙设备 未连接')}
      style={({ pressed }) => [styles.button, pressed && styles.faint]}
      onPress={() => void onSelectDevice()}
    >
      <View style={[styles.disc, isConnected && { backgroundColor: tint }]}>
        <Image
          source={loadIcon('icon_bluetooth')}
          tintColor={isConnected ? AppTheme.navBarColor : tint}
          style={styles.icon}
        />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  disc: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 20, height: 20 },
  faint: { opacity: 0.5 },
});
