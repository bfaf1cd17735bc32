import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { platformName } from '#/platform/client';
import { read, readList, readPage, send } from '#/transport/ask';
import type { UploadedFileInfo } from '#/transport/uploads';

/** A remote inspection, which several people make in a meeting. */
export interface AcquisitionTask {
  id: Id;
  roomId: string;
  name?: string;
  taskStatus?: 'notStarted' | 'inProgress';
  acquisitionPurposeName?: string;
  description?: string;
  beginCheckTime?: number;
  endCheckTime?: number;
  creatorName?: string;
  creatorId?: Id;
  /** The pictures that were taken in its meetings. */
  files?: { objectId?: string }[];
}

export interface MeetingMember {
  id: Id;
  name: string;
}

/** The format of all replies of the meeting service. */
interface Reply<Data> {
  code: string;
  data?: Data;
  message?: string;
}

/** The service has refused a request. `code` is the reason, if it is a number. */
export class MeetingRefusal extends Error {
  constructor(
    message: string,
    readonly code?: number,
  ) {
    super(message);
  }
}

const parseData = <Data>({ code, data, message }: Reply<Data>): Data => {
  if (code === 'success') return data ?? ({} as Data);
  throw new MeetingRefusal(message || t('执行失败'), typeof data === 'number' ? data : undefined);
};

/** Refusals have their own codes, which pages evaluate. */
const order = async <Data>(path: string, body: object = {}, submitKey?: string): Promise<Data> =>
  parseData(await send<Reply<Data>>('POST', path, body, submitKey, 'verdict'));

const root = '/lum-ora/meeting';

export const getAcquisitionTasks = (projectId: Id, page: number) =>
  readPage<AcquisitionTask>('/lum-ora/acquisitionTask/queryByCondition', {
    projectId,
    deptId: projectId,
    taskStatusList: 'notStarted,inProgress',
    acquisitionType: 'onlineMeeting',
    page,
    size: 1000,
  });

interface Pass {
  token?: string;
  appKey?: string;
  /** Whether this meeting may be recorded. */
  enableRecording?: boolean;
}

const getPass = async (roomId: string): Promise<Pass> => {
  const reply = await read<Reply<Pass | string>>(
    `${root}/user/getToken`,
    { clientType: platformName, roomId },
    { forceFetch: true },
  );
  const data = parseData(reply);
  // Older services return only the token.
  const pass = typeof data === 'string' ? { token: data } : data;
  return { ...pass, appKey: pass.appKey || BASE_CONFIG.RC_APP_KEY };
};

interface Admission extends Pass {
  members: MeetingMember[];
  /** With these servers, clients in different networks can connect to each other. */
  iceServers?: { urls: string; username?: string; credential?: string }[];
  /** Earlier signals were not meant for this client. */
  lastSignal?: number;
}

/** Joins a room. Rejects with the reason if the user may not enter. */
export const enterMeeting = async (roomId: string): Promise<Admission> => {
  const pass = await getPass(roomId);
  if (!pass.token || !pass.appKey) throw new MeetingRefusal(t('获取token失败'));
  const { canJoinMeeting, members, lastSignal, iceServers } = await order<
    Partial<Admission> & { canJoinMeeting?: boolean }
  >(`${root}/${roomId}/join?roomId=${roomId}`);
  if (!canJoinMeeting) throw new MeetingRefusal(t('当前会议无法加入'));
  return { ...pass, members: members ?? [], lastSignal, iceServers: iceServers ?? undefined };
};

export const getMembers = async (roomId: string): Promise<MeetingMember[]> => {
  const members = parseData(await read<Reply<MeetingMember[]>>(`${root}/${roomId}/members`, {}, { forceFetch: true }));
  // An empty room may have no list.
  return Array.isArray(members) ? members : [];
};

export const startRecording = async (roomId: string): Promise<void> => {
  await order(`${root}/mixRecord/start/${roomId}`);
};

export const stopRecording = async (roomId: string): Promise<void> => {
  await order(`${root}/record/stop/${roomId}`);
};

/** Ends the meeting for all members, and its task. */
export const closeMeeting = async (roomId: string): Promise<void> => {
  await order(`${root}/${roomId}/close`);
};

/** Adds pictures to the task of the room. */
export const addPictures = async (roomId: string, files: readonly UploadedFileInfo[]): Promise<void> => {
  const acquisitionFileInfos = files.map(({ name, objectId, extension, digest, length, uploadTime }) => ({
    fileType: 'image',
    pfoKey: { name, objectId, id: objectId, extension, digest, length, createTime: uploadTime },
  }));
  const submitKey = `acquisition-${files.map(({ objectId }) => objectId)}`;
  await order('/lum-ora/acquisitionItem', { roomId, acquisitionFileInfos }, submitKey);
};

/** A message between the clients in a room, with which they connect to each other. */
export interface Signal {
  /** Counts up in each room. */
  n: number;
  /** The member who sent it. Missing if the service itself did. */
  from?: string;
  data: Record<string, unknown>;
}

/** Waits for a while until there are new signals. */
export const getSignals = (roomId: string, after: number, signal: AbortSignal) =>
  readList<Signal>(`${root}/${roomId}/signals`, { after }, { forceFetch: true, signal });

export const sendSignal = (roomId: string, data: object) =>
  send<unknown>('POST', `${root}/${roomId}/signals`, { data });
