import { DeviceEventEmitter } from 'react-native';

const SHUTTER = 131;

/** Calls `press` for the shutter key of head-mounted devices, whose own software emits it. The result ends it. */
export const onShutterKey = (press: () => void): (() => void) => {
  const subscription = DeviceEventEmitter.addListener('onHWKeyDown', ({ keyCode }: { keyCode: number }) => {
    if (keyCode === SHUTTER) press();
  });
  return () => subscription.remove();
};
