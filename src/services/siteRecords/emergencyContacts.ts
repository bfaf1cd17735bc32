import type { Id } from '#/core/ids';
import { read } from '../transport/ask';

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

/** Without a project those of the whole enterprise. */
interface Level {
  projectId?: Id;
}

export const getEmergencyCategories = ({ projectId }: Level = {}) =>
  read<EmergencyCategory[]>('/statistic/emergencyCommunicationTypes', { deptId: projectId });

export const getEmergencyCategoryMembers = ({ projectId, id }: Level & { id?: Id } = {}) =>
  read<EmergencyContact[]>('/statistic/emergencyCommunicationUsers', { deptId: projectId, typeId: id });
