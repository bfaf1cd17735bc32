import { type Id, sameId } from '#/core/ids';
import { askList, read, readList, readPage, send } from '#/transport/ask';
import type { BillFileRecord } from '../bills';
import { dictQueryFlatJson } from '../dictionaries/api';
import type { StageBuilding } from '../projects/api';

/** A milestone that a contractor has to finish on a building. A node without a parent is only a heading. */
export interface BuildingNode {
  id: Id;
  pid?: Id | null;
  pname?: string;
  name?: string;
  state?: string;
  projectId: Id;
  projectName?: string;
  projectStageName?: string;
  segmentId: Id;
  segmentName?: string;
  buildingId: Id;
  buildingName?: string;
  responsibleUserName?: string;
  plannedEndDate?: number;
  /** Sent as "yyyy-MM-dd". */
  actualEndDate?: number | string;
  description?: string;
  /** The photo of the node. A new one is sent in `files`. */
  objectId?: string;
  files?: BillFileRecord[];
}

/** A stage of a project. The server keeps it as a separate project. */
export interface Stage {
  id: Id;
  name?: string;
  projectName?: string;
}

export const getProjectsSimple = (stateCode = '') => readList<Stage>('/pmbasic/projects/simple', { stateCode });

/** The uses of buildings, by code. */
export const getBuildingBusinessTypeDict = () => dictQueryFlatJson('BuildingBusinessTypeDict');

const plans = '/rostavin-statistics/buildingPlan';
const statistics = '/rostavin-statistics/statistics/building';

interface ToDoQuery {
  startTime?: string;
  endTime?: string;
  page?: number;
  size?: number;
}

/** The unfinished nodes of all users in a period. */
export const getBuildNodes = ({ page = 0, size = 20, startTime, endTime }: ToDoQuery = {}) =>
  readPage<BuildingNode>(`${plans}/undo/nodes`, { page, size, sort: ['updateTime', 'desc'], startTime, endTime });

export const getAllBuildNotes = (projectId: Id, buildingId: Id) =>
  readList<BuildingNode>(`${plans}/${projectId}/buildings/${buildingId}/nodes`, { withIgnores: false });

/** Loads the node again, because a list can stay open for a long time. */
export const getBuildNode = async (known: BuildingNode): Promise<BuildingNode> =>
  (await getAllBuildNotes(known.projectId, known.buildingId)).find(({ id }) => sameId(id, known.id)) ?? known;

/** Sends the whole node. */
export const updateBuildNode = (node: BuildingNode, submitKey?: string) =>
  send<BuildingNode>(
    'PUT',
    `${plans}/${node.projectId}/buildings/${node.buildingId}/nodes/${node.id}`,
    node,
    submitKey,
    'id',
  );

/** The days until a building is completed, negative if it is late. */
export const getProjectCompleteTime = async (projectId: Id, buildingId: Id): Promise<number | undefined> =>
  (await read<{ data?: number }>(`${plans}/dept/${projectId}/building/${buildingId}/complete/time`)).data;

/** Undefined before the first node and after the last. */
export const getBuildCurrentNode = (_projectId: Id, buildingId: Id) =>
  read<{ name?: string } | undefined>(`${statistics}/${buildingId}/current/nodes`);

/** The size of a building and how it is built. */
interface BuildingStandard {
  assembleRatio?: string;
  overgroundNumber?: number;
  undergroundNumber?: number;
  unit?: number;
  houseNumber?: number;
  houseType?: string;
  standardFloorArea?: number;
  overgroundArea?: number;
  undergroundArea?: number;
  totalArea?: number;
  saleableArea?: number;
  basicTypeName?: string;
}

export const getBuildStandards = (_projectId: Id, buildingId: Id) =>
  read<BuildingStandard | undefined>(`${statistics}/${buildingId}/standards`);

export const getBuildInfo = (_projectId: Id, buildingId: Id) => read<StageBuilding>(`${statistics}/${buildingId}`);

export const getMilestones = ({ projectId, buildingId }: { projectId: Id; buildingId: Id }) =>
  read<Record<string, number | undefined> | undefined>(`/plan/${projectId}/building/${buildingId}/milestones`);

export interface BuildingChoice {
  id: Id;
  code?: string;
  newTitle: string;
}

/** The criteria of the building search. */
export type BuildingConditions = Partial<
  Record<'constructors' | 'projectTypes' | 'deliveryStandards' | 'completionStandards' | 'baiscTypes', BuildingChoice[]>
>;

export const getAllConditions = () => read<BuildingConditions>(`${statistics}/conditions`);

export interface BuildingTreeProject {
  projectName: string;
  stages?: { name: string; segments?: { name: string; buildings?: { id: Id; name: string }[] }[] }[];
}

export const getAllBuildings = () => readList<BuildingTreeProject>(`${statistics}/tree`);

export interface FoundBuilding extends StageBuilding {
  currentBuildingPlanNodeInfo?: { name?: string };
  contractorCode?: string;
  contractorName?: string;
  coperationCorpId?: Id;
  projectId: Id;
  projectStageName?: string;
  projectName?: string;
}

export interface FoundProject {
  projectName: string;
  stages?: { projectStageName: string; buildings?: FoundBuilding[] }[];
}

export const searchBuildings = (query: object) =>
  askList<FoundProject>(`${statistics}/multiconditions/query/buildings`, query);
