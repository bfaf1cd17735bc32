import { BASE_CONFIG, BASE_IO_URL } from '#/core/env';
import { storage } from '#/core/session';
import { send } from '#/platform/http';
import { type JsonReply, requestJSON } from '#/transport/request';
import { TENANT_HEADER } from '#/transport/tenantHeader';

/** Reports who uses the client, and with `projectId` in which project. */
export interface KeepAlive {
  projectId?: number;
  accessMode: 'mobile';
  loginName?: string;
  tenantId: number;
  userId: number;
  userName?: string;
}

export interface UsageEventRecord {
  /** The session of the usage events on the server that gets this event. */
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

/** The vendor runs the server for usage events, so it must not get the login token. */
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

/** Silent, because a refused report must not log the user out. */
const report = <T>(path: string, body: object) =>
  requestJSON<T>(path, { method: 'POST', body: JSON.stringify(body), silent: true });

export const eventsAppUse = (body: KeepAlive) => report<unknown>('/io/activities/users/keepAlive', body);

/** Sends a copy to the API server. Builds without this setting send none. */
export const localEventsIO = async (record: Partial<UsageEventRecord>): Promise<object | undefined> =>
  BASE_CONFIG.BASE_LOCAL_IO_URL ? report<unknown>('/io/events', record) : {};

export const eventsIO = (record: Partial<UsageEventRecord>) =>
  sendToEventServer('/io/events', record, { [TENANT_HEADER]: String(storage.getTenantId()) });

export const localLoginIo = (body: UsageSessionRequest) => report<UsageSession>('/io/sessions', body);

export const loginIo = async (body: UsageSessionRequest): Promise<JsonReply<UsageSession>> => {
  const answer = await sendToEventServer('/io/sessions', body);
  return { data: await answer.json() };
};
