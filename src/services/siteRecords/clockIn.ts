import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { ask, read, readList, send } from '#/transport/ask';

interface OfProject {
  projectId: Id;
}

/** With the place of the device, and whatever else is asked of the user. */
interface ClockIn extends OfProject {
  props: object;
}

/** A day on which the user clocked in, with the first and the last time. */
export interface ClockInDay {
  firstTime?: number | string;
  lastTime?: number | string;
}

const records = (projectId: Id) => `/statistic/daily/management/${projectId}/signIn`;

/** Whoever presses again after the reply was lost has not gone home meanwhile. */
export const clockIn = ({ projectId, props }: ClockIn) =>
  send('POST', `${records(projectId)}/records`, props, undefined, 'id', { oneAtATime: true });

/** Whether somebody may clock in there. */
export const clockInCheck = ({ projectId, props }: ClockIn) =>
  ask<boolean>(`${records(projectId)}/testPosition`, props);

export const clockInFaceSetting = ({ projectId }: OfProject) =>
  read<{ status?: boolean } | null>(`/safety/${projectId}/faceRecognitionSetting`);

/** The user's own, in the order of the days; `endTime` is the day after the last one. */
export const getClockInRecords = ({
  projectId,
  startTime,
  endTime,
}: OfProject & { startTime: string; endTime: string }) =>
  readList<ClockInDay>(`${records(projectId)}/currentUser/records`, { startTime, endTime });

/** Whose face the labour register takes it for. */
export interface FaceResult {
  name?: string;
  phone?: string;
  /** How sure it is, up to 100. */
  score?: number;
}

/** Whose face it is, of the people of the present project; the user says whom he takes himself for. */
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
