import type { PSK_STD_DATA } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import type { TenantCustomConfig } from '#/core/tenantConfig';
import type { StandardDeadline } from '#/forms/deadline/StandardDeadlineRow';
import type { Unit } from '#/forms/requests';
import type { PageTypeName } from '#/preview/pageTypes';
import type { BillDetail, BillInfo, BillRequests, BillTypeCode, HazardItem } from '#/services/bills';

/** How a kind of bill is called. */
export interface BillTypeTexts {
  name: string;
  /** Title of its list. */
  list: string;
  /** Title of the things that are checked. */
  items: string;
  /** Title of the page on which one is made. */
  create: string;
}

/** A deadline that nobody chooses, since it follows from what was checked. */
interface SettledDeadline extends StandardDeadline {
  /** The bill has it already. */
  isStored: boolean;
}

type TypeRight = (type: string) => boolean;

/** Everything in which the bills of one feature differ from those of another; the shared pieces ask for nothing else. */
export interface BillFeature {
  key: 'quality' | 'safety';
  /** Under which names the fields of a form tell each other about standards. */
  topics: (typeof PSK_STD_DATA)['QUALITY'];
  /** A bill may be about several things of the catalogue. */
  checksSeveral: boolean;
  requests: BillRequests;
  loadBill: (projectId: Id, id: Id, type?: BillTypeCode) => Promise<BillDetail | undefined>;
  config: typeof TenantCustomConfig.qualityCustomConfig;
  /** Name of the settings that say who usually stands on a bill. */
  usualPeople: string;
  /** Those in whose name somebody may inspect, where the tenant limits them. */
  loadInspectors: () => Promise<Unit[]>;
  rights: {
    create: TypeRight;
    rectify: TypeRight;
    review: TypeRight;
    remove: (type: string, state: string, projectId?: Id) => boolean;
  };
  /** For what drawings and models are opened to see the bills on them. */
  modelPageType: PageTypeName;
  /** Names under which the pages are registered. */
  pages: {
    create: PageName;
    detail: PageName;
    followUp: PageName;
    items: PageName;
    standard: PageName;
    itemBills: PageName;
    search: PageName;
  };
  types: Partial<Record<BillTypeCode, BillTypeTexts>>;
  /** What was checked, as the cards name it. */
  subjectOf: (bill: BillInfo) => string | undefined;
  /** The word for the unit in whose name somebody inspects. */
  inspector: string;
  editTitle: string;
  /** The word for the step that began a bill. */
  ownEntry: string;
  /** States in which the title of a bill says that it is overdue. */
  overdueInTitle: readonly string[];
  /** Tenants with web forms get new bills as issues, which know themselves what they were made for. */
  sendsIssues: boolean;
  /** A new bill starts from the last one, as far as the tenant wants. */
  remembersLastBill: boolean;
  /** What a review says in place of a deadline when it sets none. */
  noDeadline: '' | null;
  /** Of a bill with these hazards; nothing where the user chooses the deadline. */
  standardDeadline?: (
    items: readonly Partial<HazardItem>[] | undefined,
    stored: Partial<BillInfo>,
  ) => SettledDeadline | undefined;
  /** A review, and a draft's card, refuse a deadline before today, as each form does that makes or changes a bill. */
  refusesPastDeadline: boolean;
  /** The user reads why the server refused a bill. */
  showsServerMessage: boolean;
}
