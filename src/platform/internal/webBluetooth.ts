/** The part of the browsers' Bluetooth API that the client uses. TypeScript's DOM types lack it. */
export interface WebCharacteristic extends EventTarget {
  /**
   * Each notification replaces this value, so read it while handling the event.
   */
  value?: DataView;
  startNotifications(): Promise<unknown>;
  stopNotifications(): Promise<unknown>;
  writeValue(bytes: BufferSource): Promise<void>;
}

interface WebServer {
  connected: boolean;
  connect(): Promise<WebServer>;
  disconnect(): void;
  getPrimaryService(id: string): Promise<{ getCharacteristic(id: string): Promise<WebCharacteristic> }>;
}

export interface WebDevice extends EventTarget {
  id: string;
  name?: string;
  gatt?: WebServer;
}

interface WebBluetooth {
  requestDevice(wish: {
    /**
     * Give either filters or acceptAllDevices; the browser rejects a request with both or neither.
     */
    filters?: { namePrefix: string }[];
    acceptAllDevices?: boolean;
    /**
     * A service that is neither listed here nor named in a filter stays out of reach of
     * getPrimaryService.
     */
    optionalServices: string[];
  }): Promise<WebDevice>;
}

/**
 * Gives undefined in browsers without Bluetooth support.
 */
export const webBluetooth = (): WebBluetooth | undefined =>
  (navigator as Navigator & { bluetooth?: WebBluetooth }).bluetooth;
