import type { MeasurementStateInfo } from '#/services/measurement';

/** Resets everything that was entered about a rectification. */
export const noRectification = {
  needRectification: false,
  lastRectificationDate: null,
  constructionCompanyId: null,
  constructionCompanyName: null,
  responsibleUserId: null,
  responsibleUserName: null,
  responsibleUserTitle: null,
} satisfies Partial<MeasurementStateInfo>;
