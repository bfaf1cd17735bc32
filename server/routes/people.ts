/*
 * Lists the firms of one project whose `coperationAuthEnum` is `NBDW`, with their people, and
 * renames fields on the way: `coperationName` becomes `deptName`, and a person's `name` becomes
 * `userName`.
 */
import type { Context } from '../context';
import { firms } from '../data/firms';
import { get } from '../router';

/** The project's inspecting members are the owner's own people, grouped by department. */
const inspectionMembers = (context: Context) =>
  context.state
    .of(firms)
    .filter((one) => one.projectId === context.param('projectId') && one.coperationAuthEnum === 'NBDW')
    .map(({ deptId, coperationName, coperationRoles }) => ({
      deptId,
      deptName: coperationName,
      coperationRoles: coperationRoles.map(({ id, userId, name, phone, title }) => ({
        id,
        userId,
        userName: name,
        phone,
        title,
      })),
    }));

export const routes = [get('/statistic/projectInspections/:projectId/members', inspectionMembers)];
