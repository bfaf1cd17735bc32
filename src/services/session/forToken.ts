/** Lets a request speak for another login than the one that the client holds. */
export const forToken = (token: string) => ({ headers: { Authorization: `Bearer ${token}`, 'x-token-id': token } });
