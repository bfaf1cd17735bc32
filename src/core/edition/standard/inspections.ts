import { isStandard, isStandardV5 } from '../../env';

/** Quality, safety, periodic and fixed-point inspections, and the construction log. */
export const inspections = {
  hasAcceptInspectionType: () => true,
  /** The list filter offers the patrols of outside firms. */
  isThirdPartyInSafetyFilter: isStandardV5,
  /** A safety form takes deadline and level from the chosen hazard items. */
  safetyForceUseStandard: () => false,
  /** Hazard statistics ask only for the type "inspection". */
  exeptAccepted: () => false,
  hasStatisticsInspectionTypeFilter: () => true,
  hasBusinessTypes: isStandard,
  isThirdPartyInQualityFilter: isStandardV5,
  /** Items of concealed acceptance come from their tree, not from the checkpoint templates. */
  userNewAcceptanceStandard: isStandard,

  isConstructLogAddSegment: () => false,
  isConstructLogAddTime: () => false,
  isConstructProblemEdit: () => false,
  isDorvamel: () => false,

  allowAllInstitutes: () => true,
  /** Who confirms may also add confirmations without the right to create. */
  disableSeasonMonthConfirm: () => false,
  enableInspectionQuestionCommit: (monthly?: boolean) => Boolean(monthly),
  getMonthlyQuarterlyWatermarkConfig: (_monthly?: boolean) => 'project_quarter_check',
  /** Questions of periodic inspections take 6 photos instead of 3. */
  isSpecialPhotoNums: () => false,
  isFixpointPageSize: () => true,
};
