import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { ask, read, readList, send } from '#/transport/ask';

interface OfProject {
  projectId: Id;
}

/** Contains the position of the device, and whatever else the project asks for. */
interface ClockIn extends OfProject {
  props: object;
}

/** A day on which the user clocked in, with the first and the last time. */
export interface ClockInDay {
  firstTime?: number | string;
  lastTime?: number | string;
}

const records = (projectId: Id) => `/statistic/daily/management/${projectId}/signIn`;

/** If the user tries again after a lost reply, it counts as the same record, even if the position has changed. */
export const clockIn = ({ projectId, props }: ClockIn) =>
  send('POST', `${records(projectId)}/records`, props, undefined, 'id', { oneAtATime: true });

/** Whether the user may clock in at this position. */
export const clockInCheck = ({ projectId, props }: ClockIn) =>
  ask<boolean>(`${records(projectId)}/testPosition`, props);

export const clockInFaceSetting = ({ projectId }: OfProject) =>
  read<{ status?: boolean } | null>(`/safety/${projectId}/faceRecognitionSetting`);

/** The user's own records, by day. `endTime` is the day after the last one. */
export const getClockInRecords = ({
  projectId,
  startTime,
  endTime,
}: OfProject & { startTime: string; endTime: string }) =>
  readList<ClockInDay>(`${records(projectId)}/currentUser/records`, { startTime, endTime });

/** The person whom the labour register recognises. */
export interface FaceResult {
  name?: string;
  phone?: string;
  /** The certainty, up to 100. */
  score?: number;
}

/** Recognises a face among the people of the current project. The request also names the user, for comparison. */
export const recogniseFace = (image: string) => {
  const { name, phone, loginName } = Object(storage.loadUserInfo()?.accountInfo);
  const path = `/safety/vomal/tenant/${storage.getTenantId()}/getVomalLabourFaceRecognitionResult`;
  return ask<FaceResult | undefined>(path, {
    image,
    imageType: 'BASE64',
    projectId: Number(storage.loadProject()),
    name,
    ...(phone && { phone: String(phone) }),
    account: loginName,
  });
};
