import type { CDPSession, Page } from '@playwright/test';

// The device tools of browsers are younger than the test runner's list of them.
type Tools = CDPSession & {
  send(method: string, params?: object): Promise<Record<string, string>>;
  on(event: string, hear: (event: Record<string, string>) => void): CDPSession;
};

const address = '09:09:09:09:09:09';

/** For the browser that is to have Bluetooth. */
export const bluetoothFlag = '--enable-features=WebBluetooth';

/** A Bluetooth meter near a page's browser, which its user chooses as soon as he is asked. */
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
  // Another journey may follow in the same browser.
  page.once('close', () => void air.detach());
  await air.send('BluetoothEmulation.enable', { state: 'powered-on', leSupported: true });
  const long = (id: string) => `0000${id}-0000-1000-8000-00805f9b34fb`;
  /** Switched on, it can be found. */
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
  // The question is told again with every device that is found, and the browser ends when it is answered twice.
  const answered = new Set<string>();
  prompts.on('DeviceAccess.deviceRequestPrompted', (event) => {
    const [device] = event.devices as unknown as { id: string }[];
    if (!device || answered.has(event.id!)) return;
    answered.add(event.id!);
    void prompts.send('DeviceAccess.selectPrompt', { id: event.id, deviceId: device.id });
  });
  await prompts.send('DeviceAccess.enable');
  // The tools send no readings by themselves. Asking for one tells the page in the same way.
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
    /** Somebody has walked away with it. */
    goesAway: () => air.send('BluetoothEmulation.simulateGATTDisconnection', { address }),
  };
};
