import type { IncomingHttpHeaders } from 'node:http';

/** The login token of a request: from the header, or from the cookie of a page that another system has opened. */
export const tokenOf = ({ authorization = '', cookie = '' }: IncomingHttpHeaders) =>
  /^Bearer (\S+)$/i.exec(authorization)?.[1] ?? /(?:^|;\s*)session=([0-9a-f]+)/.exec(cookie)?.[1] ?? '';

export const sessionCookie = (token: string) => ({
  'Set-Cookie': `session=${token}; Path=/; HttpOnly; SameSite=Lax`,
});

export const endedCookie = { 'Set-Cookie': 'session=; Path=/; Max-Age=0' };
