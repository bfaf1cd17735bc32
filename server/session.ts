import type { IncomingHttpHeaders } from 'node:http';

/** The login that a request carries: as a header, or as the cookie of a page that another system opened. */
export const tokenOf = ({ authorization = '', cookie = '' }: IncomingHttpHeaders) =>
  /^Bearer (\S+)$/i.exec(authorization)?.[1] ?? /(?:^|;\s*)session=([0-9a-f]+)/.exec(cookie)?.[1] ?? '';

export const sessionCookie = (token: string) => ({
  'Set-Cookie': `session=${token}; Path=/; HttpOnly; SameSite=Lax`,
});

export const endedCookie = { 'Set-Cookie': 'session=; Path=/; Max-Age=0' };
