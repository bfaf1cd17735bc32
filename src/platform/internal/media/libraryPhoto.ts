/**
 * Describes one library photo by id, name and time.
 */
export interface LibraryPhoto {
  id: string;
  name: string;
  /** Milliseconds. */
  time: number;
}
