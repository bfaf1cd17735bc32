/*
 * Passes an inspection's id and kind to the form page, together with the three category states
 * from which the form derives whether to ask for a category and which ones to offer.
 */
import { type MaybeNavigator, storage } from '#/core/session';
import type { SeasonInspectionTrace } from '#/services/periodicInspections';

/** Opens the form for a new problem of an inspection. */
export function openNewProblem(navigation: MaybeNavigator, trace: SeasonInspectionTrace, isMonth: boolean): void {
  const { id: traceId, qualityQuestionState, safetyQuestionState, otherQuestionState } = trace;
  storage.pushNext(navigation, 'SeasonInspectionProblemAddPage', {
    traceId,
    isMonth,
    qualityQuestionState,
    safetyQuestionState,
    otherQuestionState,
  });
}
