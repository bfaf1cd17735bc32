export interface Position {
  latitude: number;
  longitude: number;
  /** In metres, where the device tells. */
  accuracy?: number;
}
