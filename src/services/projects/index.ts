import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { Project } from '#/core/records';
import { storage } from '#/core/session';
import type { Page } from '#/transport/ask';
import { reachesServer } from '#/transport/network/connection';
import { presentUser } from '#/transport/presentUser';
import type { JsonReply } from '#/transport/request';
import {
  type AttachmentRecord,
  attachmentOf,
  type UploadedFileInfo,
  type UploadSourceFile,
  uploadAll,
} from '#/transport/uploads';
import { AccountInfoCache } from '../account/accountCache';
import { type DictEntry, dictQueryFlatJson } from '../dictionaries/api';
import type { Floor, ProjectDetails } from './api';
import * as api from './api';

export * from './api';

type MaybeReply<T> = JsonReply<T> | null | undefined;

/** A page of the projects that the user may enter. Offline, the last downloaded one, or null. */
export const getProjectsAvailable = async (
  page = 0,
  size = 16,
  keyword?: string,
  tenantId: Id = '0',
): Promise<MaybeReply<Page<Project>>> =>
  reachesServer()
    ? api.getProjectsAvailable(page, size, keyword, tenantId)
    : new AccountInfoCache().getProjectList(tenantId, page);

export const getProjects = (page: number, size: number, tenantId?: Id) =>
  getProjectsAvailable(page, size, undefined, tenantId);

export const getFloorsByBuilding = (buildingId: Id): Promise<MaybeReply<Floor[]>> =>
  api.getFloorsByBuilding(storage.loadProject(), buildingId);

/** The project's firms of the given types. */
export const getSupporters = async (projectId: Id, unitTypes: readonly string[] = ['SGDW']): Promise<api.Supporter[]> =>
  (await api.getProjectSupporters(projectId, unitTypes.join()))?.data ?? [];

/** The regions, types and stages that a tenant has for its projects. */
export const getProjectRegionItems = (tenantId?: Id) => dictQueryFlatJson('ProjectRegionDict', {}, tenantId);
export const getProjectTypeItems = (tenantId?: Id) => dictQueryFlatJson('ProjectTypeDict', {}, tenantId);
export const getProjectStateItems = (tenantId?: Id) => dictQueryFlatJson('ProjectStateDict', {}, tenantId);

interface ProjectChoices {
  regionItems?: DictEntry[];
  typeItems?: DictEntry[];
  stateItems?: DictEntry[];
}

/** The project's data with the picture at the top level, and optionally the options for its form. */
export type ProjectForm = Partial<ProjectDetails> &
  ProjectChoices & { projectId?: Id; url?: string; objectId?: string };

const loadChoices = async (tenantId?: Id): Promise<ProjectChoices> => ({
  regionItems: (await getProjectRegionItems(tenantId))?.data,
  typeItems: (await getProjectTypeItems(tenantId))?.data,
  stateItems: (await getProjectStateItems(tenantId))?.data,
});

/** Without a project, returns only the options for the form of a new one, if they are wanted. */
export const getProjectInfo = async (
  projectId?: Id | null,
  withDictionaries = false,
  tenantId?: Id,
): Promise<ProjectForm | null> => {
  if (!projectId) return withDictionaries ? loadChoices(tenantId) : null;
  const project = (await api.getProjectInfo(projectId, tenantId))?.data;
  // If the reply contains no project, the form must not open: saving it would clear the project.
  if (!project?.id) return null;
  const { url, objectId } = project.attachmentInfo ?? {};
  return { ...project, url, objectId, projectId: project.id, ...(withDictionaries && (await loadChoices(tenantId))) };
};

const uploadPicture = async (files: UploadSourceFile[], tenantId?: Id): Promise<UploadedFileInfo> => {
  const [file] = await uploadAll(files, tenantId).catch((error: unknown) => {
    logError('uploadPicture', error);
    return [];
  });
  if (!file) throw new Error(t('设置图片失败：1'));
  return file;
};

/** Uploads a picture and makes it the project's main picture. */
export const uploadProjectsPeffectPicture = async (
  projectId: Id,
  files: UploadSourceFile[],
  tenantId?: Id,
): Promise<AttachmentRecord> => {
  const user = presentUser();
  const picture = attachmentOf(await uploadPicture(files, tenantId), projectId);
  user.check();
  await api.uploadProjectsPeffectPicture(projectId, picture, tenantId);
  return picture;
};

const choices = (...names: [string, string]) => [
  { code: '111', name: names[0] },
  { code: '2222', name: names[1] },
];

/** The options of the building search. */
export const getBuildRetrievalFilter = (_projectId?: unknown, _tenantId?: unknown) => ({
  buildings: choices('#1', '#2'),
  depts: choices('施工单位1', '施工单位2'),
  projectTypes: choices('写字楼', '住宅'),
  deliveryStandard: choices('交付标准1', '交付标准2'),
  completionStandard: choices('竣工标准1', '竣工标准2'),
  baseTypes: choices('基础类型1', '基础类型2'),
});
