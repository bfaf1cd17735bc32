export interface BluetoothDevice {
  id: string;
  /** The name that the device reports. */
  name?: string | null;
}

/** The characteristic through which a device sends its measurements. */
export interface DataPoint {
  service: string;
  characteristic: string;
}

export interface Scan {
  seconds: number;
  onFound: (device: BluetoothDevice) => void;
  /** Called when the time is over or the scan was stopped. */
  onEnd: () => void;
}

/** Returns the long form of a short id, because browsers accept no other. */
export const fullUiid = (uuid: string): string =>
  uuid.length < 5 ? `0000${uuid}-0000-1000-8000-00805f9b34fb`.toLowerCase() : uuid;
