import type { Context } from './context';

/** A reply that is not JSON. All other values that a handler returns are sent as JSON with status 200. */
export class Reply {
  constructor(
    readonly type: string,
    readonly body: string | Buffer,
    readonly headers: Record<string, string> = {},
  ) {}
}

export const html = (body: string) => new Reply('text/html; charset=utf-8', body);

/** Who may send the request: members of the given tenant (the default), all logged-in users, or everybody. */
type Access = 'member' | 'user' | 'everybody';

export type Handler = (context: Context) => unknown;

export interface Route {
  method: string;
  /**
   * For example `/quality/:projectId/bills/:id`. For `:projectId`, the router checks that the member may open the
   * project.
   */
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

/** True if a path matches a route's pattern. */
export const fits = (pattern: string, path: string) => match(segments(pattern), segments(path)) !== undefined;

/** Routes with fewer placeholders take precedence, independent of their order. */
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
