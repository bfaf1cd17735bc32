import type { Id } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { emit, ownTopic } from '#/platform/events';
import { read, readList, readPage, send } from '#/transport/ask';
import { markCopiesStale, type RequestOptions, requireList } from '#/transport/request';
import { markRepliesStale } from '#/transport/responseCache';
import { forTenant } from '#/transport/tenantHeader';
import { type DictEntry, dictQueryFlatJson } from './dictionaries';
import type { ProjectDetails, UnitType } from './projects/api';

/** The set-up of a project has changed: its firms, people, buildings, floors or sections. */
export const PROJECT_SETUP_CHANGED = ownTopic('PROJECT_SETUP_CHANGED');

/** A firm that works with the tenant, in any project. */
export interface Partner {
  id: Id;
  code?: string;
  name: string;
  /** These fields are shown on the firm's own page. */
  grade?: string;
  orgCode?: string;
  regCapital?: number;
  scope?: string;
  /** Its legal representative. */
  contactor?: string;
  phone?: string;
  address?: string;
}

/** A member of a firm on the project. */
export interface ProjectMember {
  id: Id;
  coperationCorpId: Id;
  name: string;
  loginName?: string;
  phone?: string;
  /** The person's position in the firm. */
  title?: string;
  roleId?: Id;
  /** The number of days for which the person may work in the project. −1 means until its end. */
  authPeriod?: number | string;
  active?: boolean;
}

export interface ProjectFirm extends Omit<CooperationCorp, 'coperationRoles'> {
  /** "NBDW" is a department of the builder. */
  coperationCode?: string;
  coperationRoles?: ProjectMember[];
}

export interface SetupFloor {
  id: Id;
  code?: string;
  name: string;
}

export interface SetupBuilding {
  id: Id;
  code?: string;
  name: string;
  /** When its sale was permitted, and when it began. */
  presaleTime?: number | string;
  openingTime?: number | string;
  floors?: SetupFloor[];
}

export interface SetupSegment {
  id: Id;
  name: string;
  simpleName?: string;
  buildings?: Pick<SetupBuilding, 'id' | 'name'>[];
  /** The general contractor, a partner of the tenant. */
  coperationCorpId?: Id;
  contractorCode?: string;
  contractorName?: string;
}

/** The user wants to see the last changes, so no copy is used. */
const now = (tenantId?: Id): RequestOptions => ({ forceFetch: true, ...forTenant(tenantId) });

interface Change {
  path: string;
  tenantId?: Id;
  body?: object;
  submitKey?: string;
  proof?: RequestOptions['proof'];
}

/**
 * Forms take places and people from cached replies, which are outdated after a change. Without a network they are still
 * used.
 */
export const publishSetupChange = () => {
  markRepliesStale();
  emit(PROJECT_SETUP_CHANGED);
};

const change = async <T = unknown>(
  method: 'POST' | 'PUT' | 'DELETE',
  { path, tenantId, body, submitKey, proof }: Change,
) => {
  try {
    return await send<T>(method, path, body, submitKey, proof, forTenant(tenantId));
  } finally {
    // Also after an error: another user may have made a change, or only the reply to this one was lost.
    markCopiesStale(path.split('/', 4).join('/'));
    publishSetupChange();
  }
};

const root = '/pmbasic/projects';
const firms = (projectId: Id) => `${root}/${projectId}/coperationCorps`;
const roles = (projectId: Id, firmId: Id) => `${firms(projectId)}/${firmId}/coperationRoles`;
const buildings = (projectId: Id) => `${root}/${projectId}/buildings`;
const floors = (projectId: Id, buildingId: Id) => `${buildings(projectId)}/${buildingId}/floors`;
const segments = (projectId: Id) => `${root}/${projectId}/segments`;

export const createProject = (body: object, tenantId?: Id, submitKey?: string) =>
  change<ProjectDetails>('POST', { path: root, tenantId, body, submitKey, proof: 'id' });

export const editProject = (projectId: Id, body: object, tenantId?: Id, submitKey?: string) =>
  change<ProjectDetails>('PUT', { path: `${root}/${projectId}`, tenantId, body, submitKey });

export const deleteProject = (projectId: Id, tenantId?: Id) =>
  change('DELETE', { path: `${root}/${projectId}`, tenantId });

export const deleteProjectsPeffectPicture = (projectId: Id, tenantId?: Id) =>
  change('DELETE', { path: `${root}/${projectId}/effectPicture`, tenantId });

export const getProjectFirms = (projectId: Id, tenantId?: Id, withMember = false) =>
  readList<ProjectFirm>(`${firms(projectId)}/list`, { withMember }, now(tenantId));

const firmBody = (coperationAuthEnum: UnitType, coperationId: Id) => ({ coperationAuthEnum, coperationId });

/** Adds a partner to the firms of a project. */
export const createCoperationCorps = (
  projectId: Id,
  unitType: UnitType,
  partnerId: Id,
  tenantId?: Id,
  submitKey?: string,
) => {
  const body = firmBody(unitType, partnerId);
  return change<ProjectFirm>('POST', { path: firms(projectId), tenantId, body, submitKey, proof: 'id' });
};

