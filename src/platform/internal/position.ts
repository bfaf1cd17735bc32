export interface Position {
  latitude: number;
  longitude: number;
  /** In metres, if the device reports them. */
  accuracy?: number;
  altitude?: number;
  /** Degrees from north and metres per second, while the device moves. */
  heading?: number;
  speed?: number;
  /** When the device was there, in milliseconds since 1970. */
  time: number;
}

/** Options for reading the position. The device decides about those left out. */
export interface PositionWish {
  enableHighAccuracy?: boolean;
  /** Milliseconds after which the request fails. */
  timeout?: number;
  /** Maximum age in milliseconds of a known position that may be returned. */
  maximumAge?: number;
  /** If false, fails without asking when the user has not given the permission yet. Browsers ask regardless. */
  mayAsk?: boolean;
}

type Known = number | null;

/** The data that every source of positions provides. */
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
