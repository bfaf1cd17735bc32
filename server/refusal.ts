/** An answer other than 200: what the client shows is the message. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    /** For refusals that the client knows by a name. */
    readonly code?: string,
  ) {
    super(message);
  }
}
