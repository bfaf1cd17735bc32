/** An error of the client itself. Its message is shown to the user. */
export class UserError extends Error {
  name = 'UserError';
}
