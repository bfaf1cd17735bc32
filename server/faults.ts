import { setTimeout } from 'node:timers/promises';
import { type Answer, jsonAnswer } from './answer';
import type { Request } from './context';
import { fits } from './router';
import { tokenOf } from './session';
import type { State } from './state';

/** A fault that a test wants for the next matching request. */
export interface Fault {
  /** Written as in a route: `/task/:projectId/tasks/processingbyme`. */
  path: string;
  method?: string;
  /** Only affects requests of this user. */
  username?: string;
  /** Affects all matching requests, until the faults are cleared. */
  always?: boolean;
  /** Replies with this status instead of handling the request. */
  status?: number;
  body?: unknown;
  /** Delay of the reply in milliseconds. */
  delay?: number;
  /** Closes the connection instead of sending the reply. */
  lose?: boolean;
}

export interface ReceivedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
  body: string;
}

/** The faults that tests have set, and the requests that the server has received. */
export const testRecords = () => ({ faults: [] as Fault[], received: [] as ReceivedRequest[] });

const isTestPath = (path: string) => path.startsWith('/test/');

function takeFault(request: Request, state: State) {
  const { faults } = state.of(testRecords);
  const user = state.userOf(tokenOf(request.headers));
  const index = faults.findIndex(
    ({ path, method, username }) =>
      fits(path, request.path) && (!method || method === request.method) && (!username || username === user),
  );
  const fault = faults[index];
  if (fault && !fault.always) faults.splice(index, 1);
  return fault;
}

/** `jsonAnswer` would send an empty object instead of null, so write it out here. */
const writtenOut = (body: unknown): string | undefined => {
  if (body === null) return 'null';
  // An HTML page, as a proxy between client and server might send it.
  return typeof body === 'string' && body.startsWith('<') ? body : undefined;
};

const refusalOf = ({ body = { message: '测试故障' } }: Fault, status: number): Answer => {
  const answer = jsonAnswer(status, body ?? {});
  return { ...answer, body: writtenOut(body) ?? answer.body };
};

/** Records the request and applies a test's fault. Returns undefined if the connection should be closed. */
export async function withFaults(request: Request, state: State, answer: () => Promise<Answer>) {
  if (isTestPath(request.path)) return answer();
  const { method, path, headers, body } = request;
  const query = Object.fromEntries(request.query);
  state.of(testRecords).received.push({ method, path, query, headers, body: body.toString('utf8') });

  const fault = takeFault(request, state);
  const given = fault?.status ? refusalOf(fault, fault.status) : await answer();
  if (fault?.delay) await setTimeout(fault.delay);
  return fault?.lose ? undefined : given;
}
