import { DeviceEventEmitter } from 'react-native';

const SHUTTER = 131;

/** Hears the shutter of devices that are worn on the head; their own software tells of it. The result ends it. */
export const onShutterKey = (press: () => void): (() => void) => {
  const heard = DeviceEventEmitter.addListener('onHWKeyDown', ({ keyCode }: { keyCode: number }) => {
    if (keyCode === SHUTTER) press();
  });
  return () => heard.remove();
};
