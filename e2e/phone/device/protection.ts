/** The test server has no certificate. A header tells it that the phone uses HTTPS. */
export const unprotected = (url: string): [address: string, headers: Record<string, string>] =>
  url.startsWith('https:') ? [url.replace('https:', 'http:'), { 'x-forwarded-proto': 'https' }] : [url, {}];
