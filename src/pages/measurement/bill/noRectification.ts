import type { MeasurementStateInfo } from '#/services/measurement';

/** Nobody has to mend anything, whatever was settled before. */
export const noRectification = {
  needRectification: false,
  lastRectificationDate: null,
  constructionCompanyId: null,
  constructionCompanyName: null,
  responsibleUserId: null,
  responsibleUserName: null,
  responsibleUserTitle: null,
} satisfies Partial<MeasurementStateInfo>;
