import { projects } from './projects';
import { tenants } from './tenants';

export interface Organisation {
  id: string;
  /** Empty for the root of a tenant. */
  parentId: string;
  tenantId: string;
  type: 'GROUP' | 'COMPANY' | 'DEPARTMENT' | 'PROJECT';
  name: string;
  /** JSON, always required: the client reads the project's category from it. */
  extData: string;
  hasSubData?: number;
  /** True if it belongs to another firm that works on the tenant's projects. */
  external?: boolean;
}

const departments: Omit<Organisation, 'extData'>[] = [
  { id: '400', parentId: '1', tenantId: '101', type: 'DEPARTMENT', name: '业主工程部' },
  { id: '200', parentId: '1', tenantId: '101', type: 'DEPARTMENT', name: '建工一公司', external: true },
  { id: '300', parentId: '1', tenantId: '101', type: 'DEPARTMENT', name: '监理公司', external: true },
  { id: '501', parentId: '12', tenantId: '104', type: 'DEPARTMENT', name: '工程管理部' },
  { id: '502', parentId: '12', tenantId: '104', type: 'DEPARTMENT', name: '营销部' },
];

/** The `extData` of a project in the organisation tree. */
export const placeOfProject = JSON.stringify({ BusinessCategoryCode: 'Project' });

/** The organisation trees of the tenants. The enterprise comes first, then its departments and projects. */
export const organisations = (startedAt: number): Organisation[] => [
  ...tenants.map(
    ({ id, name, rootOrgId, rootOrgType }): Organisation => ({
      id: rootOrgId,
      parentId: '',
      tenantId: id,
      type: rootOrgType,
      name,
      extData: '{}',
      hasSubData: 1,
    }),
  ),
  ...departments.map((one) => ({ ...one, extData: '{}' })),
  ...projects(startedAt)
    .filter(({ isClosed }) => !isClosed)
    .map(
      ({ id, tenantId, name }): Organisation => ({
        id,
        parentId: tenants.find((one) => one.id === tenantId)?.rootOrgId ?? '',
        tenantId,
        type: 'PROJECT',
        name,
        extData: placeOfProject,
      }),
    ),
];
