/*
 * Lists, adds and deletes the registered equipment of a project. Every handler passes the project
 * id through context.project, and the records lie in one shared list for all projects, so reading
 * filters by project.
 */
import type { Context } from '../../context';
import { firms } from '../../data/firms';
import { type RegisteredEquipment, registeredEquipment } from '../../data/materials/registeredEquipment';
import { need, removeAll, save } from '../../recordLists';
import { Refusal } from '../../refusal';
import { del, get, post } from '../../router';

/** The pages of this list start at 1. */
function list(context: Context) {
  const { id } = context.project(context.query('projectId'));
  // A missing, zero or non-numeric value falls back to page 1 and 20 entries.
  const [page, size] = [Number(context.query('pageNum')) || 1, Number(context.query('pageSize')) || 20];
  const all = context.state
    .of(registeredEquipment)
    .filter(({ projectId }) => projectId === id)
    .sort((a, b) => b.createDate - a.createDate);
  // With 45 devices and 20 to a page there are 3 pages, and page 2 holds indexes 20 to 39. A page
  // past the end is empty.
  return { data: { pages: Math.ceil(all.length / size), list: all.slice((page - 1) * size, page * size) } };
}

function add(context: Context) {
  const body = context.body<RegisteredEquipment>('equipmentName', 'projectId');
  const { id: projectId } = context.project(String(body.projectId));
  const userId = Number(context.member.id);
  // The user's department is the firm of this project in which he has a role, or empty if there is
  // none.
  const firm = context.state
    .of(firms)
    .find((one) => one.projectId === projectId && one.coperationRoles.some((role) => role.userId === userId));
  // The body is spread first so that id, creator and date are those set here.
  const device = {
    ...body,
    id: context.newId(),
    projectId,
    creatorId: userId,
    personName: context.user.name,
    deptName: firm?.coperationName ?? '',
    createDate: Date.now(),
  };
  return { id: save(context.state.of(registeredEquipment), device).id };
}

function remove(context: Context) {
  const all = context.state.of(registeredEquipment);
  const device = need(all, context.param('id'));
  // Only the device tells which project it belongs to, so it must be found first.
  context.project(device.projectId);
  const mayDelete = device.creatorId === Number(context.member.id) || context.member.role === 'manager';
  if (!mayDelete) throw new Refusal(403, '只能删除自己填报的设备');
  removeAll(all, context.param('id'));
  return {};
}

const root = '/wek-business/equipment';

export const routes = [get(`${root}/list`, list), post(`${root}/save`, add), del(`${root}/remove/:id`, remove)];
