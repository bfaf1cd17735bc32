import { emit, ownTopic } from '#/platform/events';
import { predicates } from '#/rights/predicates';

/** The differences between monthly and quarterly inspections. */
export interface InspectionKind {
  isMonth: boolean;
  title: string;
  mayCreate: () => boolean;
  mayRectify: () => boolean;
  mayReview: () => boolean;
  /** Whether the user may examine closed problems. Quarterly inspections do not have this step. */
  mayExamine: () => boolean;
}

const month: InspectionKind = {
  isMonth: true,
  title: '月检问题清单',
  mayCreate: () => predicates.isCreateMonthProblem(),
  mayRectify: () => predicates.isRectifyMonthProblem(),
  mayReview: () => predicates.isReviewMonthProblem(),
  mayExamine: () => predicates.isExamineMonthProblem(),
};

const quarter: InspectionKind = {
  isMonth: false,
  title: '季检问题清单',
  mayCreate: () => predicates.isCreateSeasonProblem(),
  mayRectify: () => predicates.isRectifySeasonProblem(),
  mayReview: () => predicates.isReviewSeasonProblem(),
  mayExamine: () => false,
};

export const kindOf = (isMonth?: boolean): InspectionKind => (isMonth ? month : quarter);

/** Published when a problem was added or changed, or when an inspection was submitted. */
export const INSPECTIONS_CHANGED = ownTopic('INSPECTIONS_CHANGED');

export const inspectionsChanged = (): void => {
  emit(INSPECTIONS_CHANGED);
  emit('MY_TO_DO_LIST');
};
