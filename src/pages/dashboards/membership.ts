import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { mapLimited } from '#/core/mapLimited';
import { storage } from '#/core/session';
import { isMe } from '#/rights/persons';
import { getAllDeptsList, getMembersList } from '#/services/organisation';
import { getCoperationCorpsList, getPersonList, getProjectInfo } from '#/services/projects';

interface Department {
  id: Id;
  members: { userId: Id }[];
}

/** An id that no department has. With it, users without a department find no nodes. */
const NOWHERE = -111111;

const isOwn = ({ members }: Department): boolean => members.some(({ userId }) => isMe(userId));

const storedDepartments = () => storage.getDepartments<Department>() ?? [];

/** Departments belong to one user in one tenant. */
const currentUser = () => `${storage.getUserId()} ${storage.getTenantId()}`;

async function load(): Promise<Department[]> {
  const before = storedDepartments();
  const begun = currentUser();
  let failure: unknown;
  try {
    const departments = await getAllDeptsList({ types: 'DEPARTMENT' });
    const loaded = await mapLimited(departments, async ({ id }): Promise<Department> => {
      try {
        const members = await getMembersList(id);
        return { id, members: members.flatMap(({ userId }) => (userId ? [{ userId }] : [])) };
      } catch (error) {
        failure = error;
        logError('members of a department', error);
        return before.find((one) => sameId(one.id, id)) ?? { id, members: [] };
      }
    });
    // If one department can't be loaded, the user can still work with the others.
    if (failure && !loaded.some(isOwn)) throw failure;
    if (currentUser() === begun) storage.saveDepartments(loaded);
    return loaded;
  } catch (error) {
    // Otherwise the user's open nodes would disappear.
    if (!before.length) throw error;
    logError('departments', error);
    return before;
  }
}

const running = new Map<string, Promise<Department[]>>();

/** The enterprise's departments with their members. Simultaneous calls share one request. */
const loadDepartments = (): Promise<Department[]> => {
  const key = currentUser();
  const begun = running.get(key) ?? load().finally(() => running.delete(key));
  running.set(key, begun);
  return begun;
};

/**
 * The user's own departments. Never empty, since a query without departments would return all nodes. To-do lists load
 * them again, because the user may have joined another department; otherwise the known ones are used.
 */
export async function getOwnDepartmentIds(reload = false): Promise<Id[]> {
  const departments = !reload && storedDepartments().length ? storedDepartments() : await loadDepartments();
  const own = departments.filter(isOwn).map(({ id }) => id);
  return own.length ? own : [NOWHERE];
}

/** For pages that also show the nodes of others. If the departments can't be loaded, the page just has no actions. */
export const ownDepartmentsIfKnown = (): Promise<Id[]> =>
  getOwnDepartmentIds().catch((error) => {
    logError('departments', error);
    return [];
  });

/** The site sections whose contractor is the user's firm. */
export async function getOwnSegmentIds(projectId: Id): Promise<Id[]> {
  const [firms, project] = await Promise.all([
    getCoperationCorpsList(projectId, ['SGDW'], false),
    getProjectInfo(projectId),
  ]);
  const members = await mapLimited(firms, async ({ id, coperationId = id }) => {
    try {
      return await getPersonList(projectId, coperationId);
    } catch (error) {
      logError('people of a firm', error);
      return [];
    }
  });
  const own = firms
    .filter((_firm, index) => members[index]?.some(({ userId }) => isMe(userId)))
    .map(({ code }) => code);
  return (project?.segments ?? []).filter(({ contractorCode }) => own.includes(contractorCode)).map(({ id }) => id);
}
