import { EditionConfig } from '../edition';
import { isStandardOnly } from '../env';
import { standardConfigData } from './facilityForm';

const periodicInspection = (title: string, monthly: boolean) => ({
  title,
  form: {
    enableInspectionQuestionCommit: EditionConfig.enableInspectionQuestionCommit(monthly),
    watermarkConfig: EditionConfig.getMonthlyQuarterlyWatermarkConfig(monthly),
  },
});

/** Default settings by module key, unless a tenant changes them. */
export const moduleDefaults = {
  commonConfig: () => EditionConfig.commonConfigData(EditionConfig),
  planConfig: () => EditionConfig.planConfigData(EditionConfig),
  qualityConfig: () => EditionConfig.qualityConfigData(EditionConfig),
  safetyConfig: () => EditionConfig.safetyConfigData(EditionConfig),
  facilityConfig: () => standardConfigData.facility,
  Tellan_Patrol_Record_For_Mobile: () => EditionConfig.patrolRecordConfigData(),
  Tellan_Project_Patrol_Inspection_For_Mobile: () => ({
    title: '公司巡检模块',
    list: { hasDelayFilter: true, hasAssignment: isStandardOnly() },
    form: EditionConfig.patrolInspectionFormConfigData(),
  }),
  Tellan_Monthly_Inspection_For_Mobile: () => periodicInspection('月检模块', true),
  Tellan_Quarterly_Inspection_For_Mobile: () => periodicInspection('季检模块', false),
  Tellan_Construction_Log_For_Mobile: () => EditionConfig.constructionLogConfigData(),
  Tellan_Gallery_For_Mobile: () => EditionConfig.galleryConfig(),
  Tellan_Local_Photo: () => EditionConfig.localGalleryConfig(),
  Tellan_Staff_Sign_In_For_Mobile: () => EditionConfig.signInConfig(),
};

type ModuleDefaults = typeof moduleDefaults;
export type ModuleKey = keyof ModuleDefaults;

/**
 * The settings of a module, possibly changed by a tenant. A tenant replaces whole entries of a section, so any field of
 * an entry may be missing.
 */
export type ModuleConfig<Key extends ModuleKey> = {
  [Field in keyof ReturnType<ModuleDefaults[Key]>]: Section<ReturnType<ModuleDefaults[Key]>[Field]>;
};
type Section<Value> = Value extends object ? { [Entry in keyof Value]: Entries<Value[Entry]> } : Value;
type Entries<Value> = Value extends readonly unknown[] ? Value : Value extends object ? Partial<Value> : Value;
