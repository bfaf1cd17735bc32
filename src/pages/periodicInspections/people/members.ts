import { type Id, sameId } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import {
  getSystemDepts,
  getSystemDeptsMembersList,
  type Member,
  searchSystemDeptsMembersList,
} from '#/services/organisation';

/** The departments directly below one, or those of the top level. */
export async function loadDepartments(parent?: Id): Promise<Organisation[]> {
  const found = await getSystemDepts(parent);
  return found.filter(({ parentId }) => (parent === undefined ? !parentId : sameId(parentId, parent)));
}

export const loadMembers = (deptId: Id): Promise<Member[]> => getSystemDeptsMembersList(deptId);

/** Searches the people of all departments by name. */
export const findMembers = (keywords: string): Promise<Member[]> => searchSystemDeptsMembersList('', keywords);

/** The user, as stored on the device. */
export const ownName = () => {
  const { name, phone, loginName } = storage.loadUserInfo()?.accountInfo ?? {};
  return { userId: storage.getMemberId(), name: name || phone || loginName || '' };
};

/** The user, as listed by the organisation. */
export async function loadOwnMember(): Promise<Member | undefined> {
  const { qrnAccountId, name = '' } = storage.loadUserInfo()?.accountInfo ?? {};
  if (!qrnAccountId) return undefined;
  return (await findMembers(name)).find((member) => sameId(member.qrnAccountId, qrnAccountId));
}

const MAX_RECENT = 20;

export const recentPeople = (): Member[] => storage.getRecentUsePersons<Member>();

/** Moves the chosen person to the top of the recent ones. */
export function rememberPerson(person: Member): void {
  const others = recentPeople().filter(({ id }) => !sameId(id, person.id));
  storage.saveRecentUsePersons([person, ...others].slice(0, MAX_RECENT));
}

export const forgetRecentPeople = (): void => storage.saveRecentUsePersons([]);
