import { BASE_CONFIG, BASE_IO_URL } from '#/core/env';
import { storage } from '#/core/session';
import { send } from '#/platform/http';
import { type JsonReply, requestJSON } from '#/transport/request';
import { TENANT_HEADER } from '#/transport/tenantHeader';

/** Says who uses the client; with `projectId` also where. */
export interface KeepAlive {
  projectId?: number;
  accessMode: 'mobile';
  loginName?: string;
  tenantId: number;
  userId: number;
  userName?: string;
}

export interface UsageEventRecord {
  /** Session of the usage events on the server that is asked. */
  sid: string;
  event: string;
  time: number;
  props: Record<string, unknown>;
}

export interface UsageSessionRequest {
  username: string;
  props: { username: string; name: string; plat: 'MOBILE_SYSTEM'; platType: string };
}

interface UsageSession {
  id: string;
}

/** The server of the usage events belongs to the maker: no login token goes there. */
const sendToEventServer = async (path: string, body: object, headers: Record<string, string> = {}) => {
  const answer = await send({
    url: `${BASE_IO_URL}${path}`,
    method: 'POST',
    headers: { 'content-type': 'application/json;charset=UTF-8', ...headers },
    body: JSON.stringify(body),
  });
  if (answer.status >= 400) throw new Error(`${path}: ${answer.status}`);
  return answer;
};

/** Silent, since statistics that are refused may not end the user's login. */
const report = <T>(path: string, body: object) =>
  requestJSON<T>(path, { method: 'POST', body: JSON.stringify(body), silent: true });

export const eventsAppUse = (body: KeepAlive) => report<unknown>('/io/activities/users/keepAlive', body);

/** A copy on the API server; builds without that setting send none. */
export const localEventsIO = async (record: Partial<UsageEventRecord>): Promise<object | undefined> =>
  BASE_CONFIG.BASE_LOCAL_IO_URL ? report<unknown>('/io/events', record) : {};

export const eventsIO = (record: Partial<UsageEventRecord>) =>
  sendToEventServer('/io/events', record, { [TENANT_HEADER]: String(storage.getTenantId()) });

export const localLoginIo = (body: UsageSessionRequest) => report<UsageSession>('/io/sessions', body);

export const loginIo = async (body: UsageSessionRequest): Promise<JsonReply<UsageSession>> => {
  const answer = await sendToEventServer('/io/sessions', body);
  return { data: await answer.json() };
};
