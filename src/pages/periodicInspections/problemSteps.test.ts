/*
 * Checks to whom dueStep offers a step and when isNotSubmitted holds. Each case changes a few
 * fields of one shared problem, then become mocks the stored identity and the rights of each user
 * in turn, and the names that are offered a step are compared with the expected ones. The rules
 * themselves run unmocked.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import type { SeasonInspectionQuestion } from '#/services/periodicInspections';
import { kindOf } from './kinds';
import { dueStep, isNotSubmitted } from './problemSteps';

/** Users, each with a member id, the role of their firm, and their rights. */
const people = {
  contractor: { id: '41', firm: 21, unit: 'isSGDW', rights: ['isRectify'] },
  'another contractor': { id: '42', firm: 29, unit: 'isSGDW', rights: ['isRectify'] },
  'contractor without the right': { id: '43', firm: 21, unit: 'isSGDW', rights: [] },
  supervisor: { id: '51', firm: 22, unit: 'isJLDW', rights: ['isReview', 'isRectify'] },
  owner: { id: '31', firm: 23, unit: 'isJSDW', rights: ['isCreate'] },
  examiner: { id: '3001', firm: 701, unit: 'isJSDW', rights: ['isCreate', 'isReview', 'isExamine'] },
} as const;

/**
 * The names keep the order of people, and toEqual compares order too, so the expected names in the
 * table must follow it.
 */
const everybody = Object.keys(people) as (keyof typeof people)[];

/**
 * Sets the false values as well as the true ones. The mocks outlast a call, so a role or right
 * left out here would carry over from the user before.
 */
const become = (name: keyof typeof people) => {
  const { id, firm, unit, rights } = people[name];
  jest.spyOn(storage, 'getMemberId').mockReturnValue(id);
  jest.spyOn(storage, 'getMyCorperationId').mockReturnValue(firm);
  for (const part of ['isSGDW', 'isJLDW', 'isJSDW'] as const) jest.spyOn(storage, part).mockReturnValue(part === unit);
  for (const kind of ['Month', 'Season'] as const) {
    for (const right of ['isRectify', 'isReview', 'isCreate'] as const) {
      const isHeld = (rights as readonly string[]).includes(right);
      jest.spyOn(predicates, `${right}${kind}Problem`).mockReturnValue(isHeld);
    }
  }
  // Only the monthly right to examine is mocked, and the case of a problem closed in a quarter
  // expects nobody.
  jest.spyOn(predicates, 'isExamineMonthProblem').mockReturnValue((rights as readonly string[]).includes('isExamine'));
};

/**
 * As it stands, this problem is the contractor's to rectify: its category is committed and firm 21
 * is responsible. The other contractor belongs to firm 29 and is left out.
 */
const problem: SeasonInspectionQuestion = {
  id: 1,
  traceId: 2,
  state: 'UNRECTIFIED',
  instituteCode: 'V2_Construction_Dept',
  responsibleCompanyId: 21,
  confirmUserId: 31,
  examineUserId: 3001,
  questionCategory: 'QUALITY',
  questionCategoryState: 'COMMITTED',
};
/**
 * A closed problem waits for a step only with this procedureType, so a later case clears it to
 * show an examined one.
 */
const closed = { state: 'CLOSED', procedureType: 'NORMALUNEXAMINED' };

/**
 * A case that omits the last two values is monthly and belongs to an inspection not submitted as a
 * whole.
 */
type Case = [what: string, changes: object, who: string[], isMonth?: boolean, isCommitted?: boolean];

// If a problem has a category, the state of that category decides whether work may start: the
// second case expects nobody although isCommitted is true. With an empty category isCommitted
// decides, as the two older inspections show.
test.each<Case>([
  ['to be rectified', {}, ['contractor']],
  ['whose category is not committed yet', { questionCategoryState: 'UNCOMMITTED' }, [], true, true],
  ['of an older inspection that is not committed yet', { questionCategory: '' }, [], false, false],
  ['of an older inspection', { questionCategory: '' }, ['contractor'], false, true],
  ['without a responsible firm', { responsibleCompanyId: null }, ['contractor', 'another contractor']],
  ['of the supervisor', { instituteCode: 'Supervision_Dept', responsibleCompanyId: 22 }, ['supervisor']],
  ['to be reviewed', { state: 'UNREVIEWED' }, ['supervisor', 'examiner']],
  ['of the supervisor, to be reviewed', { state: 'UNREVIEWED', instituteCode: 'V2_Supervision_Dept' }, ['examiner']],
  ['to be confirmed', { state: 'UNCONFIRMED' }, ['owner']],
  ['to be confirmed by a user without the right', { state: 'UNCONFIRMED', confirmUserId: 41 }, []],
  ['closed', closed, ['examiner']],
  ['closed and examined', { ...closed, procedureType: '' }, []],
  ['closed in a quarter', closed, [], false, true],
  ['to be checked again', { state: 'UNRECHECK' }, ['examiner']],
  ['to be checked again by another user', { state: 'UNRECHECK', examineUserId: 31 }, []],
  ['rejected', { state: 'REJECT' }, []],
])('a problem %s waits for the right people', (_what, changes, who, isMonth = true, isCommitted = false) => {
  const isOffered = (name: keyof typeof people) => {
    become(name);
    return !!dueStep({ ...problem, ...changes }, { projectId: 2001, kind: kindOf(isMonth), isCommitted });
  };
  expect(everybody.filter(isOffered)).toEqual(who);
});

// ARCHIVED counts as submitted here, although mayWork accepts only COMMITTED.
test.each([
  ['UNCOMMITTED', true],
  ['COMMITTED', false],
  ['ARCHIVED', false],
])('a problem whose category is %s is shown as not submitted: %s', (questionCategoryState, isShown) => {
  const view = { projectId: 2001, kind: kindOf(true), isCommitted: false };
  expect(isNotSubmitted({ ...problem, questionCategoryState }, view)).toBe(isShown);
});
