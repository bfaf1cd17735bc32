/** The server of the tests has no certificate. A header tells it that a phone takes it for a protected one. */
export const unprotected = (url: string): [address: string, headers: Record<string, string>] =>
  url.startsWith('https:') ? [url.replace('https:', 'http:'), { 'x-forwarded-proto': 'https' }] : [url, {}];
