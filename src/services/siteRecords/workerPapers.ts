import type { Id } from '#/core/ids';
import { read, readList, readPage, send } from '#/transport/ask';
import type { AttachmentRecord } from '#/transport/uploads';

interface StaffCertificateRecord {
  name?: string;
  certNumber?: string;
  releaseDate?: number;
  validDate?: number;
  releaseOffice?: string;
  imageSrcList?: string[];
}

/** A worker of the project's labour register. */
export interface StaffInfoRecord {
  identification?: string;
  name?: string;
  age?: number;
  teamName?: string;
  photoSrc?: string;
  certs?: StaffCertificateRecord[];
}

/** Whether a worker matches the entry in the register. */
export interface StaffCheckRecord {
  id: Id;
  identification?: string;
  name?: string;
  qualified?: 'PERSONAL_CERTIFICATE_MATCHED' | 'PERSONAL_CERTIFICATE_NOT_MATCHED';
  description?: string;
  files?: Partial<AttachmentRecord>[];
  createTime?: number;
}

interface OfProject {
  projectId: Id;
}

interface CheckQuery extends OfProject {
  qualified?: string;
  startTime?: string;
  endTime?: string;
  page?: number;
  size?: number;
}

const certificates = (projectId: Id) => `/safety/management/${projectId}/certificate`;

export const addStaffCheckRecord = ({
  projectId,
  props,
  submitKey,
}: OfProject & { props: Omit<StaffCheckRecord, 'id'>; submitKey?: string }) =>
  send<StaffCheckRecord>('POST', `${certificates(projectId)}/records`, props, submitKey, 'id');

export const getStaffCheckRecords = ({ projectId, page = 0, size = 20, ...filter }: CheckQuery) =>
  readPage<StaffCheckRecord>(`${certificates(projectId)}/records`, {
    page,
    size,
    sort: 'updateTime,desc',
    startTime: filter.startTime || undefined,
    endTime: filter.endTime || undefined,
    qualified: filter.qualified || undefined,
  });

export const getStaffInfo = ({
  projectId,
  identification = '',
  name = '',
}: OfProject & { identification?: string; name?: string }) =>
  readList<StaffInfoRecord>(`${certificates(projectId)}/labor/system/staff`, { identification, name });

export const getStaffRecordDetail = ({ projectId, id }: OfProject & { id: Id }) =>
  read<StaffCheckRecord>(`${certificates(projectId)}/records/${id}`);
