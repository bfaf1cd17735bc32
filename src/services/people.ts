import type { Id } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { readList } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';

/** Somebody who can be chosen: a member of a firm on the project or of an organisation of the tenant. */
export interface Person {
  /** The member id, by which bills name people. Lists of firms keep an id of their own beside it. */
  userId?: Id;
  id?: Id;
  name?: string;
  /** The same as bills spell it, and as they spell whom a task was handed on to. */
  userName?: string;
  userNameTo?: string;
  phone?: string;
  title?: string;
  roleName?: string;
  deptId?: Id;
  deptName?: string;
  coperationId?: Id;
  coperationCorpId?: Id;
  coperationName?: string;
  coperationAuthEnum?: string;
  /** Left the firm or organisation when false. */
  active?: boolean;
}

/** A firm on the project with its people. */
export interface Firm extends Omit<CooperationCorp, 'coperationRoles'> {
  deptId?: Id;
  coperationId?: Id;
  coperationRoles?: Person[];
  extData?: { subcontractor?: string };
}

const getMembers = (filter: QueryValues) => readList<Person>('/admin/depts/memberslist', filter);

/** The people of one organisation, without those below it. */
export const getTenantAllOrgsMembers = (orgId: Id) => getMembers({ allTreePath: false, deptId: orgId });

export const getProjectAllMembers = (projectId: Id) => getMembers({ allTreePath: true, deptId: projectId });

/** Those in the organisations of the tenant whose name or phone number holds the words. */
export const searchTenantOrgsMember = ({ keywords = '' }) =>
  getMembers({ allTreePath: true, deptTypes: ['GROUP', 'COMPANY', 'DEPARTMENT'], keywords });

export const searchProjectMember = ({ projectId, keywords = '' }: { projectId: Id; keywords?: string }) =>
  getMembers({ allTreePath: true, deptId: projectId, keywords });

/** Those who inspect the project, under their departments. */
export const statisticProjectInspectionsMembers = (projectId: Id) =>
  readList<Firm>(`/statistic/projectInspections/${projectId}/members`);
