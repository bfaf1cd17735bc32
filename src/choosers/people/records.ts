import type { Id } from '#/core/ids';
import type { Firm, Person } from '#/services/people';
import type { JsonReply } from '#/transport/request';

export type { Firm, Person } from '#/services/people';

/** How a person is written, in short or with the unit. */
export type GetShowName = (person: Person, simple: boolean) => string;

type PersonFilter = (person: Person, isCurrentUser: boolean, ownFirm: Firm | undefined) => boolean;

type Answer<T> = Promise<JsonReply<T> | null | undefined>;

/** What `UserListPage` and `OrgUserListPage` are opened with, as `item`. */
export interface UserListItem {
  selectedUsers?: readonly Person[] | null;
  onUserSelected: (people: Person[]) => void;
  /** The parts that firms take in the project; "DEPT" offers the inspecting members in their place. */
  userTypes?: readonly string[] | null;
  single?: boolean;
  /** People stand under their firms. */
  section?: boolean;
  /** Somebody gets a task as soon as he is chosen, so the user is asked first. */
  handsOver?: boolean;
  /** The firm that stands open, since its people are wanted. */
  unitId?: Id;
  filter?: PersonFilter | null;
  title?: string;
  showSelectedUser?: boolean;
  simple?: boolean;
  getShowName?: GetShowName;
  config?: UserListConfig;
}

interface UserListConfig {
  /** Every change of the choice is the answer; nothing has to be confirmed. */
  quickSelect?: boolean;
  /** "ZBDW" offers main contractors only, "FBDW" subcontractors only. */
  filterType?: string;
  /** People whom the caller has already, in place of the requests for them. */
  getCoperationCorpsListData?: (projectId: Id, userTypes: readonly string[], withMember: boolean) => Answer<Firm[]>;
  statisticProjectInspectionsMembersData?: (projectId: Id) => Answer<Firm[]>;
  getCurrentUserCoperationCorpsData?: (projectId: Id) => Answer<Firm>;
}

/** What the `ChoosePersonPage` family is opened with. */
export interface ChoosePersonParams {
  pageTitle?: string;
  users?: readonly Person[] | null;
  /** People who are never offered. */
  hideUsers?: readonly Person[] | null;
  callback?: (people: Person[]) => void;
  /** Offers the organisations of the tenant; on unless told otherwise. */
  showOrgs?: boolean;
  /** The project's people stand under their firms. */
  showCorps?: boolean;
  /** The firm that stands open, since its people are wanted; those of the chosen people do so as well. */
  unitId?: Id;
  /** Offers nobody of the project. */
  hideCorps?: boolean;
  coperationTypes?: readonly string[] | null;
  /** On unless told otherwise. */
  multipleChoose?: boolean;
  /** Somebody gets a task as soon as he is chosen, so the user is asked first. */
  handsOver?: boolean;
  projectId?: Id;
  filter?: (person: Person) => boolean;
  /** Leaves out the titles of organisations, so that their people stand open. */
  hideGroup?: boolean;
}
