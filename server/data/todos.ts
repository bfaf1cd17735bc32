import { projects } from './projects';

export interface Todo {
  id: number;
  projectId: string;
  name: string;
}

const names = ['复查三层梁底露筋', '确认混凝土进场', '签收周例会纪要'];

/** What waits for the users of the first project of each tenant; the others are up to date. */
export function todos(startedAt: number): Todo[] {
  const all = projects(startedAt);
  const first = all.filter((one) => all.find((other) => other.tenantId === one.tenantId) === one);
  return first.flatMap(({ id: projectId }, place) =>
    names.map((name, index) => ({ id: 9900 + place * 10 + index, projectId, name })),
  );
}
