/** Ends a request with another status than 200. The client shows the message to the user. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    /** For errors that the client recognises by a code. */
    readonly code?: string,
  ) {
    super(message);
  }
}
