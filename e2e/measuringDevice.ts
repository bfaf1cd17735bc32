import type { CDPSession, Page } from '@playwright/test';

// The types of the test runner do not contain the browser's device tools yet.
type Tools = CDPSession & {
  send(method: string, params?: object): Promise<Record<string, string>>;
  on(event: string, hear: (event: Record<string, string>) => void): CDPSession;
};

const address = '09:09:09:09:09:09';

/** The flag for a browser that needs Bluetooth. */
export const bluetoothFlag = '--enable-features=WebBluetooth';

/** Adds a simulated Bluetooth meter near the browser. It is selected as soon as the page asks for a device. */
export const placeMeter = async (page: Page, name = 'LD-DEMO') => {
  const air = (await page.context().browser()!.newBrowserCDPSession()) as Tools;
  let reading = '';
  air.on('BluetoothEmulation.gattOperationReceived', ({ type }) => {
    void air.send('BluetoothEmulation.simulateGATTOperationResponse', { address, type, code: 0 });
  });
  air.on('BluetoothEmulation.characteristicOperationReceived', ({ characteristicId, type }) => {
    const data = type === 'read' ? { data: Buffer.from(reading).toString('base64') } : {};
    const answer = { characteristicId, type, code: 0, ...data };
    void air.send('BluetoothEmulation.simulateCharacteristicOperationResponse', answer);
  });
  air.on('BluetoothEmulation.descriptorOperationReceived', ({ descriptorId, type }) => {
    void air.send('BluetoothEmulation.simulateDescriptorOperationResponse', { descriptorId, type, code: 0 });
  });
  // Another journey may use the same browser later.
  page.once('close', () => void air.detach());
  await air.send('BluetoothEmulation.enable', { state: 'powered-on', leSupported: true });
  const long = (id: string) => `0000${id}-0000-1000-8000-00805f9b34fb`;
  /** Makes the meter visible to the browser. */
  const switchOn = async () => {
    const peripheral = { address, name, manufacturerData: [], knownServiceUuids: [] };
    await air.send('BluetoothEmulation.simulatePreconnectedPeripheral', peripheral);
    const { serviceId } = await air.send('BluetoothEmulation.addService', { address, serviceUuid: long('ffe0') });
    const { characteristicId } = await air.send('BluetoothEmulation.addCharacteristic', {
      serviceId,
      characteristicUuid: long('ffe1'),
      properties: { read: true, notify: true, write: true },
    });
    await air.send('BluetoothEmulation.addDescriptor', { characteristicId, descriptorUuid: long('2902') });
  };
  await switchOn();

  const prompts = (await page.context().newCDPSession(page)) as Tools;
  // The browser repeats the question for each device that it finds, and crashes if the question is answered twice.
  const answered = new Set<string>();
  prompts.on('DeviceAccess.deviceRequestPrompted', (event) => {
    const [device] = event.devices as unknown as { id: string }[];
    if (!device || answered.has(event.id!)) return;
    answered.add(event.id!);
    void prompts.send('DeviceAccess.selectPrompt', { id: event.id, deviceId: device.id });
  });
  await prompts.send('DeviceAccess.enable');
  // The tools cannot send readings by themselves. If the page reads the value, it gets the same event.
  await page.evaluate(() => {
    const { prototype } = (globalThis as any).BluetoothRemoteGATTCharacteristic;
    const start = prototype.startNotifications;
    prototype.startNotifications = function () {
      (globalThis as any).meter = this;
      return start.call(this);
    };
  });
  return {
    async tells(text: string) {
      reading = text;
      await page.evaluate(() => (globalThis as any).meter.readValue());
    },
    switchOn,
    /** Simulates that the meter is out of reach. */
    goesAway: () => air.send('BluetoothEmulation.simulateGATTDisconnection', { address }),
  };
};
