/*
 * Checks for each step of a sample who is offered an evaluation, and with which page and
 * evaluation id. Every case runs for four users, first with all rights and then with none, so both
 * the naming and the right are shown to be needed.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import { sampleStep } from './sampleStep';

/**
 * User 51 at three stages: not evaluated, saved without a pass, and passed. Only the last one ends
 * the reviewer's turn.
 */
const open = { userId: 51 };
const saved = { userId: 51, evaluationId: 7, passed: false };
const passed = { userId: 51, evaluationId: 7, passed: true };
const people = { constructionUserId: 41, responsibleUserId: 31, finalEvaluationId: 9 };
/**
 * User 52 comes first, so the search has to go past a reviewer who is someone else.
 */
const review = { nextStep: 'REVIEWER', reviewers: [{ userId: 52 }, open] };
const final = { nextStep: 'RESPONSIBLE', reviewerEvaluationComplete: true };

test.each([
  ['SELF', { nextStep: 'SELF' }, 41, 'SelfEvaluationPage', undefined],
  ['REVIEWER', review, 51, 'EvaluationPage', undefined],
  ['REVIEWER, saved', { ...review, reviewers: [saved] }, 51, 'EvaluationPage', 7],
  ['REVIEWER, passed', { ...review, reviewers: [passed] }, undefined, '', undefined],
  ['REVIEWER, complete', { ...review, reviewerEvaluationComplete: true }, undefined, '', undefined],
  ['RESPONSIBLE', final, 31, 'EvaluationPage', 9],
  ['RESPONSIBLE, reviews missing', { nextStep: 'RESPONSIBLE' }, undefined, '', undefined],
  ['PASSED', { nextStep: 'PASSED' }, undefined, '', undefined],
])('a sample at step %s waits for the one named person, who also needs the right', (_step, changes, who, page, id) => {
  const rights = ['isSelfEvaluation', 'isEvaluation', 'isFinalEvaluation'] as const;
  // User 99 is named nowhere in the sample. The member id is mocked as text while the sample holds
  // numbers, so the comparison must bridge the two.
  for (const userId of [41, 51, 31, 99]) {
    jest.spyOn(storage, 'getMemberId').mockReturnValue(String(userId));
    const offered = (holds: boolean) => {
      for (const right of rights) jest.spyOn(predicates, right).mockReturnValue(holds);
      return sampleStep({ id: 1, ...people, ...changes });
    };
    const step = offered(true);
    // No step reads as two undefined values. In the case "REVIEWER, saved", user 51 must get
    // `EvaluationPage` with 7, and the other three get nothing.
    expect([step?.page, step?.params.evaluationId]).toEqual(userId === who ? [page, id] : [undefined, undefined]);
    expect(offered(false)).toBeUndefined();
  }
});
