/** The Bluetooth devices that the first tenant may use, with the settings for reading them. */
export const measuringDevices = () => [
  {
    id: 1,
    deviceModel: '激光测距仪',
    deviceModelCode: 'LD-DEMO',
    deviceDescription: '演示',
    deviceTypeCode: 'distance',
    extData: '{"unit":"m"}',
  },
  {
    id: 2,
    deviceModel: '电子靠尺',
    deviceModelCode: 'RL-DEMO',
    deviceDescription: '演示',
    deviceTypeCode: 'flatness',
    extData: '{"unit":"mm","serviceUUID":"FFF0","characteristicUUID":"FFF1"}',
  },
];
