import { type Id, sameId } from '#/core/ids';
import { getRootOrg } from '#/core/kept/localValues';
import type { CooperationCorp, Organisation, Project } from '#/core/records';
import { storage } from '#/core/session';
import * as buildings from '#/services/buildings';
import { type DictEntry, dictQuery, dictQueryFlatJson } from '#/services/dictionaries';
import { getModelElementProperty } from '#/services/models';
import { queryUserDepts } from '#/services/organisation';
import { presentMembersOf, worksFor } from '#/services/people';
import { statisticGraphicProgressInspectionTypes } from '#/services/progress';
import { getCoperationCorpsList, getProjectsAvailable } from '#/services/projects';
import { getPhotoExampleSetting } from '#/services/quality';
import { getSafetyLurkingPerilItems, getSafetyType } from '#/services/safety';
import { getFlowsForStart } from '#/services/workflow/flows';
import { type JsonReply, requireData, requireList } from '#/transport/request';

/** An entry with a code as its key, such as a hazard type. */
export interface Coded {
  code?: string;
  name?: string;
}

export interface Segment extends buildings.Segment {
  sectionName?: string;
}

/** A building in a form. Stored records contain only its id and name. */
export type FormBuilding = Partial<buildings.Building>;

/** An entry of a dictionary in the master data. */
export interface DataEntry extends Omit<DictEntry, 'id'> {
  id?: Id;
  props?: { name?: string; code?: string };
}

/** A member of a firm, together with the firm. */
export interface FirmMember {
  userId?: Id;
  name?: string;
  title?: string;
  coperationCorpId?: Id;
  coperationName?: string;
}

/** A department or a firm for which the user works. */
export type Unit = {
  id?: Id;
  dataId?: string;
  name?: string;
  parentId?: Id | null;
};

const project = () => storage.loadProject();
const member = () => storage.getMemberId();

const listOf = async <Item>(request: Promise<JsonReply<Item[]> | null | undefined>): Promise<Item[]> =>
  requireList(await request);

export const loadSegments = async (): Promise<Segment[]> => {
  const segments = await buildings.getMaximumSegments(project());
  return segments.map((segment) => ({ ...segment, sectionName: segment.name }));
};

export const loadBuildings = () => buildings.getPmbasicBuildings(project());

export const loadBuilding = (id: Id) => buildings.getBuilding(project(), id);

export const loadDictionary = (dicKey: string): Promise<Coded[]> => listOf(dictQueryFlatJson(dicKey));

export const loadHazardTypes = (): Promise<Coded[]> => listOf<Coded>(getSafetyType());

export const loadDataEntries = (entityType: string, params?: object): Promise<DataEntry[]> =>
  listOf<DataEntry>(dictQuery(entityType, params));

export const loadDepartments = (external?: boolean | null): Promise<Organisation[]> =>
  listOf(queryUserDepts(member(), external));

/** The user's departments and the tenant's root department, which the server doesn't always include. */
export const loadCompanies = async (): Promise<Pick<Organisation, 'id' | 'name'>[]> => {
  const departments = await loadDepartments();
  const root = getRootOrg();
  const isListed = !root?.id || departments.some(({ id }) => String(id) === String(root.id));
  return isListed ? departments : [root, ...departments];
};

export const loadProjects = async (): Promise<Project[]> => requireData(await getProjectsAvailable(0, 10000)).content;

export const loadFirms = (): Promise<CooperationCorp[]> => getCoperationCorpsList(project(), [], true);

/** The people of the builder's own department. */
export const loadOwnStaff = async (): Promise<FirmMember[]> => {
  const [unit] = await getCoperationCorpsList(project(), ['NBDW'], true);
  if (!unit) return [];
  const { coperationName, deptId } = unit;
  return presentMembersOf(unit).map((role) => ({ coperationName, ...role, coperationCorpId: deptId }));
};

/** The units for which the user works: departments, and firms for which the user takes part in the project. */
export const loadUnits = async (): Promise<Unit[]> => {
  const [departments, firms] = await Promise.all([loadDepartments(), loadFirms()]);
  // A firm that is also one of the departments is listed only once.
  const own = firms.filter(
    (firm) => worksFor([firm], member()) && !departments.some(({ id }) => sameId(id, firm.deptId)),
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

export const loadStages = () => statisticGraphicProgressInspectionTypes();

export const loadFlows = (moduleCode: string, projectId: Id) => getFlowsForStart(moduleCode, projectId);

/** The check items for hazards. Other kinds of patrols use another service. */
export const loadHazardItems = (service?: string) => listOf(getSafetyLurkingPerilItems(service));

/** Example photos for a required photo. */
export const loadPhotoExamples = async (code: string) => (await getPhotoExampleSetting(code))?.data?.files ?? [];

/** The name of an element of the project's model. */
export const loadElementName = async (fileId: Id, elementId: Id): Promise<string | undefined> => {
  const reply = await getModelElementProperty(project(), storage.getModelLatestVersionId(), fileId, elementId);
  return reply?.data?.data?.name;
};
