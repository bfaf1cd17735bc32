import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { CooperationCorp, Organisation, Project } from '#/core/records';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { type DictEntry, dictQuery, dictQueryFlatJson } from '#/services/api/dictionaries';
import { getRootOrg } from '#/services/localValues';
import { OfflineStateUtil } from '#/services/network';
import { queryUserDepts } from '#/services/organisation';
import { getCoperationCorpsList, getProjectsAvailable } from '#/services/projectInfo';
import type { JsonReply, RequestOptions } from '#/services/request';
import { getData } from '#/services/rest';
import { answered } from '../answered';
import { hasStandards } from './standards';

/** An entry that a code identifies, such as a kind of hazard. */
export interface Coded {
  code?: string;
  name?: string;
}

export interface Segment {
  id?: Id;
  name?: string;
  sectionName?: string;
  buildingIds?: string;
}

interface BuildingFloor {
  id: Id;
  name: string;
  buildingId: Id;
}

export interface FormBuilding {
  id?: Id;
  name?: string;
  businessTypeId?: Id;
  segmentId?: Id;
  /** Ids of all its segments, joined by commas. */
  segmentIds?: string;
  floors?: BuildingFloor[];
}

/** An entry of a flat tree. */
export interface Stage {
  id: Id;
  name: string;
  parentId?: Id | null;
}

export interface Flow {
  id: Id;
  name: string;
  formId?: Id;
  processDefinitionId?: Id;
  formName?: string;
}

/** A dictionary's entry as the master data hold it. */
export interface DataEntry extends Omit<DictEntry, 'id'> {
  id?: Id;
  props?: { name?: string; code?: string };
}

/** Somebody's part in a firm, with the firm. */
export interface FirmMember {
  userId?: Id;
  name?: string;
  title?: string;
  coperationCorpId?: Id;
  coperationName?: string;
}

/** A department or a firm for which the user works. */
export interface Unit {
  id?: Id;
  dataId?: string;
  name?: string;
  parentId?: Id | null;
}

const cached: RequestOptions = { useCache: true, isBasicData: true };
const project = () => storage.loadProject();
const member = () => storage.loadTenant();

const listOf = async <Item>(request: Promise<JsonReply<Item[]> | null | undefined>): Promise<Item[]> =>
  answered(await request) ?? [];

export const loadSegments = async (): Promise<Segment[]> => {
  const segments = await listOf(getData<Segment[]>(`/pmbasic/projects/${project()}/segments`, {}, cached));
  return segments.map((segment) => ({ ...segment, sectionName: segment.name }));
};

const buildings = () => `/pmbasic/projects/${project()}/buildings`;

export const loadBuildings = () => listOf(getData<FormBuilding[]>(buildings(), {}, cached));

export const loadBuilding = async (id: Id): Promise<FormBuilding | undefined> =>
  (await getData<FormBuilding>(`${buildings()}/${id}`))?.data;

export const loadDictionary = (dicKey: string): Promise<Coded[]> => listOf(dictQueryFlatJson(dicKey));

/** Kinds of hazard; tenants with web forms keep them as the top of their catalogue of checks. */
export const loadHazardTypes = async (): Promise<Coded[]> => {
  if (!TenantCustomConfig.qualityCustomConfig().form.isH5) return loadDictionary('SafetyLurkingPerilTypeDict');
  const path = '/tellan-check/standard/checkCatalogs/catalogItemTreeView';
  const catalogue = await listOf(getData<(Stage & { type?: string })[]>(path, { checkTypeCode: 'AQJC' }, cached));
  return catalogue
    .filter(({ type, parentId }) => type === 'catalog' && !parentId)
    .map((entry) => ({ ...entry, code: String(entry.id) }));
};

/** Parts of every site, with the codes by which bills name them. */
export const siteAreas = (): Coded[] => [
  { code: 'Tellan_Safety_Address_Job', name: t('施工现场') },
  { code: 'Tellan_Safety_Address_Living', name: t('工人生活区') },
  { code: 'Tellan_Safety_Address_Office', name: t('办公区') },
];

