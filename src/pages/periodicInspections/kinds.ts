import { emit, ownTopic } from '#/platform/events';
import { predicates } from '#/rights/predicates';

/** In what monthly and quarterly inspections differ. */
export interface InspectionKind {
  isMonth: boolean;
  title: string;
  mayCreate: () => boolean;
  mayRectify: () => boolean;
  mayReview: () => boolean;
  /** Examines what was closed, which the quarterly ones do not know. */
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

/** Tells that a problem was found or worked on, or that an inspection was handed in. */
export const INSPECTIONS_CHANGED = ownTopic('INSPECTIONS_CHANGED');

export const inspectionsChanged = (): void => {
  emit(INSPECTIONS_CHANGED);
  emit('MY_TO_DO_LIST');
};
