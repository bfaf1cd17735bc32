/*
 * Gathers the watermark functions into one object and spreads the module codes into it, so callers
 * can write `WaterMarkManager.CODE_QUALITY_FORM`. The getters for single modules read the locally
 * kept settings and send no request. `updateWatermarkSetting` and `updateAddressAndWeather` renew
 * what is kept, so they have to run before current values can be read. The lines themselves come
 * from `watermarkRows`, which is exported beside the object.
 */
import { injectWatermarkSettings } from './injectWatermarkSettings';
import { getLocalWatermarkSettingInfo, updateWatermarkSetting, watermarkContents } from './settings';
import { updateAddressAndWeather } from './surroundings';

export { type WatermarkData, type WatermarkRow, watermarkRows } from './rows';
export type { WatermarkSettingsRecord } from './settings';

/** The modules whose photos can have a watermark. The server may have more. */
const codes = {
  CODE_QUALITY_INSPECTION: 'quality_inspection',
  CODE_QUALITY_PRACTICE: 'quality_practice',
  CODE_QUALITY_ACCEPTANCE: 'quality_acceptance',
  CODE_QUALITY_MEASUREMENT: 'measurement',
  CODE_QUALITY_FACILITY: 'facility',
  CODE_QUALITY_FORM: 'inspection_form',
  CODE_QUALITY_SAMPLE: 'sample_project_acceptance',
  CODE_SAFETY_INSPECTION: 'safety_inspection',
  CODE_SAFETY_PRACTICE: 'safety_practice',
  CODE_SAFETY_FIXPOINT: 'fixed_point_inspection',
  CODE_PROGRESS_GRAPHIC: 'graphic_progress',
  CODE_PROGRESS_PROGRESS: 'progress',
  CODE_PROJECT_INSPECTION: 'project_inspection',
  CODE_PROJECT_SEASON: 'project_quarter_check',
  CODE_PROJECT_CONSTRUCT_LOG: 'construction_log',
} as const;

/**
 * Returns a function, so that the settings are looked up at each call. Reading them once when the
 * module loads would miss later updates and changes of tenant.
 */
const settingOf = (code: keyof typeof codes) => () => getLocalWatermarkSettingInfo(codes[code]);

/**
 * The types with a code of their own. A missing or different type falls back to the inspection:
 * `acceptance` gives `quality_acceptance`, but `other` gives `quality_inspection`.
 */
const qualityTypes: Record<string, string> = {
  practice: codes.CODE_QUALITY_PRACTICE,
  acceptance: codes.CODE_QUALITY_ACCEPTANCE,
};

/** Decides which photos carry a watermark and what it says. */
export const WaterMarkManager = {
  ...codes,
  getLocalWatermarkSettingInfo,
  watermarkContents,
  updateWatermarkSetting,
  updateAddressAndWeather,
  injectWatermarkSettings,
  getQualityInspectionWatermarkSetting: settingOf('CODE_QUALITY_INSPECTION'),
  getQualityPracticeWatermarkSetting: settingOf('CODE_QUALITY_PRACTICE'),
  getQualityAcceptanceWatermarkSetting: settingOf('CODE_QUALITY_ACCEPTANCE'),
  getQualityMeasurementWatermarkSetting: settingOf('CODE_QUALITY_MEASUREMENT'),
  getQualityFacilityWatermarkSetting: settingOf('CODE_QUALITY_FACILITY'),
  getQualityFormWatermarkSetting: settingOf('CODE_QUALITY_FORM'),
  getQualitySampleWatermarkSetting: settingOf('CODE_QUALITY_SAMPLE'),
  getSafetyInspectionWatermarkSetting: settingOf('CODE_SAFETY_INSPECTION'),
  getSafetyPracticeWatermarkSetting: settingOf('CODE_SAFETY_PRACTICE'),
  getSafetyFixpointWatermarkSetting: settingOf('CODE_SAFETY_FIXPOINT'),
  getProgressGraphicWatermarkSetting: settingOf('CODE_PROGRESS_GRAPHIC'),
  getProgressWatermarkSetting: settingOf('CODE_PROGRESS_PROGRESS'),
  getProjectInspectionWatermarkSetting: settingOf('CODE_PROJECT_INSPECTION'),
  getSeasonWatermarkSetting: settingOf('CODE_PROJECT_SEASON'),
  getConstructLogWatermarkSetting: settingOf('CODE_PROJECT_CONSTRUCT_LOG'),
  /** By the type of a quality or safety bill. */
  getQualityWatermarkSettingByType: (type?: string) =>
    getLocalWatermarkSettingInfo(qualityTypes[type ?? ''] ?? codes.CODE_QUALITY_INSPECTION),
  // Only `practice` is told apart here. Unlike for quality, `acceptance` counts as an inspection.
  getSafetyWatermarkSettingByType: (type?: string) =>
    getLocalWatermarkSettingInfo(type === 'practice' ? codes.CODE_SAFETY_PRACTICE : codes.CODE_SAFETY_INSPECTION),
};
