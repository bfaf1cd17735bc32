import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { statisticProjectInspectionsMembers } from '#/services/people';
import { getCoperationCorpsList, getCurrentUserCoperationCorps } from '#/services/projects';
import type { UnitType } from '#/services/projects/api';
import { requireList } from '#/transport/request';
import { choiceOf, sameUnit } from './choice';
import type { Firm, Person, UserListItem } from './chooserParams';
import type { Branch } from './groups';

/** The roles of firms in a project. */
const unitTypes: readonly UnitType[] = ['JSDW', 'SJDW', 'JLDW', 'SGDW', 'NBDW'];
/** Requests the project's inspecting members instead of firms. */
const DEPT = 'DEPT';

export const loadFirms = (projectId: Id, userTypes?: readonly string[] | null): Promise<Firm[]> =>
  getCoperationCorpsList(projectId, [...((userTypes as UnitType[] | null) ?? unitTypes)], true);

/** Converts a department of inspecting members to the format of a firm. */
const asFirm = (department: Firm & { deptName?: string }): Firm => ({
  ...department,
  id: department.deptId ?? department.id,
  coperationId: department.deptId,
  coperationName: department.deptName ?? '',
  coperationRoles: department.coperationRoles?.map((person) => ({ ...person, active: true, name: person.userName })),
});

/** The user's own firm on the project. */
export async function loadOwnFirm(projectId: Id, { config = {} }: UserListItem): Promise<Firm | undefined> {
  const reply = await (config.getCurrentUserCoperationCorpsData ?? getCurrentUserCoperationCorps)(projectId);
  return [reply?.data].flat()[0] ?? undefined;
}

async function load(projectId: Id, { userTypes, config = {} }: UserListItem): Promise<Firm[]> {
  if (userTypes?.includes(DEPT)) {
    const ask = config.statisticProjectInspectionsMembersData;
    const departments = ask ? requireList(await ask(projectId)) : await statisticProjectInspectionsMembers(projectId);
    return departments.map(asFirm);
  }
  if (!config.getCoperationCorpsListData) return loadFirms(projectId, userTypes);
  return requireList(await config.getCoperationCorpsListData(projectId, userTypes ?? unitTypes, true));
}

/** The members of a firm, with the firm's data that bills need. */
export const membersOf = ({ deptId, coperationId, coperationName, coperationAuthEnum, coperationRoles }: Firm) =>
  (coperationRoles ?? []).map(
    (person): Person => ({
      ...person,
      userName: person.name,
      deptId,
      coperationId,
      coperationName,
      coperationAuthEnum: person.coperationAuthEnum ?? coperationAuthEnum,
    }),
  );

const subcontractor: Record<string, string | undefined> = { ZBDW: 'false', FBDW: 'true' };

/** The people to show: grouped by firm, or in one list that begins with the user. */
export function peopleToShow(firms: readonly Firm[], item: UserListItem, ownFirm?: Firm): Branch {
  const { section, single, filter, selectedUsers, config } = item;
  const isOffered = (person: Person) => !!person.active && filter?.(person, false, ownFirm) !== false;
  const given = choiceOf(selectedUsers ?? [], sameUnit);
  if (section) {
    const kind = subcontractor[config?.filterType ?? ''];
    const groups = firms.flatMap((firm, index) => {
      if (kind && firm.extData?.subcontractor !== kind) return [];
      const people = membersOf(firm).filter(isOffered);
      const isOpenAtFirst = item.unitId ? sameId(firm.deptId, item.unitId) : index === 0;
      const open = people.some((person) => isOpenAtFirst || given.find(person));
      return { key: String(firm.id), name: firm.coperationName, unit: firm.coperationAuthEnum, people, open };
    });
    return { groups, people: [] };
  }
  const userId = storage.getMemberId();
  const { name, phone } = storage.loadUserInfo()?.accountInfo ?? {};
  const people = firms.flatMap(membersOf).filter(isOffered);
  // A single choice passes a task on, so leave out the person who already has it.
  if (single) return { groups: [], people: people.filter((person) => !given.find(person)) };
  const others = filter ? people : people.filter((person) => String(person.userId) !== userId);
  const isUserOffered = filter?.({ userId }, true, ownFirm) !== false;
  return { groups: [], people: isUserOffered ? [{ userId, userName: name, name, phone }, ...others] : others };
}

export async function loadPeople(item: UserListItem): Promise<Branch> {
  const projectId = storage.loadProject();
  // The user's own firm is only needed for filters.
  const [firms, ownFirm] = await Promise.all([load(projectId, item), item.filter && loadOwnFirm(projectId, item)]);
  return peopleToShow(firms, item, ownFirm ?? undefined);
}
