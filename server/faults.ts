import { setTimeout } from 'node:timers/promises';
import { type Answer, jsonAnswer } from './answer';
import type { Request } from './context';
import { fits } from './router';
import { tokenOf } from './session';
import type { State } from './state';

/** What a test wants to go wrong with the next request that fits. */
export interface Fault {
  /** As in a route: `/task/:projectId/tasks/processingbyme`. */
  path: string;
  method?: string;
  /** Only requests of this user. */
  username?: string;
  /** Every request that fits, until the faults are cleared. */
  always?: boolean;
  /** Answers with this status in place of doing the work. */
  status?: number;
  body?: unknown;
  /** Answers only after so many milliseconds. */
  delay?: number;
  /** Breaks the connection in place of answering. */
  lose?: boolean;
}

export interface ReceivedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
  body: string;
}

/** What tests steer the server by, and see of it. */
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

/** An empty record stands for nothing in the server's own answers, so a null has to be written out. */
const writtenOut = (body: unknown): string | undefined => {
  if (body === null) return 'null';
  // The page of somebody in between.
  return typeof body === 'string' && body.startsWith('<') ? body : undefined;
};

const refusalOf = ({ body = { message: '测试故障' } }: Fault, status: number): Answer => {
  const answer = jsonAnswer(status, body ?? {});
  return { ...answer, body: writtenOut(body) ?? answer.body };
};

/** Records the request and lets go wrong what a test asked for; no answer means that the connection breaks. */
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
