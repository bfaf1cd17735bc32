import type { Id } from '#/core/ids';
import type { Firm, Person } from '#/services/people';
import type { JsonReply } from '#/transport/request';

export type { Firm, Person } from '#/services/people';

/** Formats a person's name, in short or with the unit. */
export type GetShowName = (person: Person, simple: boolean) => string;

type PersonFilter = (person: Person, isCurrentUser: boolean, ownFirm: Firm | undefined) => boolean;

type Answer<T> = Promise<JsonReply<T> | null | undefined>;

/** The `item` parameter of `UserListPage` and `OrgUserListPage`. */
export interface UserListItem {
  selectedUsers?: readonly Person[] | null;
  onUserSelected: (people: Person[]) => void;
  /** The roles of the firms to show. "DEPT" shows the project's inspecting members instead. */
  userTypes?: readonly string[] | null;
  single?: boolean;
  /** Groups people by firm. */
  section?: boolean;
  /** The chosen person gets a task at once, so the user has to confirm the choice. */
  handsOver?: boolean;
  /** The firm that is open at first. */
  unitId?: Id;
  filter?: PersonFilter | null;
  title?: string;
  showSelectedUser?: boolean;
  simple?: boolean;
  getShowName?: GetShowName;
  config?: UserListConfig;
}

interface UserListConfig {
  /** Each change is an answer, without confirmation. */
  quickSelect?: boolean;
  /** "ZBDW" shows only main contractors, "FBDW" only subcontractors. */
  filterType?: string;
  /** Functions that return data the caller already has, instead of the picker's own requests. */
  getCoperationCorpsListData?: (projectId: Id, userTypes: readonly string[], withMember: boolean) => Answer<Firm[]>;
  statisticProjectInspectionsMembersData?: (projectId: Id) => Answer<Firm[]>;
  getCurrentUserCoperationCorpsData?: (projectId: Id) => Answer<Firm>;
}

/** Parameters of `ChoosePersonPage` and its variants. */
export interface ChoosePersonParams {
  pageTitle?: string;
  users?: readonly Person[] | null;
  /** People who are never shown. */
  hideUsers?: readonly Person[] | null;
  callback?: (people: Person[]) => void;
  /** Shows the tenant's organisations. True by default. */
  showOrgs?: boolean;
  /** Groups the project's people by firm. */
  showCorps?: boolean;
  /** A firm that is open at first. Firms of the chosen people are open as well. */
  unitId?: Id;
  /** Hides the project's people. */
  hideCorps?: boolean;
  coperationTypes?: readonly string[] | null;
  /** True by default. */
  multipleChoose?: boolean;
  /** The chosen person gets a task at once, so the user has to confirm the choice. */
  handsOver?: boolean;
  projectId?: Id;
  filter?: (person: Person) => boolean;
  /** Hides the titles of organisations and always shows their people. */
  hideGroup?: boolean;
}
