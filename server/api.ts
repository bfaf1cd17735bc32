import { createHash } from 'node:crypto';
import { type Answer, jsonAnswer } from './answer';
import { Context, type Request } from './context';
import { Refusal } from './refusal';
import { createRouter, Reply } from './router';
import { loadRoutes } from './routes';
import type { State } from './state';

/** Handles requests whose path has a route. Returns undefined for all others. */
type Api = (request: Request, state: State) => Promise<Answer> | undefined;

function toAnswer(result: unknown): Answer {
  if (!(result instanceof Reply)) return jsonAnswer(200, result);
  return { status: 200, headers: { 'Content-Type': result.type, ...result.headers }, body: result.body };
}

const digest = ({ method, path, body }: Request) =>
  createHash('sha1').update(`${method} ${path}\n`).update(body).digest('hex');

/**
 * Handles one request. A submitted form has an idempotency key. If the same request is repeated, the first reply is
 * sent again. If the form was corrected, it is processed again with the same record ids, so that it updates its record
 * instead of adding one.
 */
async function once(request: Request, context: Context, work: () => unknown): Promise<Answer> {
  const key = request.headers['idempotency-key'];
  const user = context.state.userOf(context.token);
  if (!key || !user || request.method === 'GET') return toAnswer(await work());

  const name = `${user} ${key}`;
  const kept = context.state.keptReplies.get(name);
  const sent = digest(request);
  if (kept?.request === sent) return kept.answer;
  context.reuseIds(kept?.ids ?? []);
  const answer = toAnswer(await work());
  context.state.keptReplies.set(name, { request: sent, answer, ids: context.newIds });
  return answer;
}

export function createApi(test: boolean): Api {
  const findRoute = createRouter(loadRoutes(test));

  return (request, state) => {
    const found = findRoute(request.method, request.path);
    if (!found) return undefined;
    const { route, params } = found;

    const answer = async () => {
      const context = new Context(request, params, state);
      if (route.access === 'user') context.checkUser();
      if (route.access === 'member') context.checkMember();
      return once(request, context, () => route.handler(context));
    };
    return answer().catch((error: unknown) => {
      if (error instanceof Refusal) return jsonAnswer(error.status, { code: error.code, message: error.message });
      console.error(`${request.method} ${request.path}:`, error);
      return jsonAnswer(500, { message: '服务器内部错误' });
    });
  };
}
