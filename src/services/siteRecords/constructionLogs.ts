import type { Id } from '#/core/ids';
import { ownTopic } from '#/platform/events';
import { readPage, readRecord, send } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import type { AttachmentRecord } from '#/transport/uploads';

/** A log was created, changed or deleted. */
export const UPDATE_CONSTRUCTION_LOG_LIST = ownTopic('UPDATE_CONSTRUCTION_LOG_LIST');

/** The basic data of a day. The temperatures are stored as typed. */
export interface LogBasics {
  /** The server sends milliseconds and expects "yyyy-MM-dd". */
  recordDate?: number | string;
  highestTemperature?: string;
  lowestTemperature?: string;
  weather?: string;
  segmentId?: Id;
  segmentInfo?: { id?: Id; name?: string };
}

/** The summary at the end of the day. Only one customer uses the last two fields. */
export interface LogSummary {
  exitProblem?: string;
  handleDescription?: string;
  otherDescription?: string;
  materialSituation?: string;
  remark?: string;
}

export interface ConstructionLog extends LogBasics, LogSummary {
  id: Id;
  projectId?: Id;
  /** Set by the server, according to the approval. */
  state?: 'UNAPPROVED' | 'PROCESSING' | 'PASSED' | 'REJECTED';
  createTime?: number;
  creatorId?: Id;
  creatorName?: string;
}

/** A note that was taken on site during the day. */
export interface LogEntry {
  id: Id;
  creatorName?: string;
  createTime?: number;
  specialityCode?: string;
  specialityName?: string;
  description?: string;
  files?: Partial<AttachmentRecord>[];
}

interface OfProject {
  projectId: Id;
}

interface OfLog extends OfProject {
  logId: Id;
}

const logs = (projectId: Id) => `/construction-log/${projectId}/logs`;

export const getConstructionLogList = ({ projectId, ...values }: OfProject & QueryValues) =>
  readPage<ConstructionLog>(logs(projectId), values);

export const getConstructionLogDetailInfo = ({ projectId, logId }: OfLog) =>
  readRecord<ConstructionLog>(`${logs(projectId)}/${logId}`);

export const createConstructionLog = ({
  projectId,
  props,
  submitKey,
}: OfProject & { props: LogBasics; submitKey?: string }) =>
  send<{ id: Id }>('POST', logs(projectId), props, submitKey, 'id');

/** Sends the whole log. */
export const editConstructionLog = ({
  projectId,
  id,
  props,
}: OfProject & { id: Id; props: Partial<ConstructionLog> }) =>
  send<{ id: Id }>('PUT', `${logs(projectId)}/${id}`, props, undefined, 'answer');

export const deleteConstructionLog = ({ projectId, id }: OfProject & { id: Id }) =>
  send('DELETE', `${logs(projectId)}/${id}`);

export const getConstructionLogProblems = ({ projectId, logId, page = 0, size = 20 }: OfLog & QueryValues) =>
  readPage<LogEntry>(`${logs(projectId)}/${logId}/problems`, { page, size });

interface NewEntry extends OfLog {
  /** Set if an existing entry is changed. */
  problemId?: Id;
  props: Omit<LogEntry, 'id'>;
  submitKey?: string;
}

export const createConstructionLogProblem = ({ projectId, logId, problemId, props, submitKey }: NewEntry) => {
  const path = `${logs(projectId)}/${logId}/problems`;
  return problemId
    ? send<{ id: Id }>('PUT', `${path}/${problemId}`, props, submitKey)
    : send<{ id: Id }>('POST', path, props, submitKey, 'id');
};
