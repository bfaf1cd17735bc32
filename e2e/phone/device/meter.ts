/**
 * Plays a Bluetooth meter together with the native module that the client talks to. The client
 * scans, connects, and asks for notifications; after that, a test can send a reading, which
 * reaches the client's listeners as an event. Methods answer through Node-style callbacks, while
 * found devices, lost connections and readings arrive as events. The connection has to come before
 * the notifications, and both before the first reading.
 */
type Done = (error: string | null, result?: unknown) => void;
type Hear = (event: object) => void;

const address = '09:09:09:09:09:09';

/** A Bluetooth meter beside the phone, and the native module with which the client uses it. */
export const makeMeter = () => {
  const listeners = new Map<string, Set<Hear>>();
  let isConnected = false;
  let isHeard = false;
  const tell = (event: string, data: object) => {
    for (const hear of listeners.get(event) ?? []) hear(data);
  };
  const listen = (event: string) => (hear: Hear) => {
    const known = listeners.get(event) ?? new Set();
    // add returns the set itself, so the map and the remove function below share one set, and a
    // removed listener no longer hears anything.
    listeners.set(event, known.add(hear));
    return { remove: () => void known.delete(hear) };
  };
  // Without a connection the callback gets an error and the work is not run, so a refused
  // startNotification leaves the meter unheard.
  const needConnection = (done: Done, work: () => unknown) => {
    if (!isConnected) done('Peripheral not found or not connected');
    else done(null, work());
  };
  const native = {
    start: (_options: object, done: Done) => done(null),
    checkState: (done: (state: string) => void) => done('on'),
    scan: (_options: object, done: Done) => {
      done(null);
      // The client meets a device that is no meter, and the meter twice under the same id, so it
      // has to cope with both.
      for (const name of ['headphones', 'LD-DEMO', 'LD-DEMO'])
        tell('onDiscoverPeripheral', { id: name === 'LD-DEMO' ? address : name, name, rssi: -50, advertising: {} });
    },
    stopScan: (done: Done) => done(null),
    connect: (_id: string, _options: object, done: Done) => {
      isConnected = true;
      done(null);
    },
    disconnect: (_id: string, _force: boolean, done: Done) => {
      isConnected = false;
      done(null);
      tell('onDisconnectPeripheral', { peripheral: address });
    },
    retrieveServices: (_id: string, _services: string[], done: Done) => needConnection(done, () => ({ id: address })),
    // Stopping fails every time, so the client must be able to go on after this error.
    stopNotification: (_id: string, _service: string, _characteristic: string, done: Done) => done('not notifying'),
    startNotification: (_id: string, _service: string, _characteristic: string, done: Done) =>
      needConnection(done, () => {
        isHeard = true;
      }),
    ...Object.fromEntries(
      [
        'onDiscoverPeripheral',
        'onStopScan',
        'onDidUpdateState',
        'onDisconnectPeripheral',
        'onDidUpdateValueForCharacteristic',
      ].map((event) => [event, listen(event)]),
    ),
  };
  return {
    native,
    /** Sends a reading. Fails if the client does not listen. */
    tells(text: string) {
      if (!isHeard) throw new Error('Nobody listens to the meter.');
      // A reading is sent as character codes: "1.5" becomes [49, 46, 53].
      const value = [...text].map((sign) => sign.charCodeAt(0));
      tell('onDidUpdateValueForCharacteristic', {
        peripheral: address,
        characteristic: 'FFE1',
        service: 'FFE0',
        value,
      });
    },
  };
};
