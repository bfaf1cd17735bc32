import { type Id, sameId } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { readList } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';

/** A person who can be selected: a member of a firm on the project, or of an organisation of the tenant. */
export interface Person {
  /** The member id, by which bills name people. Lists of firms also have an `id` of their own. */
  userId?: Id;
  id?: Id;
  name?: string;
  /** The name as bills store it, and the name as they store it for a person to whom a task was delegated. */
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
  /** False after the person has left the firm or organisation. */
  active?: boolean;
}

/** A firm on the project with its people. */
export interface Firm extends Omit<CooperationCorp, 'coperationRoles'> {
  coperationRoles?: Person[];
  extData?: { subcontractor?: string };
}

/** The people of a firm, without those who have left it. The server keeps those in its lists. */
export const presentMembersOf = ({ coperationRoles = [] }: Pick<Firm, 'coperationRoles'>): Person[] =>
  coperationRoles.filter(({ active }) => active !== false);

/** Whether the person still works for one of the firms. */
export const worksFor = (firms: readonly Firm[], userId?: Id): boolean =>
  firms.some((firm) => presentMembersOf(firm).some((one) => sameId(one.userId, userId)));

const getMembers = (filter: QueryValues) => readList<Person>('/admin/depts/memberslist', filter);

/** The people of one organisation, without those below it. */
export const getTenantAllOrgsMembers = (orgId: Id) => getMembers({ allTreePath: false, deptId: orgId });

export const getProjectAllMembers = (projectId: Id) => getMembers({ allTreePath: true, deptId: projectId });

/** Searches the organisations of the tenant for members by name or phone number. */
export const searchTenantOrgsMember = ({ keywords = '' }) =>
  getMembers({ allTreePath: true, deptTypes: ['GROUP', 'COMPANY', 'DEPARTMENT'], keywords });

export const searchProjectMember = ({ projectId, keywords = '' }: { projectId: Id; keywords?: string }) =>
  getMembers({ allTreePath: true, deptId: projectId, keywords });

/** The people who inspect the project, by department. */
export const statisticProjectInspectionsMembers = (projectId: Id) =>
  readList<Firm>(`/statistic/projectInspections/${projectId}/members`);
