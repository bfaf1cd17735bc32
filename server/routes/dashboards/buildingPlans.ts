import type { Context } from '../../context';
import { type BuildingNode, buildingNodes, type NodeFile, nodeState } from '../../data/dashboards/nodes';
import { stageBuildings, stages, standardOf } from '../../data/dashboards/stages';
import { firms } from '../../data/firms';
import { grouped, need, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { get, post, put } from '../../router';
import { timeOf } from '../../siteDays';
import { inPeriod, ofOwner } from './internalPlans';

export const shownBuildingNode = (node: BuildingNode) => ({ ...node, state: nodeState(node) });

const ofBuilding = (context: Context, buildingId: string | number = context.param('buildingId')) =>
  ofOwner(context, context.state.of(buildingNodes))
    .filter((node) => String(node.buildingId) === String(buildingId))
    .map(shownBuildingNode);

const isOpen = (node: BuildingNode) => node.pid !== null && !node.actualEndDate;

const open = (context: Context) => ofOwner(context, context.state.of(buildingNodes)).filter(isOpen);

const toDo = (context: Context) =>
  toPage(
    context,
    open(context)
      .filter((node) => inPeriod(context, node.plannedEndDate))
      .sort((a, b) => b.updateTime - a.updateTime)
      .map(shownBuildingNode),
  );

const current = (context: Context, buildingId?: number) => ofBuilding(context, buildingId).find(isOpen);

const placeOf = (context: Context, buildingId: string) => {
  const found = ofOwner(context, stageBuildings).find(({ building }) => String(building.id) === buildingId);
  if (!found) throw new Refusal(404, '楼栋不存在或已删除');
  return found;
};

const day = 86_400_000;

function daysLeft(context: Context) {
  const last = Math.max(...ofBuilding(context).map((node) => node.plannedEndDate));
  return { data: Math.ceil((last - Date.now()) / day) };
}

const milestones = (context: Context) => {
  const plannedFor = (name: string) => ofBuilding(context).find((node) => node.name === name)?.plannedEndDate ?? null;
  return {
    zhuangjikaigong: plannedFor('桩基开工'),
    zongbaokaigong: plannedFor('底板完成'),
    shoucikaipan: null,
    jungongbeian: plannedFor('竣工验收'),
    xiaoshouhetongruhuo: null,
  };
};

/** Throws unless the member belongs to the contractor of the node's section. */
function mustBuild(context: Context, { buildingId }: BuildingNode) {
  const { segment } = placeOf(context, String(buildingId));
  const isMine = context
    .ofProject(firms)
    .filter(({ code }) => code === segment.contractorCode)
    .some(({ coperationRoles }) => coperationRoles.some(({ userId }) => String(userId) === context.member.id));
  if (!isMine) throw new Refusal(403, '您不属于该标段的施工单位');
}

function save(context: Context) {
  context.mustHold('Tellan_Project_Build_Node', 'ModifyAll');
  const found = need(context.state.of(buildingNodes), context.param('id'));
  mustBuild(context, found);
  const { actualEndDate, description, files } = context.body<{
    actualEndDate?: string | number;
    description?: string;
    files?: NodeFile[];
  }>();
  if (found.actualEndDate && timeOf(actualEndDate) !== found.actualEndDate) {
    throw new Refusal(409, '该节点已完成，请刷新后查看');
  }
  found.actualEndDate = timeOf(actualEndDate);
  found.description = description;
  if (files) found.objectId = files[0]?.objectId;
  found.updateTime = Date.now();
  return shownBuildingNode(found);
}

const choices = () => {
  const items = (...seeds: [id: number, code: string, newTitle: string][]) =>
    seeds.map(([id, code, newTitle]) => ({ id, code, newTitle }));
  return {
    constructors: items([900, 'JG1', '建工一公司'], [905, 'JG2', '建工二公司']),
    projectTypes: items([1, 'ZZ', '住宅'], [2, 'SY', '商业']),
    deliveryStandards: items([1, 'JZ', '精装'], [2, 'MP', '毛坯']),
    completionStandards: items([1, 'BA', '竣工备案'], [2, 'YS', '竣工验收']),
    baiscTypes: items([1, 'ZJ', '桩基础'], [2, 'FB', '筏板基础']),
  };
};

const tree = (context: Context) =>
  grouped(ofOwner(context, stages), (stage) => stage.projectName).map(([projectName, own]) => ({
    projectName,
    stages: own.map(({ name, segments }) => ({
      name,
      segments: segments.map((segment) => ({
        name: segment.name,
        buildings: segment.buildings.map((building) => ({ id: building.id, name: building.name })),
      })),
    })),
  }));

interface Range {
  minimum?: number | string;
  maximum?: number | string;
}

interface Search {
  buildingIds?: number[];
  constructionDeptIds?: number[];
  projectTypes?: string[];
  deliveryStandards?: string[];
  completionStandards?: string[];
  buildingBasicTypes?: string[];
  overgroundRange?: Range;
  undergroundRange?: Range;
  numberOfUnits?: Range;
  numberOfHouses?: Range;
  area?: Range;
  completionDate?: Range;
}

const isAmong = (values: readonly (string | number)[] | undefined, value: string | number) =>
  !values?.length || values.map(String).includes(String(value));

const isWithin = ({ minimum, maximum }: Range = {}, value: number) =>
  value >= (timeOf(minimum) ?? Number(minimum ?? -Infinity)) &&
  value <= (timeOf(maximum) ?? Number(maximum ?? Infinity));

function search(context: Context) {
  const asked = context.body<Search>();
  const found = ofOwner(context, stageBuildings).filter(({ segment, building }) => {
    const standard = standardOf(building.id);
    const last = Math.max(...ofBuilding(context, building.id).map((node) => node.plannedEndDate));
    return (
      isAmong(asked.buildingIds, building.id) &&
      isAmong(asked.constructionDeptIds, segment.contractorCode === 'JG1' ? 900 : 905) &&
      isAmong(asked.projectTypes, building.extData.ext_buildingBusinessCode) &&
      isAmong(asked.deliveryStandards, 'JZ') &&
      isAmong(asked.completionStandards, 'BA') &&
      isAmong(asked.buildingBasicTypes, standard.basicTypeName === '桩基础' ? 'ZJ' : 'FB') &&
      isWithin(asked.overgroundRange, standard.overgroundNumber) &&
      isWithin(asked.undergroundRange, standard.undergroundNumber) &&
      isWithin(asked.numberOfUnits, standard.unit) &&
      isWithin(asked.numberOfHouses, standard.houseNumber) &&
      isWithin(asked.area, standard.totalArea) &&
      isWithin(asked.completionDate, last)
    );
  });
  return grouped(found, ({ stage }) => stage.projectName).map(([projectName, ofName]) => ({
    projectName,
    stages: grouped(ofName, ({ stage }) => stage).map(([stage, own]) => ({
      projectStageName: stage.name,
      buildings: own.map(({ segment, building }) => ({
        ...building,
        currentBuildingPlanNodeInfo: { name: current(context, building.id)?.name },
        contractorCode: segment.contractorCode,
        contractorName: segment.contractorName,
        coperationCorpId: segment.contractorCode === 'JG1' ? 900 : 905,
        projectId: stage.id,
        projectStageName: stage.name,
        projectName,
      })),
    })),
  }));
}

const plans = '/rostavin-statistics/buildingPlan';
const statistics = '/rostavin-statistics/statistics/building';

export const routes = [
  get(`${plans}/undo/nodes`, toDo),
  get(`${plans}/:projectId/buildings/:buildingId/nodes`, (context) => ofBuilding(context)),
  put(`${plans}/:projectId/buildings/:buildingId/nodes/:id`, save),
  get(`${plans}/dept/:projectId/building/:buildingId/complete/time`, daysLeft),
  get(`${statistics}/:buildingId/current/nodes`, (context) => current(context) ?? {}),
  get(`${statistics}/:buildingId/standards`, (context) =>
    standardOf(placeOf(context, context.param('buildingId')).building.id),
  ),
  get('/plan/:projectId/building/:buildingId/milestones', milestones),
  get(`${statistics}/conditions`, choices),
  get(`${statistics}/tree`, tree),
  post(`${statistics}/multiconditions/query/buildings`, search),
];
