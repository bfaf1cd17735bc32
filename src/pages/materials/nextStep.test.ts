/*
 * Checks who is offered the next step of a delivery, and with which page and params. The first
 * group goes through the states with five users and different rights. The second group covers
 * deliveries with two owners, where the earlier confirmations decide who is still to act. The user
 * and the rights are mocked for each combination, because nextStep reads both at the time of the
 * call.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import { deliveryOf, nextStep } from './nextStep';

/**
 * Each role has a different person, so a step that looks at the wrong role is offered to the wrong
 * user. User 99 in the loop has no role at all.
 */
const people = { supervisorUserId: 51, ownerUserId: 31, sendUserId: 52, creatorId: 41 };

// The columns are the state, the user who may act, and the expected text, page and params. Rows
// with undefined as the user are finished states, in which nobody gets a step.
test.each([
  ['unaccept', 51, '进场验收', 'FacilityAcceptancePage', { id: 1, acceptanceType: 'JLDW' }],
  ['unconfirm', 31, '验收确认', 'FacilityAcceptancePage', { id: 1, acceptanceType: 'JSDW' }],
  ['untest', 52, '取样送检', 'FacilityTestPage', { acceptanceId: 1, qcState: 'untest' }],
  ['unretest', 52, '取样复检', 'FacilityTestPage', { acceptanceId: 1, qcState: 'unretest' }],
  ['testing', 52, '报告结果', 'FacilityReportPage', { acceptanceId: 1, qcState: 'testing' }],
  ['retesting', 52, '报告结果', 'FacilityReportPage', { acceptanceId: 1, qcState: 'retesting' }],
  ['unExitConfirm', 41, '材设退场', 'FacilityExitConfirmPage', { acceptanceId: 1, qcState: 'unExitConfirm' }],
  ['accepted', undefined, '', '', {}],
  ['tested', undefined, '', '', {}],
  ['exit', undefined, '', '', {}],
])('in state %s, one person with the right can take the next step', (qcState, who, text, page, params) => {
  const judges = jest.spyOn(predicates, 'isEquipmentModify');
  const announces = jest.spyOn(predicates, 'isEquipmentCreate');
  for (const userId of [51, 31, 52, 41, 99]) {
    // The session gives the id as a string while the delivery holds numbers, so the comparison has
    // to work across both types.
    jest.spyOn(storage, 'getMemberId').mockReturnValue(String(userId));
    const offered = (canJudge: boolean, canAnnounce: boolean) => {
      judges.mockReturnValue(canJudge);
      announces.mockReturnValue(canAnnounce);
      return nextStep({ id: 1, qcState, ...people });
    };
    expect(offered(true, true)).toEqual(userId === who ? { text, page, params } : undefined);
    // Grants just the right that does not fit the step: the creator, 41, may judge but not create,
    // and the others may create but not judge. Even the responsible user must then get nothing.
    expect(offered(who === 41, who !== 41)).toBeUndefined();
  }
});

test.each([
  ['nobody has confirmed yet', [], [31]],
  ['the first has', [31], [32]],
  ['both have', [31, 32], []],
])('each of two owners confirms a delivery once: %s', (_case, authors, waiting) => {
  jest.spyOn(predicates, 'isEquipmentModify').mockReturnValue(true);
  const record = {
    acceptanceInfo: { id: 1, qcState: 'unconfirm', ownerUserId: 31, ownerUserIds: [31, 32] },
    ownerConfirmInfos: authors.map((creatorId) => ({ creatorId })),
  };
  // Before any confirmation, the step goes to ownerUserId, here 31. After 31 has confirmed, 32 is
  // left, because 32 is among the owners and not among the authors. User 51 is no owner and must
  // never appear.
  const offered = [31, 32, 51].filter((userId) => {
    jest.spyOn(storage, 'getMemberId').mockReturnValue(String(userId));
    return nextStep(deliveryOf(record));
  });
  expect(offered).toEqual(waiting);
});