export const updateCoperationCorps = (projectId: Id, firmId: Id, unitType: UnitType, partnerId: Id, tenantId?: Id) =>
  change<ProjectFirm>('PUT', {
    path: `${firms(projectId)}/${firmId}`,
    tenantId,
    body: firmBody(unitType, partnerId),
    proof: 'answer',
  });

export const deleteCoperationCorps = (projectId: Id, ids: Id[], tenantId?: Id) =>
  change('DELETE', { path: `${firms(projectId)}?ids=${ids}`, tenantId });

export const createCoperationRole = (projectId: Id, firmId: Id, body: object, tenantId?: Id, submitKey?: string) =>
  change<ProjectMember>('POST', { path: roles(projectId, firmId), tenantId, body, submitKey, proof: 'id' });

export const updateCoperationRole = (projectId: Id, firmId: Id, roleId: Id, body: object, tenantId?: Id) =>
  change<ProjectMember>('PUT', { path: `${roles(projectId, firmId)}/${roleId}`, tenantId, body, proof: 'answer' });

export const deleteCoperationRole = (projectId: Id, firmId: Id, roleId: Id, tenantId?: Id) =>
  change('DELETE', { path: `${roles(projectId, firmId)}?coperationRoleIds=${roleId}`, tenantId });

export const getPartners = async (tenantId?: Id) =>
  (await readPage<Partner>('/pmbasic/partners', { page: 0, size: 10000 }, now(tenantId))).content;

export const getPartner = (partnerId: Id, tenantId?: Id) =>
  read<Partner>(`/pmbasic/partners/${partnerId}`, {}, now(tenantId));

export const createPartner = (body: object, tenantId?: Id, submitKey?: string) =>
  change<Partner>('POST', { path: '/pmbasic/partners', tenantId, body, submitKey, proof: 'id' });

export const loadPartnerCategoryDict = async (tenantId?: Id): Promise<DictEntry[]> =>
  requireList(await dictQueryFlatJson('PartnerCategoryDict', {}, tenantId));

export const getBuildingList = (tenantId: Id, projectId: Id) =>
  readList<SetupBuilding>(buildings(projectId), {}, now(tenantId));

export const createBuild = (projectId: Id, body: object, tenantId: Id, submitKey?: string) =>
  change<SetupBuilding>('POST', { path: buildings(projectId), tenantId, body, submitKey, proof: 'id' });

export const updateBuild = (projectId: Id, body: object, tenantId: Id, buildingId: Id) =>
  change<SetupBuilding>('PUT', { path: `${buildings(projectId)}/${buildingId}`, tenantId, body });

export const deleteBuild = (tenantId: Id, projectId: Id, buildingId: Id) =>
  change('DELETE', { path: `${buildings(projectId)}?ids=${buildingId}`, tenantId });

export const getFloorList = (tenantId: Id, projectId: Id, buildingId: Id) =>
  readList<SetupFloor>(floors(projectId, buildingId), {}, now(tenantId));

/**
 * The server creates the floors of a building from their number. Its reply may be empty, so the floors are loaded to
 * check.
 */
export const createBetchFloor = async (
  tenantId: Id,
  projectId: Id,
  buildingId: Id,
  body: object,
  submitKey?: string,
): Promise<void> => {
  await change('POST', { path: `${floors(projectId, buildingId)}/batch`, tenantId, body, submitKey });
  if (!(await getFloorList(tenantId, projectId, buildingId)).length) throw new Error('The building has no floors.');
};

export const createFloor = (projectId: Id, body: object, tenantId: Id, buildingId: Id, submitKey?: string) =>
  change<SetupFloor>('POST', { path: floors(projectId, buildingId), tenantId, body, submitKey, proof: 'id' });

export const updateFloor = (projectId: Id, body: object, tenantId: Id, buildingId: Id, floorId: Id) =>
  change<SetupFloor>('PUT', { path: `${floors(projectId, buildingId)}/${floorId}`, tenantId, body });

export const deleteFloors = (tenantId: Id, projectId: Id, buildingId: Id, ids: readonly Id[]) =>
  change('DELETE', { path: `${floors(projectId, buildingId)}?ids=${ids}`, tenantId });

/** Saves the floors in the given order. */
export const batchSaveFloor = (tenantId: Id, projectId: Id, buildingId: Id, list: readonly SetupFloor[]) =>
  change<SetupFloor[]>('POST', { path: `${floors(projectId, buildingId)}/batchSave`, tenantId, body: list });

export const getSegmentList = (tenantId: Id, projectId: Id) =>
  readList<SetupSegment>(segments(projectId), {}, now(tenantId));

export const createSegment = (tenantId: Id, projectId: Id, body: object, submitKey?: string) =>
  change<SetupSegment>('POST', { path: segments(projectId), tenantId, body, submitKey, proof: 'id' });

export const updateSegment = (tenantId: Id, projectId: Id, segmentId: Id, body: object) =>
  change<SetupSegment>('PUT', { path: `${segments(projectId)}/${segmentId}`, tenantId, body });

export const deleteSegment = (tenantId: Id, projectId: Id, ids: Id[]) =>
  change('DELETE', { path: `${segments(projectId)}?ids=${ids}`, tenantId });
