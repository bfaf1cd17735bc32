import { BASE_UPLOAD_URL } from '#/core/env';
import type { Id } from '#/core/ids';
import { send as sendAway } from '#/platform/http';
import { read, readList, readPage, readRecord, send } from '#/transport/ask';
import { failOnDeadLine } from '#/transport/deadLine';
import { query } from '#/transport/query';
import { requireData } from '#/transport/request';
import { operationCode } from '#/transport/uploads';

type TaskState = 'UNSTARTED' | 'PROCESSING' | 'REJECTED' | 'STOP' | 'ENDED';

/** The part of one person in a step. Some people only receive a copy. */
export interface StepDetail {
  /** The id with which the person acts on the step. */
  id: Id;
  processorId?: Id;
  processorName?: string;
  processorIdentification?: 'PROCESSOR' | 'RECIPIENT';
  state?: 'PROCESSING' | 'ENDED' | 'CONDITION' | 'REJECTED';
  opinion?: string;
  processTime?: number;
  negotiations?: { responderId?: Id }[];
}

/**
 * Several people are stored as texts joined by ",". The n-th id, name, department id and department name belong to the
 * same person.
 */
export interface TaskStep {
  id?: Id;
  taskId?: Id;
  orderno?: number;
  subject?: string;
  remark?: string;
  /** In days. */
  period?: number;
  state?: TaskState;
  deadLine?: number;
  deadLineState?: string;
  finishTime?: number;
  nextStepId?: Id;
  processorIds?: string;
  processorNames?: string;
  processorDeptIds?: string;
  processorDeptNames?: string;
  /** The people who act may be set only by role. */
  processorRoleIds?: string;
  ccIds?: string;
  ccNames?: string;
  stepDetails?: StepDetail[];
}

/** A stored file, the address of a record in another module, or a file of a document folder. */
export interface TaskAttachment {
  id?: Id;
  name?: string;
  objectId?: string;
  extension?: string;
  linkUrl?: string;
  extData?: string;
}

export interface ApprovalTask {
  id: Id;
  subject?: string;
  remark?: string;
  opinion?: string;
  state?: TaskState;
  /** "OVERTIME" once it is late. */
  deadLineState?: string;
  deadLine?: number;
  startTime?: number;
  startorName?: string;
  deptId?: Id;
  deptName?: string;
  startPos?: string;
  startPosName?: string;
  targetId?: Id;
  targetType?: string;
  extData?: string;
  processingStepInfo?: TaskStep;
  steps?: TaskStep[];
  taskAttachmentInfoList?: TaskAttachment[];
}

export interface TaskType {
  id: Id;
  name: string;
}

export interface TaskTemplate {
  id: Id;
  groupId: Id;
  subject: string;
  remark?: string;
  /** The module that may start tasks from this template. */
  startPos?: string;
  startPosName?: string;
  /** Templates with another state than "ENABLE" cannot be used. */
  state?: string;
  stepInfoList?: TaskStep[];
}

interface OfProject {
  projectId: Id;
}

interface StepAction extends OfProject {
  /** The id of the user's own step detail. */
  id: Id;
  /** With this key, the server recognises a retry. */
  submitKey?: string;
}

const tasks = (projectId: Id) => `/task/${projectId}/tasks`;
const groups = (projectId: Id) => `/task/${projectId}/taskSettingGroups`;

export const createTask = ({ projectId, props, submitKey }: OfProject & { props: object; submitKey?: string }) =>
  send<ApprovalTask>('POST', `${tasks(projectId)}/submit`, props, submitKey, 'id');

/** The tasks in which the user took part, without those that are still open. */
export const getDoneTaskApprovalList = ({
  projectId,
  page = 0,
  size = 20,
}: OfProject & { page?: number; size?: number }) =>
  readPage<ApprovalTask>(`${tasks(projectId)}/relativewithme`, {
    page,
    size,
    includeProcessing: false,
    sort: 'startTime,desc',
  });

