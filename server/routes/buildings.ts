import type { Context } from '../context';
import { type Building, buildings, type Floor, type Segment, segments } from '../data/buildings';
import { need, removeAll, removeOfProject, save } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post, put } from '../router';

const ofProject = (context: Context) => context.ofProject(buildings);

const building = (context: Context): Building => need(ofProject(context), context.param('buildingId'));

function withBuildings(context: Context, segment: Segment) {
  const own = ofProject(context).filter((one) => one.segmentId === segment.id);
  return {
    ...segment,
    deptId: 299 + segment.id,
    buildingIds: own.map(({ id }) => id).join(),
    buildings: own.map(({ id, name }) => ({ id, name, segmentName: segment.name })),
  };
}

const segmentsOfProject = (context: Context) =>
  context.ofProject(segments).map((segment) => withBuildings(context, segment));

const putInto = (one: Building, segmentId: number) =>
  Object.assign(one, { segmentId, segmentIds: segmentId ? String(segmentId) : '' });

interface SegmentForm extends Segment {
  buildings: { id: number }[];
}

function writeSegment(context: Context) {
  context.mustManage();
  const { buildings: chosen, ...form } = context.body<SegmentForm>('name', 'simpleName', 'buildings');
  if (!chosen.length) throw new Refusal(400, '请选择对应楼栋');
  const given = context.param('segmentId');
  const id = given ? need(context.ofProject(segments), given).id : context.newId();
  const own = chosen.map((one) => need(ofProject(context), one.id));
  const taken = own.find(({ segmentId }) => segmentId && segmentId !== id);
  if (taken) throw new Refusal(400, `${taken.name}已属于其他标段`);
  for (const one of ofProject(context)) if (one.segmentId === id) putInto(one, 0);
  for (const one of own) putInto(one, id);
  const segment = { ...form, id, projectId: context.param('projectId') };
  return withBuildings(context, save(context.state.of(segments), segment));
}

function removeSegments(context: Context) {
  context.mustManage();
  const ids = context.query('ids').split(',');
  removeOfProject(context, segments);
  for (const one of ofProject(context)) if (ids.includes(String(one.segmentId))) putInto(one, 0);
}

/** Saves a building. A new one has no section and no floors yet. */
function writeBuilding(context: Context) {
  context.mustManage();
  const form = context.body<Pick<Building, 'code' | 'name'>>('code', 'name');
  const id = context.param('buildingId');
  if (ofProject(context).some((one) => one.name === form.name && String(one.id) !== id)) {
    throw new Refusal(400, '楼栋名称已存在');
  }
  const projectId = context.param('projectId');
  const bare = { segmentId: 0, segmentIds: '', businessTypeId: 1, floors: [], units: [], rooms: [] };
  const known = id ? building(context) : { ...bare, id: context.newId() };
  return save(context.state.of(buildings), { ...known, ...form, projectId });
}

function removeBuildings(context: Context) {
  context.mustManage();
  removeOfProject(context, buildings);
}

type FloorForm = Partial<Floor> & { name: string };

/** Saves a floor. With an id it is changed, without one it is added. */
function saveFloor(context: Context, form: FloorForm, id = form.id) {
  const { id: buildingId, floors } = building(context);
  const known = id ? need(floors, id) : { id: context.newId(), code: form.name };
  return save(floors, { ...known, ...form, id: known.id, buildingId });
}

function writeFloor(context: Context) {
  context.mustManage();
  return saveFloor(context, context.body<FloorForm>('name'), Number(context.param('floorId')) || undefined);
}

function writeFloors(context: Context) {
  context.mustManage();
  return context.body<FloorForm[]>().map((form) => saveFloor(context, form));
}

/** Creates all floors of a building from their number, starting with the lowest. */
function makeFloors(context: Context) {
  context.mustManage();
  const { totalFloorNum: all, undergroundFloorNum: below } = context.body<Record<string, number>>(
    'totalFloorNum',
    'undergroundFloorNum',
  );
  if (!all || !Number.isInteger(all) || !Number.isInteger(below) || Number(below) > all || all > 300) {
    throw new Refusal(400, '楼层数不正确');
  }
  for (let level = -Number(below); level < all - Number(below); level += 1) {
    const [code, name] = level < 0 ? [`B${-level}`, `地下${-level}层`] : [`${level + 1}F`, `${level + 1}层`];
    if (!building(context).floors.some((floor) => floor.code === code)) saveFloor(context, { code, name });
  }
  return building(context).floors;
}

/** Saves changed floors of a building and their new order. */
function saveFloors(context: Context) {
  writeFloors(context);
  const order = context.body<FloorForm[]>().map(({ id }) => String(id));
  const place = ({ id }: Floor) => (order.includes(String(id)) ? order.indexOf(String(id)) : order.length);
  return building(context).floors.sort((a, b) => place(a) - place(b));
}

function removeFloors(context: Context) {
  context.mustManage();
  removeAll(building(context).floors, context.query('ids'));
}

const root = '/pmbasic/projects/:projectId/buildings';
const sections = '/pmbasic/projects/:projectId/segments';

export const routes = [
  get(root, ofProject),
  post(root, writeBuilding),
  put(`${root}/:buildingId`, writeBuilding),
  del(root, removeBuildings),
  get(`${root}/:buildingId`, building),
  get(`${root}/:buildingId/units`, (context) => building(context).units),
  get(`${root}/:buildingId/rooms`, (context) => building(context).rooms),
  get(`${root}/:buildingId/floors`, (context) => building(context).floors),
  post(`${root}/:buildingId/floors`, writeFloor),
  put(`${root}/:buildingId/floors/:floorId`, writeFloor),
  del(`${root}/:buildingId/floors`, removeFloors),
  post(`${root}/:buildingId/floors/batch`, makeFloors),
  post(`${root}/:buildingId/floors/batchSave`, saveFloors),
  get(sections, segmentsOfProject),
  post(sections, writeSegment),
  put(`${sections}/:segmentId`, writeSegment),
  del(sections, removeSegments),
];
