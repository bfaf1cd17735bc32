/** A device function that this browser or phone does not have. The message is shown to the user. */
export class Unavailable extends Error {
  name = 'Unavailable';
}
