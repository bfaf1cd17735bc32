import type { IncomingMessage } from 'node:http';

const allowed = [
  'Authorization',
  'Content-Type',
  'Cache-Control',
  'Idempotency-Key',
  'If-None-Match',
  'X-Requested-With',
  'x-token-id',
  'x-tenant-id',
  'X-PELTO-TENANT',
  'x-pelto-language',
  'X-HTTP-Method-Override',
  'X-Unified-Platform',
  'app-version',
  'app-build',
  'app-date',
  'test',
].join(', ');

const hostName = (address: string) => (URL.canParse(address) ? new URL(address).hostname : '');

/**
 * Allows requests from pages on other ports of the same machine, and from no others. The client with live reload needs
 * this.
 */
export function corsHeaders({ headers }: IncomingMessage): Record<string, string> {
  const { origin, host } = headers;
  if (!origin || hostName(origin) !== hostName(`http://${host}`)) return {};
  return {
    'Access-Control-Allow-Origin': origin,
    'Access-Control-Allow-Credentials': 'true',
    'Access-Control-Allow-Headers': allowed,
    'Access-Control-Allow-Methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
    'Access-Control-Expose-Headers': 'ETag, signup-key, Content-Disposition',
    'Access-Control-Max-Age': '600',
    Vary: 'Origin',
  };
}
