import type { Id } from '#/core/ids';
import { type QueryValues, query } from '#/services/query';
import { requestJSON } from '#/services/request';
import { answered } from '../answered';
import type { Firm, Person } from './records';

const askMembers = async (filter: QueryValues) =>
  answered(await requestJSON<Person[]>(`/admin/depts/memberslist?${query(filter)}`, { method: 'GET' }));

/** The people of one organisation, without those below it. */
export const getTenantAllOrgsMembers = (orgId: Id) => askMembers({ allTreePath: false, deptId: orgId });

export const getProjectAllMembers = (projectId: Id) => askMembers({ allTreePath: true, deptId: projectId });

/** Everybody in the organisations of the tenant. */
export const getTenantMembers = () =>
  askMembers({ allTreePath: true, deptTypes: ['GROUP', 'COMPANY', 'DEPARTMENT'], keywords: '' });

/** Those who inspect the project, under their departments. */
export const getInspectionMembers = (projectId: Id) =>
  requestJSON<Firm[]>(`/statistic/projectInspections/${projectId}/members`, { method: 'GET' });
