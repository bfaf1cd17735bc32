import type { Id } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { emit, ownTopic } from '#/platform/events';
import { read, readList, readPage } from '#/transport/ask';
import {
  distrustCopies,
  RequestError,
  type RequestOptions,
  requestJSON,
  requireData,
  requireList,
} from '#/transport/request';
import { renewReplies } from '#/transport/responseCache';
import { forTenant } from '#/transport/tenantHeader';
import { type DictEntry, dictQueryFlatJson } from './dictionaries';
import type { ProjectDetails, UnitType } from './projects/api';

/** Something of a project's set-up has changed: its firms, people, buildings, floors or sections. */
export const PROJECT_SETUP_CHANGED = ownTopic('PROJECT_SETUP_CHANGED');

/** A firm that the tenant works with, whatever the project. */
export interface Partner {
  id: Id;
  code?: string;
  name: string;
  /** What its own page shows. */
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
  /** His post. */
  title?: string;
  roleId?: Id;
  /** For how many days he may work in the project; −1 is until its end. */
  authPeriod?: number | string;
  active?: boolean;
}

export interface ProjectFirm extends Omit<CooperationCorp, 'coperationRoles'> {
  /** "NBDW" marks a department of the builder's own. */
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
  /** When it could be sold, and when its sale began. */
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

/** Whoever sets a project up wants to see what he has just changed: no copy answers. */
const now = (tenantId?: Id): RequestOptions => ({ forceFetch: true, ...forTenant(tenantId) });

interface Change {
  path: string;
  tenantId?: Id;
  body?: object;
  submitKey?: string;
  proof?: RequestOptions['proof'];
}

/** Stored replies, from which forms take places and people, know nothing of a change. Without a network they still serve. */
export const tellSetupChange = () => {
  renewReplies();
  emit(PROJECT_SETUP_CHANGED);
};

const change = async <T = unknown>(
  method: 'POST' | 'PUT' | 'DELETE',
  { path, tenantId, body, submitKey, proof }: Change,
) => {
  const options: RequestOptions = {
    method,
    body: body && JSON.stringify(body),
    idempotencyKey: submitKey,
    proof,
    online: true,
    ...forTenant(tenantId),
  };
  // Of a project, or of all.
  const changes = requestJSON<T>(path, options).finally(() => distrustCopies(path.split('/', 4).join('/')));
  try {
    const data = requireData(await changes);
    tellSetupChange();
    return data;
  } catch (error) {
    // Somebody else was here first, or the change was made and only its answer got lost.
    emit(PROJECT_SETUP_CHANGED);
    throw error;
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

/** Makes a partner one of the firms of a project. */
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
  change<ProjectMember>('PUT', { path: `${roles(projectId, firmId)}/${roleId}`, tenantId, body });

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

/** Lets the server make the floors of a building from their number. It need not answer with them. */
export const createBetchFloor = async (
  tenantId: Id,
  projectId: Id,
  buildingId: Id,
  body: object,
  submitKey?: string,
): Promise<void> => {
  await change('POST', { path: `${floors(projectId, buildingId)}/batch`, tenantId, body, submitKey });
  if (!(await getFloorList(tenantId, projectId, buildingId)).length) throw new RequestError('');
};

export const createFloor = (projectId: Id, body: object, tenantId: Id, buildingId: Id, submitKey?: string) =>
  change<SetupFloor>('POST', { path: floors(projectId, buildingId), tenantId, body, submitKey, proof: 'id' });

export const updateFloor = (projectId: Id, body: object, tenantId: Id, buildingId: Id, floorId: Id) =>
  change<SetupFloor>('PUT', { path: `${floors(projectId, buildingId)}/${floorId}`, tenantId, body });

export const deleteFloors = (tenantId: Id, projectId: Id, buildingId: Id, ids: readonly Id[]) =>
  change('DELETE', { path: `${floors(projectId, buildingId)}?ids=${ids}`, tenantId });

/** Keeps the floors in the order given. */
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
