/** Something that the client itself could not do; the message is for its user. */
export class UserError extends Error {
  name = 'UserError';
}
