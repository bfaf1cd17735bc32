import type { PSK_STD_DATA } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import type { TenantCustomConfig } from '#/core/tenantConfig';
import type { StandardDeadline } from '#/forms/deadline/StandardDeadlineRow';
import type { Unit } from '#/forms/requests';
import type { PageTypeName } from '#/preview/pageTypes';
import type { BillDetail, BillInfo, BillRequests, BillTypeCode, HazardItem } from '#/services/bills';

/** The texts for a type of bill. */
export interface BillTypeTexts {
  name: string;
  /** Title of the list of these bills. */
  list: string;
  /** Title of the checked items. */
  items: string;
  /** Title of the page for a new bill. */
  create: string;
}

/** A deadline that the user cannot choose, because it follows from the checked items. */
interface SettledDeadline extends StandardDeadline {
  /** The bill already has this deadline. */
  isStored: boolean;
}

type TypeRight = (type: string) => boolean;

/**
 * Everything in which the bills of one feature differ from those of another. The shared code depends on nothing else.
 */
export interface BillFeature {
  key: 'quality' | 'safety';
  /** The topics on which the fields of a form exchange standards. */
  topics: (typeof PSK_STD_DATA)['QUALITY'];
  /** A bill can contain several items of the catalogue. */
  checksSeveral: boolean;
  requests: BillRequests;
  loadBill: (projectId: Id, id: Id, type?: BillTypeCode) => Promise<BillDetail | undefined>;
  config: typeof TenantCustomConfig.qualityCustomConfig;
  /** Name of the settings for the people who are usually named on a bill. */
  usualPeople: string;
  /** The units for which users may inspect, if the tenant limits them. */
  loadInspectors: () => Promise<Unit[]>;
  rights: {
    create: TypeRight;
    rectify: TypeRight;
    review: TypeRight;
    remove: (type: string, state: string, projectId?: Id) => boolean;
  };
  /** The purpose with which drawings and models are opened to show the bills on them. */
  modelPageType: PageTypeName;
  /** The names with which the pages are registered. */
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
  /** The checked item, as the cards show it. */
  subjectOf: (bill: BillInfo) => string | undefined;
  /** The label for the unit that inspects. */
  inspector: string;
  editTitle: string;
  /** The label for the step that created a bill. */
  ownEntry: string;
  /** The states in which the title of a bill says that it is overdue. */
  overdueInTitle: readonly string[];
  /** For tenants with web forms, new bills are sent as issues, which already contain what they were created for. */
  sendsIssues: boolean;
  /** A new bill starts with values of the last one, depending on the tenant's settings. */
  remembersLastBill: boolean;
  /** The value that a review sends if it sets no deadline. */
  noDeadline: '' | null;
  /** The deadline for a bill with these hazards. Undefined if the user chooses it. */
  standardDeadline?: (
    items: readonly Partial<HazardItem>[] | undefined,
    stored: Partial<BillInfo>,
  ) => SettledDeadline | undefined;
  /**
   * Reviews, and submitting a draft from its card, refuse a deadline in the past. The forms for new and changed bills
   * always do.
   */
  refusesPastDeadline: boolean;
  /** Shows the server's reason if it refuses a bill. */
  showsServerMessage: boolean;
}
