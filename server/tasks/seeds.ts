/*
 * Builds the demo tasks: it picks one project per tenant, gathers the tenant's members from all
 * accounts, and has `makeTask` create a task per subject, started by the first member.
 */
import { accounts } from '../data/accounts';
import { projects } from '../data/projects';
import { makeTask, type Task } from './workflow';

const hour = 3_600_000;
const subjects = ['复查三层梁底露筋', '确认混凝土进场', '签收周例会纪要'];

/** Tasks for everybody in the first project of each tenant. The other projects have none. */
export function tasks(startedAt: number): Task[] {
  const all = projects(startedAt);
  const everybody = accounts().flatMap(({ name, members }) => members.map((member) => ({ ...member, name })));
  // One counter serves all projects, so the ids stay unique, from 9900 on.
  let lastId = 9899;
  const newId = () => {
    lastId += 1;
    return lastId;
  };
  return all
    .filter((one) => all.find((other) => other.tenantId === one.tenantId) === one)
    .flatMap((project) => {
      const members = everybody.filter(({ tenantId }) => tenantId === project.tenantId);
      const [starter] = members;
      if (!starter) return [];
      const step = {
        subject: '处理',
        remark: '',
        processorIds: members.map(({ id }) => id).join(','),
        processorNames: members.map(({ name }) => name).join(','),
      };
      // Index 0 gives a task started 3 hours before `startedAt` with a period of 2 days, so it is
      // due 45 hours after `startedAt`. `makeTask` drops the empty first step.
      return subjects.map((subject, index) =>
        makeTask(
          { subject, remark: '请核对后处理', steps: [{}, { ...step, period: index + 2 }] },
          { project, starter, now: startedAt - (index + 3) * hour, newId },
        ),
      );
    });
}
