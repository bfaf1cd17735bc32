/** Sends a request with another token than that of the current login. */
export const forToken = (token: string) => ({ headers: { Authorization: `Bearer ${token}`, 'x-token-id': token } });
