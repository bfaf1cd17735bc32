import type { Id } from '#/core/ids';
import {
  getQuestionCategoryList,
  type QuestionCategory,
  type SeasonInspectionTrace,
} from '#/services/periodicInspections';

export type CategoryStates = Pick<
  SeasonInspectionTrace,
  'qualityQuestionState' | 'safetyQuestionState' | 'otherQuestionState'
>;

const stateOf: Record<string, (trace: CategoryStates) => string | undefined> = {
  QUALITY: (trace) => trace.qualityQuestionState,
  SAFETY: (trace) => trace.safetyQuestionState,
  OTHER: (trace) => trace.otherQuestionState,
};

/** In newer inspections, the problems are submitted category by category. */
export const hasCategories = ({ qualityQuestionState }: CategoryStates): boolean => !!qualityQuestionState;

const isOpen = (trace: CategoryStates, code: string): boolean => stateOf[code]?.(trace) === 'UNCOMMITTED';

/** Whether problems can still be added to an inspection. */
export const acceptsProblems = (trace: CategoryStates & { state?: string }): boolean =>
  hasCategories(trace) ? Object.keys(stateOf).some((code) => isOpen(trace, code)) : trace.state === 'UNCOMMITTED';

/** The categories to which problems can still be added. */
export async function loadOpenCategories(
  trace: CategoryStates,
  place: { traceId: Id; isMonth: boolean },
): Promise<QuestionCategory[]> {
  const all = await getQuestionCategoryList(place);
  return all.filter(({ code }) => isOpen(trace, code));
}
