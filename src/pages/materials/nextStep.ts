import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { FacilityAcceptance, FacilityInfo } from '#/services/materials';

/** The inspection by the supervisor (JLDW) and the one by the owner (JSDW). */
const ACCEPTANCE_TYPES_JLDW = 'JLDW';
const ACCEPTANCE_TYPES_JSDW = 'JSDW';

interface Step {
  text: string;
  page: PageName;
  who: 'supervisorUserId' | 'ownerUserId' | 'sendUserId' | 'creatorId';
  acceptanceType?: string;
}

const sampling = { page: 'FacilityTestPage', who: 'sendUserId' } as const;
const report: Step = { text: '报告结果', page: 'FacilityReportPage', who: 'sendUserId' };

const steps: Record<string, Step> = {
  unaccept: {
    text: '进场验收',
    page: 'FacilityAcceptancePage',
    who: 'supervisorUserId',
    acceptanceType: ACCEPTANCE_TYPES_JLDW,
  },
  unconfirm: {
    text: '验收确认',
    page: 'FacilityAcceptancePage',
    who: 'ownerUserId',
    acceptanceType: ACCEPTANCE_TYPES_JSDW,
  },
  untest: { text: '取样送检', ...sampling },
  unretest: { text: '取样复检', ...sampling },
  testing: report,
  retesting: report,
  unExitConfirm: { text: '材设退场', page: 'FacilityExitConfirmPage', who: 'creatorId' },
};

/** A delivery from its whole record, which also says who has already confirmed it. */
interface Delivery extends FacilityInfo {
  confirmedBy?: readonly (Id | undefined)[];
}

export const deliveryOf = (record: FacilityAcceptance): Delivery => {
  const { acceptanceInfo, supervisorConfirmInfo, ownerConfirmInfo, ownerConfirmInfos } = record;
  const confirmed = ownerConfirmInfos ?? (ownerConfirmInfo ? [ownerConfirmInfo] : []);
  return {
    ...acceptanceInfo,
    sendUserId: supervisorConfirmInfo?.sendUserId,
    confirmedBy: confirmed.map(({ creatorId }) => creatorId),
  };
};

/** Each owner confirms the delivery once, not only the first one in the record. */
const mayConfirmAsOwner = ({ ownerUserId, ownerUserIds, confirmedBy = [] }: Delivery): boolean => {
  if (!confirmedBy.length) return isMe(ownerUserId);
  return !confirmedBy.some((id) => isMe(id)) && (ownerUserIds?.some((id) => isMe(id)) ?? true);
};

/**
 * The step that the user is responsible for. A form that is restored after a login checks only this, because the rights
 * may not be loaded yet.
 */
export function ownStep(info: Delivery) {
  const { id, qcState = '' } = info;
  const step = steps[qcState];
  if (!step || !(step.who === 'ownerUserId' ? mayConfirmAsOwner(info) : isMe(info[step.who]))) return undefined;
  const { text, page, acceptanceType } = step;
  return { text, page, params: acceptanceType ? { id, acceptanceType } : { acceptanceId: id, qcState } };
}

/** The next step of the delivery, if the user may take it. */
export const nextStep = (info: Delivery) => {
  // The creator of a delivery needs the right to create, everyone else the right to inspect.
  const isCreators = steps[info.qcState ?? '']?.who === 'creatorId';
  const mayTake = isCreators ? predicates.isEquipmentCreate() : predicates.isEquipmentModify();
  return mayTake ? ownStep(info) : undefined;
};
