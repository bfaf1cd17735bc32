import type { Id } from '#/core/ids';
import { readList } from '#/transport/ask';

interface EmergencyCategory {
  id: Id;
  name?: string;
}

export interface EmergencyContact {
  id: Id;
  userName?: string;
  companyName?: string;
  job?: string;
  phone?: string;
}

/** Without a project, the contacts of the whole enterprise. */
interface Level {
  projectId?: Id;
}

export const getEmergencyCategories = ({ projectId }: Level = {}) =>
  readList<EmergencyCategory>('/statistic/emergencyCommunicationTypes', { deptId: projectId });

export const getEmergencyCategoryMembers = ({ projectId, id }: Level & { id?: Id } = {}) =>
  readList<EmergencyContact>('/statistic/emergencyCommunicationUsers', { deptId: projectId, typeId: id });
