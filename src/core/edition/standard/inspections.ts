import { isStandard, isStandardV5 } from '../../env';

/** Quality, safety, periodic and fixed-point inspections, and the construction log. */
export const inspections = {
  hasAcceptInspectionType: () => true,
  /** The list's filter includes patrols by outside companies. */
  isThirdPartyInSafetyFilter: isStandardV5,
  /** A safety form takes its deadline and level from the selected hazard items. */
  safetyForceUseStandard: () => false,
  /** Hazard statistics request only the type "inspection". */
  exeptAccepted: () => false,
  hasStatisticsInspectionTypeFilter: () => true,
  hasBusinessTypes: isStandard,
  isThirdPartyInQualityFilter: isStandardV5,
  /** Items of concealed acceptance come from their own tree, not from the checkpoint templates. */
  userNewAcceptanceStandard: isStandard,

  isConstructLogAddSegment: () => false,
  isConstructLogAddTime: () => false,
  isConstructProblemEdit: () => false,
  isDorvamel: () => false,

  allowAllInstitutes: () => true,
  /** Users who confirm may also add confirmations without the right to create them. */
  disableSeasonMonthConfirm: () => false,
  enableInspectionQuestionCommit: (monthly?: boolean) => Boolean(monthly),
  getMonthlyQuarterlyWatermarkConfig: (_monthly?: boolean) => 'project_quarter_check',
  /** Questions of periodic inspections allow 6 photos instead of 3. */
  isSpecialPhotoNums: () => false,
  isFixpointPageSize: () => true,
};
