/*
 * Reads projects with their firms, people and floors from the server, and saves a project's
 * picture. Most reads go through get, which adds the tenant and returns the whole reply with its
 * value under data, while those that use readList return the list itself. The calls also differ in
 * how fresh the answer is: 'copyFirst' prefers a copy on the device, and getLatestFirms asks the
 * server first. Changes to the same firms, people and floors are made in projectSetup.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { CooperationCorp, Project } from '#/core/records';
import { storage } from '#/core/session';
import { type Page, readList } from '#/transport/ask';
import { query } from '#/transport/query';
import { type JsonReply, type RequestOptions, requestJSON } from '#/transport/request';
import { forTenant } from '#/transport/tenantHeader';
import type { AttachmentRecord } from '#/transport/uploads/uploadTypes';

/** The role of a firm in a project: owner, design, contractor, supervisor … */
export type UnitType = 'NBDW' | 'JSDW' | 'SJDW' | 'SGDW' | 'JLDW' | 'ZXDW';

export interface StageBuilding {
  id: Id;
  name?: string;
  segmentName?: string;
  extData?: { ext_buildingBusinessCode?: string };
}

/** A section of the site with its contractor. */
export interface StageSegment {
  id: Id;
  projectId: Id;
  name: string;
  contractorName?: string;
  contractorCode?: string;
  buildings?: StageBuilding[];
}

/** A project with the data that its own pages show. Times are milliseconds. */
export interface ProjectDetails extends Project {
  /** The project's main picture. */
  attachmentInfo?: { url?: string; objectId?: string };
  projectTypeCode?: string;
  projectTypeName?: string;
  regionCode?: string;
  regionName?: string;
  scale?: string;
  address?: string;
  plannedDuration?: number;
  plannedStart?: number;
  plannedEnd?: number;
  actualDuration?: number;
  actualStart?: number;
  actualEnd?: number;
  planningPermitAcquiredTime?: number;
  constructionPermitAcquiredTime?: number;
  joinTime?: number;
  responder?: string;
  projectStatusCode?: string;
  projectStatusName?: string;
  projectName?: string;
  /** The organisation that it belongs to. */
  parentDeptId?: Id;
  deptName?: string;
  segments?: StageSegment[];
}

/** A person's role in a company of a project. */
interface CoperationRole {
  id?: Id;
  /**
   * Only this field is required, so code that shows a person needs a fallback for a missing name.
   */
  userId: Id;
  userName?: string;
  title?: string;
  phone?: string;
}

/**
 * One request can ask for several types of firm, and deptTypeEnum tells them apart in the reply.
 */
export interface Supporter {
  id: Id;
  name?: string;
  deptTypeEnum?: UnitType;
}

export interface Floor {
  id: Id;
  name: string;
}

/**
 * projectSetup builds the same addresses for its changes, so a path that changes here has to
 * change there too.
 */
const inProject = (projectId: Id) => `/pmbasic/projects/${projectId}`;

const floors = (projectId: Id, buildingId: Id) => `${inProject(projectId)}/buildings/${buildingId}/floors`;

const roles = (projectId: Id, corpId: Id) => `${inProject(projectId)}/coperationCorps/${corpId}/coperationRoles`;

/**
 * The options are spread last, so a key that forTenant also sets is replaced as a whole and not
 * merged.
 */
const get = <T>(path: string, tenantId?: Id, options: RequestOptions = {}) =>
  requestJSON<T>(path, { ...forTenant(tenantId), ...options });

/** The projects that the user may enter, newest first. */
export const getProjectsAvailable = (page = 0, size = 16, keyword?: string, tenantId: Id = '0') =>
  get<Page<Project>>(
    `/pmbasic/projects/available?${query({
      sort: ['createTime', 'desc'],
      page,
      size,
      nameKeyword: keyword || null,
    })}`,
    tenantId,
  );

/**
 * Without a keyword, getProjectsAvailable passes null for the name, as it does for an empty one.
 */
