import type { Id } from '#/core/ids';
import type { TenantCustomConfig } from '#/core/tenantConfig';
import type { BillDetail, BillInfo, BillRequests, BillTypeCode } from '#/services/bills';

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

type TypeRight = (type: string, projectId?: Id) => boolean;

/** Everything in which the bills of one feature differ from those of another; the shared pieces ask for nothing else. */
export interface BillFeature {
  key: 'quality' | 'safety';
  requests: BillRequests;
  loadBill: (projectId: Id, id: Id, type?: BillTypeCode) => Promise<BillDetail | undefined>;
  config: typeof TenantCustomConfig.qualityCustomConfig;
  /** Name of the settings that say who usually stands on a bill. */
  defaultPeople: string;
  rights: {
    create: TypeRight;
    rectify: TypeRight;
    review: TypeRight;
    remove: (type: string, state: string, projectId?: Id) => boolean;
  };
  /** Names under which the pages are registered. */
  pages: {
    create: string;
    detail: string;
    followUp: string;
    items: string;
    standard: string;
    itemBills: string;
    search: string;
  };
  types: Partial<Record<BillTypeCode, BillTypeTexts>>;
  /** What was checked, as the cards name it. */
  subjectOf: (bill: BillInfo) => string | undefined;
  editTitle: string;
  /** The word for the step that began a bill. */
  ownEntry: string;
  /** States in which the title of a bill says that it is overdue. */
  overdueInTitle: readonly string[];
  /** A new bill starts from the last one, as far as the tenant wants. */
  remembersLastBill: boolean;
  /** The user reads why the server refused a bill. */
  showsServerMessage: boolean;
  /** Who has a rectification or a review to show elsewhere. */
  eventsAfterFollowUp: readonly string[];
}
