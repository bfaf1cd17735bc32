export interface BluetoothDevice {
  id: string;
  /** As the device calls itself. */
  name?: string | null;
}

/** Where a device says what it measures. */
export interface DataPoint {
  service: string;
  characteristic: string;
}

export interface Scan {
  seconds: number;
  onFound: (device: BluetoothDevice) => void;
  /** The time is over, or somebody has ended it. */
  onEnd: () => void;
}

/** The long form of a short id; browsers know no other. */
export const fullUiid = (uuid: string): string =>
  uuid.length < 5 ? `0000${uuid}-0000-1000-8000-00805f9b34fb`.toLowerCase() : uuid;
