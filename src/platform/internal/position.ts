export interface Position {
  latitude: number;
  longitude: number;
  /** In metres, where the device tells. */
  accuracy?: number;
}

/** How a position is wanted; the device decides what is left out. */
export interface PositionWish {
  enableHighAccuracy?: boolean;
  /** Milliseconds to wait for it. */
  timeout?: number;
  /** Milliseconds since when a known position may serve. */
  maximumAge?: number;
}