export const getProjects = (page: number, size: number, tenantId: Id = '0') =>
  getProjectsAvailable(page, size, undefined, tenantId);

/** On the unified platform, only the id of the project is known. */
export const getProject = async (projectId: Id, tenantId?: Id): Promise<JsonReply<Project> | undefined> =>
  storage.unifiedPlatform
    ? { data: { id: projectId, name: t('项目{{id}}', { id: projectId }) } }
    : get<Project>(inProject(projectId), tenantId);

/**
 * Uses the address of getProject, but asks the server on the unified platform too, where
 * getProject makes up a name from the id.
 */
export const getProjectInfo = (projectId: Id, tenantId?: Id) => get<ProjectDetails>(inProject(projectId), tenantId);

/**
 * The copy may lack a floor that was just added elsewhere. getFloorList in projectSetup reads the
 * same address with forceFetch.
 */
export const getFloorsByBuilding = (projectId: Id, buildingId: Id) =>
  get<Floor[]>(floors(projectId, buildingId), undefined, { kind: 'copyFirst' });

/**
 * Sends the record of a picture as JSON, not the picture's own bytes.
 */
export const uploadProjectsPeffectPicture = (projectId: Id, picture: AttachmentRecord, tenantId?: Id) =>
  requestJSON<unknown>(`${inProject(projectId)}/effectPicture`, {
    method: 'POST',
    body: JSON.stringify(picture),
    ...forTenant(tenantId),
  });

/**
 * The types are one string with commas: 'JSDW,SGDW' becomes two entries. An empty string would
 * become one empty entry, not an empty list.
 */
export const getProjectSupporters = (projectId: Id, unitTypes = 'JSDW,SJDW,JLDW,SGDW') =>
  get<Supporter[]>(`${inProject(projectId)}/supporters?${query({ deptTypeEnums: unitTypes.split(',') })}`, undefined, {
    kind: 'copyFirst',
  });

/**
 * The caller's options come last, so getLatestFirms can replace 'copyFirst' with 'kept'. They
 * would also override the tenant's options if both set the same key.
 */
export const getCoperationCorpsList = (
  projectId: Id,
  unitTypes?: UnitType[] | null,
  withMember = false,
  tenantId: Id = '0',
  options: RequestOptions = {},
) =>
  readList<CooperationCorp>(
    `${inProject(projectId)}/coperationCorps/list`,
    { coperationTypes: unitTypes, withMember },
    { kind: 'copyFirst', ...forTenant(tenantId), ...options },
  );

/**
 * The firms with their people. Asks the server first, because the device's copy may not show yet that somebody has left.
 */
export const getLatestFirms = (projectId: Id, unitTypes: UnitType[] = []) =>
  getCoperationCorpsList(projectId, unitTypes, true, undefined, { kind: 'kept', projectId });

/**
 * The request names no user. For the firms of a given person there is getMyCorperation.
 */
export const getCurrentUserCoperationCorps = (projectId: Id, tenantId: Id = '0') =>
  get<CooperationCorp[]>(`${inProject(projectId)}/user/coperation/corps`, tenantId, { kind: 'copyFirst' });

/**
 * The list holds every value of UnitType, so a type added there has to be added here as well.
 */
export const getMyCorperation = ({ projectId, userId }: { projectId: Id; userId: Id }) =>
  get<CooperationCorp[]>(
    `${inProject(projectId)}/coperationCorps?${query({
      userId,
      coperationAuthEnums: ['NBDW', 'JSDW', 'SJDW', 'SGDW', 'JLDW', 'ZXDW'],
    })}`,
  );

/**
 * Asks for active people only, and a copy may still contain somebody who has left. Use
 * getLatestFirms where that matters.
 */
export const getPersonList = (projectId: Id, corpId: Id) =>
  readList<CoperationRole>(roles(projectId, corpId), { active: true }, { kind: 'copyFirst' });