export const loadDataEntries = (entityType: string, params?: object): Promise<DataEntry[]> =>
  listOf<DataEntry>(dictQuery(entityType, params));

export const loadDepartments = (external?: boolean | null): Promise<Organisation[]> =>
  listOf(queryUserDepts(member(), external));

/** The user's departments below the tenant's root, which the server may list among them. */
export const loadCompanies = async (): Promise<Pick<Organisation, 'id' | 'name'>[]> => {
  const departments = await loadDepartments();
  const root = getRootOrg();
  const isListed = !root?.id || departments.some(({ id }) => String(id) === String(root.id));
  return isListed ? departments : [root, ...departments];
};

export const loadProjects = async (): Promise<Project[]> => answered(await getProjectsAvailable(0, 10000)).content;

export const loadFirms = () => listOf<CooperationCorp & { deptId?: Id }>(getCoperationCorpsList(project(), [], true));

/** The people of the builder's own department. */
export const loadOwnStaff = async (): Promise<FirmMember[]> => {
  const [unit] = await listOf(getCoperationCorpsList(project(), ['NBDW'], true));
  if (!unit) return [];
  const { coperationName, coperationRoles = [] } = unit;
  const { deptId } = unit as { deptId?: Id };
  return coperationRoles.map((role) => ({ coperationCorpId: deptId, coperationName, ...role }));
};

/** Where the user works: his departments, and the firms of the project in which he has a part. */
export const loadUnits = async (): Promise<Unit[]> => {
  const [departments, firms] = await Promise.all([loadDepartments(), loadFirms()]);
  const own = firms.filter(({ coperationRoles = [] }) =>
    coperationRoles.some(({ userId }) => String(userId) === String(member())),
  );
  return [
    ...departments.map((one) => ({ ...one, dataId: String(one.id), parentId: undefined })),
    ...own.map((firm) => ({
      ...firm,
      id: firm.deptId,
      dataId: String(firm.deptId),
      name: firm.coperationName,
      parentId: undefined,
    })),
  ];
};

/** The firms that may inspect, where the tenant limits them. */
export const loadInspectionCompanies = (isSafety = false): Promise<Unit[]> => {
  if (!OfflineStateUtil.isOnLine()) return Promise.reject(new Error(t('网络未连接')));
  return listOf(getData<Unit[]>(`/${isSafety ? 'safety' : 'quality'}/${project()}/inspectionCompanies`, {}, cached));
};

export const loadStages = () => listOf(getData<Stage[]>('/statistic/graphicProgress/inspectionTypes'));

/** The approval flows that a form of the module may start. */
export const loadFlows = (moduleCode: string, projectId: Id) =>
  listOf(
    getData<Flow[]>('/flow-app/v4/flow-definitions/query-for-start', {
      formId: `flow/${moduleCode}`,
      mgtGroupId: projectId,
    }),
  );

const ownHazardItems = () => `/safety/safetyLurkingPerilItems${hasStandards() ? '/tree' : ''}`;

/** What is to be checked for the hazards of a site; another service for other kinds of patrol. */
export const loadHazardItems = <Item>(service?: string): Promise<Item[]> => {
  if (!OfflineStateUtil.isOnLine()) return Promise.reject(new Error(t('网络未连接')));
  return listOf(getData<Item[]>(service ?? ownHazardItems(), {}, cached));
};

/** Photos that show how a required photo should look. */
export const loadPhotoExamples = async (code: string): Promise<{ url: string }[]> => {
  if (!OfflineStateUtil.isOnLine()) return [];
  const reply = await getData<{ files?: { url: string }[] }>('/quality/photoExampleSetting/byCode', { code });
  return reply?.data?.files ?? [];
};

/** The name of an element of the project's model. */
export const loadElementName = async (fileId: Id, elementId: Id): Promise<string | undefined> => {
  if (!OfflineStateUtil.isOnLine()) return storage.getElementName()?.name;
  const path = `/kelvo/model/data/containers/${storage.getModelLatestVersionId()}/files/${fileId}/elements/property`;
  const reply = await getData<{ data?: { name?: string } }>(path, { elementId }, cached);
  return reply?.data?.data?.name;
};
