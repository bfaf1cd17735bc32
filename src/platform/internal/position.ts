export interface Position {
  latitude: number;
  longitude: number;
  /** In metres, where the device tells. */
  accuracy?: number;
  altitude?: number;
  /** Degrees from north, and metres per second, of a device that moves. */
  heading?: number;
  speed?: number;
  /** When the device was there, in milliseconds since 1970. */
  time: number;
}

/** How a position is wanted; the device decides what is left out. */
export interface PositionWish {
  enableHighAccuracy?: boolean;
  /** Milliseconds to wait for it. */
  timeout?: number;
  /** Milliseconds since when a known position may serve. */
  maximumAge?: number;
  /** False: fails where the user has not given the permission before. Browsers ask all the same. */
  mayAsk?: boolean;
}

type Known = number | null;

/** What every source of positions tells. */
export interface Located {
  coords: { latitude: number; longitude: number; accuracy: Known; altitude?: Known; heading?: Known; speed?: Known };
  timestamp: number;
}

export const toPosition = ({ coords, timestamp }: Located): Position => {
  const { latitude, longitude, accuracy, altitude, heading, speed } = coords;
  const details = { accuracy, altitude, heading, speed };
  const known = Object.entries(details).filter(([, value]) => Number.isFinite(value));
  return { latitude, longitude, ...Object.fromEntries(known), time: timestamp };
};
