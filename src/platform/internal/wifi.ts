export interface WifiInfo {
  connected: boolean;
  ssid: string;
}

export interface WifiNetwork {
  ssid: string;
  bssid: string;
  /** How strong it is. */
  level: number;
  [fact: string]: unknown;
}
