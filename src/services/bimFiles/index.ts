import { DOCTYPE_MODEL, type DocType, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { RequestError } from '#/transport/request';
import type { FilterGroup, FilterInfo } from '#/widgets/filter/FilterPaneView';
import { type Building, getPmbasicBuildings } from '../buildings';
import { type DictEntry, getPmbasicSpecialty } from '../dictionaries';
import { type DocFile, getDocsFilesChildrens, getDocsRoot, getDocsVersionLastReleased } from '../documents';
import * as api from './api';

export type BimFile = DocFile & api.BimFile & { versionName?: string };

/** A section of the site. The ids of its buildings are joined by commas. */
export interface FileSegment {
  id?: Id;
  buildingIds?: string;
}

/** The downloaded drawings and models. The offline store is a layer above the services and assigns this function. */
export const bimFileSlots: {
  getDownloaded?: (docType: DocType, projectId: Id, base: string) => Promise<readonly api.BimFile[]>;
} = {};

const getDownloaded = async (docType: DocType, base: string): Promise<BimFile[]> => {
  const files = await bimFileSlots.getDownloaded?.(docType, storage.loadProject(), base);
  return [...(files ?? [])] as BimFile[];
};

/** Everything below a folder, folders first. With `folder: false`, only the files. */
export const getBimFileAll = async (
  versionId: Id,
  fileId: Id,
  docType: DocType,
  base: string,
  folder?: boolean | null,
): Promise<BimFile[]> => {
  if (!reachesServer()) return getDownloaded(docType, base);
  const wanted = { fileId, recursive: true, withPrivilege: false, folder: folder ?? undefined };
  return getDocsFilesChildrens(storage.loadProject(), versionId, wanted, base);
};

export const getAvailableModulesCode = async (tags: string): Promise<string[]> =>
  (await api.getAvailableModulesCode(tags))?.moduleCodes ?? [];

export const getDrawdingInfoWithModuleCode = async (moduleCodes: readonly string[]): Promise<api.BimModule[]> =>
  moduleCodes.length ? ((await api.getDrawdingInfoWithModuleCode(moduleCodes)) ?? []) : [];

/** The contents of a folder, in the module's own order. */
export const getDocsRootChildrensWithFileId = async (versionId: Id, base: string, fileId: Id): Promise<api.BimFile[]> =>
  (await api.getDocsRootChildrensWithFileId(storage.loadProject(), versionId, base, fileId)) ?? [];

interface Latest {
  latestVersionId?: Id;
  versionName?: string;
  /** Informs the user why there is no version. */
  error?: string;
}

/** The latest released version. If the server does not answer, the last one that the device knows. */
export const fetchLastReleasedVersion = async (base: string): Promise<Latest> => {
  const projectId = storage.loadProject();
  const known = { latestVersionId: storage.getLatestVersionId(projectId, base) };
  if (!reachesServer()) return known;
  try {
    const { versionId, versionName } = (await getDocsVersionLastReleased(projectId, base))?.data ?? {};
    if (versionId) storage.setLatestVersionId(projectId, versionId, base);
    return { latestVersionId: versionId, versionName };
  } catch (error) {
    if (known.latestVersionId && isUnanswered(error)) return known;
    logError('latest version of drawings or models', error);
    const isRefused = error instanceof RequestError && error.response?.status === 403;
    return { error: isRefused ? t('您没有浏览权限，请联系管理员进行授权') : t('获取最新版本信息失败') };
  }
};

/** Called when the user enters a project: its forms need the versions that the device knows to load elements. */
export const updateLatestVersion = (...bases: string[]): void => {
  if (storage.isEnterprisePortal()) return;
  for (const base of bases) void fetchLastReleasedVersion(base);
};

const buildingGroup = () => t('单体');
const specialtyGroup = () => t('专业');

const idsOf = ({ buildingIds = '' }: FileSegment): string[] =>
  buildingIds
    .split(',')
    .map((id) => id.trim())
    .filter(Boolean);

const isIn = (ids: readonly string[], id?: Id) => ids.some((one) => sameId(one, id));

/** If a filter cannot be loaded, the files are shown without it. */
const emptyIfFailed = async <Entry>(load: () => Promise<Entry[]>): Promise<Entry[]> => {
  try {
    return await load();
  } catch (error) {
    logError('filter of drawings or models', error);
    return [];
  }
};

const offeredBuildings = async (segment?: FileSegment): Promise<Building[]> => {
  const buildings = await getPmbasicBuildings(storage.loadProject());
  if (!segment?.id) return buildings;
  return idsOf(segment).flatMap((id) => buildings.find((building) => sameId(building.id, id)) ?? []);
};

const offeredSpecialties = async (): Promise<DictEntry[]> =>
  ((await getPmbasicSpecialty())?.data ?? []).filter(({ extData }) => !extData?.recFromSysProps);

type Named = readonly [id: Id | undefined, name: string | undefined];

/**
 * The filter for files that are already loaded: their buildings, one of which can be selected at first, and their
 * specialties.
 */
export const filterOfFiles = (files: readonly Partial<BimFile>[], building?: Id): FilterInfo => {
  const group = (name: string, entries: readonly Named[], chosen?: Id): FilterGroup => ({
    name,
    items: [...new Map(entries.filter(([id]) => id !== undefined))].map(([id, text]) => ({
      name: text,
      value: { id, code: id },
      selected: sameId(id, chosen),
    })),
  });
  return {
    hasChange: false,
    groups: [
      group(
        buildingGroup(),
        files.map(({ buildingId, buildingName }) => [buildingId, buildingName]),
        building,
      ),
      group(
        specialtyGroup(),
        files.map(({ specialtyCode, specialtyName }) => [specialtyCode, specialtyName]),
      ),
    ].filter(({ items }) => items.length),
  };
};

export interface FileQuery {
  docType: DocType;
  segment?: FileSegment;
  /** The building from which the user came. At first only its models are shown, and with `isFixed` never any others. */
  buildingId?: Id;
  isFixed?: boolean;
  /** Null includes the folders. */
  withFolders?: boolean | null;
  base?: string;
}

const loadFilter = async ({ docType, segment, buildingId, isFixed }: FileQuery): Promise<FilterInfo> => {
  const [buildings, specialties] = await Promise.all([
    emptyIfFailed(() => offeredBuildings(segment)),
    emptyIfFailed(offeredSpecialties),
  ]);
  const group = <Entry extends { name?: string }>(name: string, entries: Entry[], chosen?: Id): FilterGroup => ({
    name,
    items: entries.map((value) => ({ value, name: value.name, selected: sameId(Object(value).id, chosen) })),
  });
  // Most drawings belong to no building, so no building is selected at first: it would hide them.
  const start = docType === DOCTYPE_MODEL ? buildingId : undefined;
  const groups = [group(specialtyGroup(), specialties)];
  if (!buildingId || !isFixed) groups.unshift(group(buildingGroup(), buildings, start));
  return { hasChange: false, groups };
};

type Listed = Pick<BimFiles, 'versionName' | 'error'> & { files: BimFile[] };

const loadDownloaded = async (docType: DocType, base: string): Promise<Listed> => {
  const files = await getDownloaded(docType, base);
  // The project may have some, so the message says only that none are downloaded.
  const missing = docType === DOCTYPE_MODEL ? t('离线模型未下载') : t('离线图纸未下载');
  const versions = new Set(files.flatMap(({ versionName }) => versionName ?? []));
  return { files, versionName: [...versions].join('、'), error: files.length ? undefined : missing };
};

const loadLatestFiles = async (query: FileQuery, base: string): Promise<Listed> => {
  const { docType, buildingId, isFixed, withFolders = false } = query;
  const load = async (): Promise<Listed> => {
    if (!reachesServer()) return loadDownloaded(docType, base);
    const { latestVersionId, versionName, error } = await fetchLastReleasedVersion(base);
    // The connection may have been lost during the request.
    if (!reachesServer()) return loadDownloaded(docType, base);
    if (!latestVersionId) return { files: [], error };
    const { fileId } = await getDocsRoot(storage.loadProject(), latestVersionId, base);
    const files = fileId ? await getBimFileAll(latestVersionId, fileId, docType, base, withFolders) : [];
    return { files, versionName };
  };
  const { files: all, versionName, error } = await load();
  const files = all.filter(
    (file) =>
      !(withFolders === false && file.folder) && !(buildingId && isFixed && !sameId(file.buildingId, buildingId)),
  );
  return { files, versionName, error };
};

interface BimFiles {
  filterInfo: FilterInfo;
  allFiles: BimFile[];
  /** The version of the files. Downloaded files can have several. */
  versionName?: string;
  /** The files that match the initial filter. */
  dataList: BimFile[];
  error?: string;
}

/** The drawings or models of the latest released version, with their filter. */
export const fetchData = async (query: FileQuery): Promise<BimFiles> => {
  const { docType, segment, buildingId, base = docTypeToBaseUrl(docType) } = query;
  const [offered, { files, versionName, error }] = await Promise.all([
    reachesServer() ? loadFilter(query) : undefined,
    loadLatestFiles(query, base),
  ]);
  const isNarrowed = buildingId && docType === DOCTYPE_MODEL;
  const filterInfo = offered ?? filterOfFiles(files, isNarrowed ? buildingId : undefined);
  const ids = segment?.buildingIds ? idsOf(segment) : undefined;
  const allFiles = ids ? files.filter((file) => file.folder || isIn(ids, file.buildingId)) : files;
  const dataList = isNarrowed ? allFiles.filter((file) => sameId(file.buildingId, buildingId)) : allFiles;
  return { filterInfo, allFiles, versionName, dataList, error };
};

const chosenIn = <Entry>({ groups }: FilterInfo, name: string): Entry[] =>
  (groups.find((group) => group.name === name)?.items ?? [])
    .filter(({ selected }) => selected)
    .map(({ value }) => value as Entry);

type Filtered = Partial<Pick<BimFile, 'name' | 'folder' | 'buildingId' | 'specialtyCode'>>;

export const filterBimFile = <File extends Filtered>(files: readonly File[], filterInfo: FilterInfo, keywords = '') => {
  const buildings = chosenIn<Building>(filterInfo, buildingGroup());
  const specials = chosenIn<DictEntry>(filterInfo, specialtyGroup());
  const isShown = ({ folder, buildingId, specialtyCode, name }: File) =>
    (folder || !buildings.length || buildings.some(({ id }) => sameId(id, buildingId))) &&
    (folder || !specials.length || specials.some(({ code }) => code === specialtyCode)) &&
    (name ?? '').includes(keywords);
  return { dataList: files.filter(isShown), buildings, specials };
};

export const searchBimFile = <File extends { name?: string }>(files: readonly File[], keyword: string): File[] =>
  files.filter(({ name }) => name?.includes(keyword));

/** Removes the marks that the server puts around the searched text. */
export const parseBimFileName = (name?: string): string =>
  (name ?? '').replaceAll('<span class="highlight-search">', '').replaceAll('</span>', '');