export const getTaskApprovalDetail = ({ projectId, id }: StepAction) =>
  readRecord<ApprovalTask>(`${tasks(projectId)}/${id}`);

export const nextTask = ({ projectId, id, props, submitKey }: StepAction & { props: object }) =>
  send('PUT', `${tasks(projectId)}/advancenew/${id}`, props, submitKey);

export const taskReject = ({ projectId, id, props, submitKey }: StepAction & { props: object }) =>
  send('PUT', `${tasks(projectId)}/reject/${id}`, props, submitKey);

/** Ends the task for good. */
export const stopTask = ({ projectId, id, props, submitKey }: StepAction & { props: { opinion: string } }) =>
  send('PATCH', `${tasks(projectId)}/stop/${id}`, props, submitKey);

/** Reports that a recipient of a copy has read it. */
export const taskReaded = ({ projectId, id, submitKey, ...step }: StepAction & { stepStatus?: string; taskId?: Id }) =>
  send('PUT', `${tasks(projectId)}/recipient/${id}?${query(step)}`, undefined, submitKey);

export const getTaskTypeList = ({ projectId }: OfProject) => readList<TaskType>(groups(projectId));

export const getTaskTypeTemplateList = ({
  projectId,
  taskTypeId,
  page = 0,
}: OfProject & { taskTypeId: Id; page?: number }) =>
  readPage<TaskTemplate>(`${groups(projectId)}/${taskTypeId}/taskSetting`, {
    page,
    size: 20,
    sort: 'id,desc',
    includeCount: true,
    keywords: '',
  });

export const getTaskTemplateDetail = ({
  projectId,
  taskTypeId,
  taskTemplateId,
}: OfProject & { taskTypeId: Id; taskTemplateId: Id }) =>
  read<TaskTemplate>(`${groups(projectId)}/${taskTypeId}/taskSetting/${taskTemplateId}`);

/** The templates of several types that a module may start. */
export async function getTaskSettings({ projectId, ids, startPos }: OfProject & { ids?: Id[]; startPos: string }) {
  const pages = await Promise.all(
    (ids ?? []).map((id) => readPage<TaskTemplate>(`${groups(projectId)}/${id}/taskSetting`)),
  );
  return pages.flatMap(({ content }) => content.filter((template) => template.startPos === startPos));
}

/** A file of the document store. */
export interface StoredDocument {
  workspaceId: Id;
  fileId: Id;
  name: string;
  digest?: string;
  length?: number;
}

export interface UploadInfo {
  uploadId: Id;
  name: string;
}

/** Milliseconds for copying a file. The server sends nothing until a large one is complete. */
const COPY_TIME = 300_000;

/** Copies a file from the document store to the attachments, so that it can be attached to a task. */
export async function getFileUploadInfo(file: StoredDocument): Promise<UploadInfo> {
  const { workspaceId, fileId, name, digest, length = 0 } = file;
  const code = requireData(await operationCode(name, length, { digest, containerId: workspaceId })).data;
  const { signedURL } = await read<{ signedURL: string }>(`/kelvo/doc/containers/${workspaceId}/files/signedURL`, {
    fileId,
    behavior: 'DOWNLOAD_ORIGIN',
  });
  const stopper = new AbortController();
  const copy = () =>
    sendAway({
      url: `${BASE_UPLOAD_URL}/pfo/v1/insecure/copyObjects?${query({ operationCode: code })}`,
      method: 'POST',
      headers: { 'content-type': 'application/json;charset=UTF-8' },
      body: JSON.stringify({ name, sourceObjectUrl: signedURL }),
      timeout: COPY_TIME,
      signal: stopper.signal,
    });
  // The page is blocked meanwhile, so a dead line has to end the wait.
  const answer = await failOnDeadLine(copy, () => stopper.abort());
  const { data } = await answer.json<{ data?: { id?: Id; name?: string } }>();
  if (!data?.id) throw new Error(`${name} was not copied`);
  return { uploadId: data.id, name: data.name ?? name };
}
