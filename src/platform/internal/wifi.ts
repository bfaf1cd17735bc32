/**
 * Types for the Wi-Fi connection in use and for single networks.
 */
export interface WifiInfo {
  connected: boolean;
  ssid: string;
}

export interface WifiNetwork {
  ssid: string;
  bssid: string;
  /** Signal strength. */
  level: number;
  [fact: string]: unknown;
}
