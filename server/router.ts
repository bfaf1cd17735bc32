import type { Context } from './context';

/** A reply that is not plain JSON. Every other value that a handler returns is sent as JSON with 200. */
export class Reply {
  constructor(
    readonly type: string,
    readonly body: string | Buffer,
    readonly headers: Record<string, string> = {},
  ) {}
}

export const html = (body: string) => new Reply('text/html; charset=utf-8', body);

/**
 * Who may call: a member of the tenant that the request names (the rule), any user who is logged in, or everybody.
 */
type Access = 'member' | 'user' | 'everybody';

export type Handler = (context: Context) => unknown;

export interface Route {
  method: string;
  /** `/quality/:projectId/bills/:id`; a project that is named so must be open to the member. */
  pattern: string;
  handler: Handler;
  access: Access;
}

const verb =
  (method: string) =>
  (pattern: string, handler: Handler, access: Access = 'member'): Route => ({ method, pattern, handler, access });

export const get = verb('GET');
export const post = verb('POST');
export const put = verb('PUT');
export const patch = verb('PATCH');
export const del = verb('DELETE');

const segments = (path: string) => path.split('/').filter(Boolean);

function match(pattern: string[], path: string[]): Record<string, string> | undefined {
  if (pattern.length !== path.length) return undefined;
  const params: Record<string, string> = {};
  for (const [index, part] of pattern.entries()) {
    const value = path[index] ?? '';
    if (part.startsWith(':')) params[part.slice(1)] = value;
    else if (part !== value) return undefined;
  }
  return params;
}

/** Whether a path fits a route's pattern. */
export const fits = (pattern: string, path: string) => match(segments(pattern), segments(path)) !== undefined;

/** Fixed words win over placeholders, whatever file a route stands in. */
export function createRouter(routes: Route[]) {
  const placeholders = (route: Route) => route.pattern.split(':').length;
  const known = [...routes]
    .sort((a, b) => placeholders(a) - placeholders(b))
    .map((route) => ({ route, pattern: segments(route.pattern) }));

  return (method: string, path: string) => {
    const wanted = segments(path);
    for (const { route, pattern } of known) {
      if (route.method !== method) continue;
      const params = match(pattern, wanted);
      if (params) return { route, params };
    }
    return undefined;
  };
}
