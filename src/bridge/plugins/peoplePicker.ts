/*
 * Opens the client's user list for a web page and answers with the people chosen there. The page's
 * config becomes the parameters of the list: a filter built from it decides who is shown, and data
 * that the page has sent along is wrapped in async functions that are spread over the config. When
 * the user confirms, empty entries are dropped and the remaining people are given a common shape
 * before they reach the page.
 */
import type { Id } from '#/core/ids';
import type { PageData } from '../action';
import { askPage } from '../openPage';
import type { PageView } from '../PageView';

interface Member {
  id?: Id;
  userId?: Id;
  userName?: string;
  userNameTo?: string;
  deptName?: string;
  coperationId?: Id;
  coperationName?: string;
  coperationAuthEnum?: string;
  [member: string]: unknown;
}

interface Rule {
  /** Path to a value of the member, such as "user.title". */
  key?: string;
  reg?: string;
}

interface Config {
  userTypes?: string[];
  single?: boolean;
  section?: boolean;
  showSelectedUser?: boolean;
  simple?: boolean;
  /** "myCoperation" shows only people of the user's own firm. */
  filterType?: string;
  userData?: {
    currentUserCoperationCorpsData?: unknown;
    coperationCorpsListData?: unknown;
    membersData?: unknown;
  };
  excludeUsers?: Member[];
  /** Rules by the role of a firm in the project. */
  filters?: Record<string, Rule[]>;
}

/**
 * Ids are compared as text, so the number 7 and the string "7" are the same person. `userId` wins
 * over `id`, and a member with neither gets an empty string.
 */
const idOf = ({ userId, id }: Member) => String(userId || id || '');

const matches = (expression: string, text: string): boolean => {
  try {
    return new RegExp(expression).test(text);
  } catch {
    // An invalid expression matches nobody, the same as a missing one.
    return false;
  }
};

/**
 * Follows the path one name at a time. For the key "user.title", it reads `user`, then `title`,
 * and tests the title as text. A value missing on the way fails the rule, as does a rule without a
 * key or an expression.
 */
const passes = (member: Member, { key, reg }: Rule): boolean => {
  if (!key || !reg) return false;
  let value: unknown = member;
  for (const name of key.split('.')) {
    // `Reflect.get` throws for anything but an object. If a plain value is reached before the path
    // ends, that value is the one tested.
    if (typeof value !== 'object' || value === null) break;
    value = Reflect.get(value, name);
    if (value === undefined || value === null) return false;
  }
  return matches(reg, String(value));
};

/** Decides whether the picker shows a person. */
const personFilter =
  ({ excludeUsers = [], filters = {}, filterType }: Config) =>
  (member: Member, isCurrentUser: boolean, ownFirm?: Member): boolean => {
    // Rules for the member's role decide alone: if there are some, neither the excluded users nor
    // `filterType` is consulted. The current user is not subject to them.
    const rules = isCurrentUser ? undefined : filters[member.coperationAuthEnum ?? ''];
    if (rules?.length) return rules.every((rule) => passes(member, rule));
    const id = idOf(member);
    // With a list of excluded users, the current user is shown too unless listed, and a member
    // without an id is hidden because it cannot be compared. Without a list, only the current user
    // is left out.
    const isAllowed = excludeUsers.length
      ? Boolean(id) && !excludeUsers.some((one) => idOf(one) === id)
      : !isCurrentUser;
    if (filterType !== 'myCoperation') return isAllowed;
    const { coperationId, coperationName } = member;
    return isAllowed && coperationName === ownFirm?.coperationName && coperationId === ownFirm?.coperationId;
  };

const showName = (member: Member, simple: boolean): string => {
  // With `simple` false, a member with department "A" and name "B" is shown as "A-B". The firm's
  // name stands in for a missing department.
  const name = member.userName || member.userNameTo || '';
  return simple ? name : `${member.deptName || member.coperationName || ''}-${name}`;
};

const toPerson = (member: Member) => {
  const { userId, userName, title, deptId, deptName, phone } = member;
  return { ...member, userId, userName, title, deptId, deptName, phone };
};

/** Data that the page has already loaded, instead of the picker's own requests. */
const suppliers = ({ userData = {} }: Config) => {
  const given = {
    getCoperationCorpsListData: userData.coperationCorpsListData,
    statisticProjectInspectionsMembersData: userData.membersData,
    getCurrentUserCoperationCorpsData: userData.currentUserCoperationCorpsData,
  };
  // Data that is not given yields no key at all. An undefined entry would overwrite a config value
  // of the same name when the result is spread over it.
  return Object.fromEntries(
    Object.entries(given).flatMap(([name, data]) => (data ? [[name, async () => ({ data })]] : [])),
  );
};

/**
 * Applies only if the page sends no config. A config that merely lacks `userTypes` or `section`
 * gets the defaults in `peoplePicker`, which differ.
 */
const withoutConfig: Config = { userTypes: ['DEPT', 'NBDW', 'SGDW', 'JSDW', 'SJDW', 'JLDW'], section: false };

/** Lets the user choose people from the firms on the project. */
export const peoplePicker = (
  { selectedDatas = [], config = withoutConfig }: PageData & { selectedDatas?: Member[]; config?: Config },
  view: PageView,
): Promise<Member[]> =>
  askPage(view, 'UserListPage', (answer) => {
    const { userTypes = ['DEPT', 'NBDW'], single = false, section = true, showSelectedUser = false } = config;
    return {
      item: {
        userTypes,
        single,
        section,
        showSelectedUser,
        simple: config.simple ?? true,
        selectedUsers: selectedDatas.filter((one) => one?.userId).map((one) => ({ ...one })),
        onUserSelected: (people: Member[]) => answer(people.filter(Boolean).map(toPerson)),
        getShowName: showName,
        filter: personFilter(config),
        config: { ...config, ...suppliers(config) },
      },
    };
  });
