import type { Context } from '../context';
import { type Building, buildings, type Floor, segments } from '../data/buildings';
import { need, removeAll, save } from '../records';
import { del, get, post, put } from '../router';

const ofProject = (context: Context) => context.ofProject(buildings);

const building = (context: Context): Building => need(ofProject(context), context.param('buildingId'));

function segmentsOfProject(context: Context) {
  const all = ofProject(context);
  return context.ofProject(segments).map((segment) => ({
    ...segment,
    deptId: 299 + segment.id,
    buildings: all
      .filter((one) => one.segmentId === segment.id)
      .map(({ id, name }) => ({ id, name, segmentName: segment.name })),
  }));
}

function removeBuildings(context: Context) {
  context.mustManage();
  removeAll(context.state.of(buildings), context.query('ids'));
}

type FloorForm = Partial<Floor> & { name: string };

/** Keeps one floor; one with an id is changed, one without is new. */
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

function removeFloors(context: Context) {
  context.mustManage();
  removeAll(building(context).floors, context.query('ids'));
}

const root = '/pmbasic/projects/:projectId/buildings';

export const routes = [
  get(root, ofProject),
  del(root, removeBuildings),
  get(`${root}/:buildingId`, building),
  get(`${root}/:buildingId/units`, (context) => building(context).units),
  get(`${root}/:buildingId/rooms`, (context) => building(context).rooms),
  get(`${root}/:buildingId/floors`, (context) => building(context).floors),
  post(`${root}/:buildingId/floors`, writeFloor),
  put(`${root}/:buildingId/floors/:floorId`, writeFloor),
  del(`${root}/:buildingId/floors`, removeFloors),
  post(`${root}/:buildingId/floors/batch`, writeFloors),
  post(`${root}/:buildingId/floors/batchSave`, writeFloors),
  get('/pmbasic/projects/:projectId/segments', segmentsOfProject),
];
