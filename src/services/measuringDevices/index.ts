export { BleInstance } from './BleInstance';
export { type DeviceConfiguration, findDeviceDatas } from './configurations';
export { loadDevices } from './knownDevices';
