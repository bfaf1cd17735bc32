import type { Context } from '../../context';
import { buildingNodes, internalNodes, type NodeFile, nodeState } from '../../data/dashboards/nodes';
import { type StageSegment, stages, standardOf } from '../../data/dashboards/stages';
import { grouped, need, save } from '../../recordLists';
import { Refusal } from '../../refusal';
import { get, post, put } from '../../router';
import { timeOf } from '../../siteDays';
import { shownBuildingNode } from './buildingPlans';
import { inPeriod, mustBelong } from './internalPlans';

const segmentsOf = (context: Context): StageSegment[] =>
  stages.find(({ id }) => String(id) === context.param('projectId'))?.segments ?? [];

/** Changed or due within the period. */
const touched = (context: Context) => (node: { updateTime: number; plannedEndDate: number }) =>
  inPeriod(context, node.updateTime) || inPeriod(context, node.plannedEndDate);

const ofSegment = (context: Context) => (node: { segmentId: number }) =>
  !context.param('segmentId') || String(node.segmentId) === context.param('segmentId');

const internal = (context: Context) =>
  context.state
    .of(internalNodes)
    .filter(touched(context))
    .filter(ofSegment(context))
    .map((node) => ({ ...node, state: nodeState(node) }));

const building = (context: Context) =>
  context.state
    .of(buildingNodes)
    .filter(({ pid }) => pid !== null)
    .filter(touched(context))
    .filter(ofSegment(context))
    .map(shownBuildingNode);

const segmentsWith = (context: Context, nodes: readonly { segmentId: number }[]) =>
  segmentsOf(context)
    .filter(({ id }) => nodes.some(({ segmentId }) => segmentId === id))
    .map(({ id, name, contractorName }) => ({ id, name, contractorName }));

/** The photos of a section's weekly reports, by tenant, section and week. */
const pictures = () => new Map<string, NodeFile[]>();
const pictureKey = (context: Context) =>
  `${context.member.tenantId} ${context.param('segmentId')} ${context.query('startTime')}`;

const picture = (context: Context) => ({ files: context.state.of(pictures).get(pictureKey(context)) ?? [] });

function replacePicture(context: Context) {
  context.state.of(pictures).set(pictureKey(context), context.body<NodeFile[]>());
  return picture(context);
}

interface Report {
  id: number;
  projectId: string;
  responsibleDeptId: number;
  description: string;
  startTime: number;
  fillInTime: number;
}

const reports = (startedAt: number): Report[] => {
  const date = new Date(startedAt);
  const saturday = date.getDate() - ((date.getDay() + 1) % 7);
  return [
    {
      id: 7700,
      projectId: '2301',
      responsibleDeptId: 502,
      description: '完成开盘准备',
      fillInTime: startedAt,
      startTime: new Date(date.getFullYear(), date.getMonth(), saturday).getTime(),
    },
  ];
};

const departments: Record<number, string> = { 501: '工程管理部', 502: '营销部' };

function reportsByDepartment(context: Context) {
  const filed = context.ofProject(reports).filter(({ startTime }) => inPeriod(context, startTime));
  return Object.entries(departments).flatMap(([id, responsibleDeptName]) => {
    const responsibleDeptId = Number(id);
    const own = filed.filter((report) => report.responsibleDeptId === responsibleDeptId);
    return own.length
      ? own.map((report) => ({ ...report, responsibleDeptName }))
      : [{ responsibleDeptId, responsibleDeptName }];
  });
}

function report(context: Context) {
  const responsibleDeptId = Number(context.param('deptId'));
  mustBelong(context, responsibleDeptId);
  const { startTime, description } = context.body<{ startTime: string; description: string }>(
    'startTime',
    'endTime' as never,
    'description',
  );
  const start = timeOf(startTime) ?? 0;
  const isFiled = context
    .ofProject(reports)
    .some((one) => one.responsibleDeptId === responsibleDeptId && one.startTime === start);
  if (isFiled) throw new Refusal(409, '该部门本周已填报，请刷新后查看');
  const made: Report = {
    id: context.newId(),
    projectId: context.param('projectId'),
    responsibleDeptId,
    description,
    startTime: start,
    fillInTime: Date.now(),
  };
  return { id: save(context.state.of(reports), made).id };
}

/** What was planned for a period, and what was finished by its end. */
function operation(context: Context) {
  const nodes = context.state.of(buildingNodes);
  const until = timeOf(context.query('endTime')) ?? Date.now();
  const rows = segmentsOf(context)
    .flatMap(({ buildings }) => buildings)
    .map(({ id, name }) => {
      const own = nodes.filter((node) => node.buildingId === id && node.pid !== null);
      const due = own.filter((node) => inPeriod(context, node.plannedEndDate));
      const isDone = (node: (typeof own)[number]) => !!node.actualEndDate && node.actualEndDate < until;
      const areaOf = (part: typeof own) => Math.round((standardOf(id).totalArea * part.length) / own.length);
      return {
        buildingName: name,
        plannedArea: areaOf(due),
        completedArea: areaOf(due.filter(isDone)),
        projectState: own.every(isDone) ? '竣工' : '在建',
      };
    });
  return grouped(rows, ({ projectState }) => projectState).map(([projectState, data]) => {
    const [plannedArea, completedArea] = (['plannedArea', 'completedArea'] as const).map((name) =>
      data.reduce((sum, row) => sum + row[name], 0),
    ) as [number, number];
    return {
      projectState,
      plannedArea,
      completedArea,
      completedRatio: plannedArea ? Math.round((1000 * completedArea) / plannedArea) / 10 : 0,
      data: data.map(({ projectState: _state, ...row }) => row),
    };
  });
}

interface Garage {
  id: number;
  projectId: string;
  files: NodeFile[];
  constructionProcess: { name: string; description: string }[];
}

const garages = (): Garage[] => [
  {
    id: 8801,
    projectId: '2301',
    files: [{ objectId: 'ob-1' }],
    constructionProcess: [
      { name: 'A区', description: '顶板施工' },
      { name: 'B区', description: '底板防水' },
    ],
  },
];

const garage = (context: Context) => context.ofProject(garages)[0] ?? {};

function saveGarage(context: Context) {
  const given = context.param('garageId');
  const id = given ? need(context.ofProject(garages), given).id : context.newId();
  const { files, constructionProcess } = context.body<Garage>('constructionProcess');
  return save(context.state.of(garages), { id, projectId: context.param('projectId'), files, constructionProcess });
}

const weekly = '/rostavin-statistics/weekly/report';
const ofStage = `${weekly}/project/:projectId`;
const statistics = '/rostavin-statistics/statistics/project/:projectId';

export const routes = [
  get(`${ofStage}/plan/task/updated/segments`, (context) => segmentsWith(context, internal(context))),
  get(`${ofStage}/segment/:segmentId/plan/tasks`, internal),
  get(`${ofStage}/building/node/update/segments`, (context) => segmentsWith(context, building(context))),
  get(`${ofStage}/segment/:segmentId/building/nodes`, building),
  get(`${weekly}/segment/:segmentId/building/plan/present/pictures`, picture),
  post(`${weekly}/segment/:segmentId/building/plan/present/pictures`, replacePicture),
  get(`${ofStage}/plan/task/responsible/depts`, reportsByDepartment),
  post(`${ofStage}/responsible/depts/:deptId`, report),
  get(`${statistics}/operation`, operation),
  get(`${statistics}/garages`, garage),
  post(`${statistics}/garages`, saveGarage),
  put(`${statistics}/garages/:garageId`, saveGarage),
];
