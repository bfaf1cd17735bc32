import { t } from '#/core/i18n';
/** Types of a quality or safety bill, as the server names them. */
export const TYPE_CODE_QUALITY_INSPECTION = 'inspection';
export const TYPE_CODE_QUALITY_ACCEPTANCE = 'acceptance';
export const TYPE_CODE_QUALITY_PRACTICE = 'practice';
export const TYPE_CODE_QUALITY_ACCEPTANCE_NEW = 'acceptance_new';

export const TYPE_INSPECTION = [
  TYPE_CODE_QUALITY_INSPECTION,
  TYPE_CODE_QUALITY_ACCEPTANCE,
  TYPE_CODE_QUALITY_PRACTICE,
] as const;
/** Names of the same types, in the same order. */
export const TYPE_INSPECTION_NAME = ['问题整改', '隐蔽验收', '优秀做法'] as const;
export const TYPE_SAFETY_INSPECTION_NAME = ['安全隐患', '隐蔽验收', '优秀做法'] as const;

/** The follow-up that a page creates, and the texts of the buttons that open it. */
export const CREATE_TYPE_RECTIFY = 'rectify';
export const CREATE_TYPE_REVIEW = 'review';
export const TYPE_NEW_NAME = ['整改', '复查'] as const;

/** States of graphic progress. The third one means finished. */
export const TYPE_GRAPHIC_PROGRESS_INSPECTION = [
  { code: 'UNSTARTED', name: '未开始' },
  { code: 'PROCESSING', name: '进行中' },
  { code: 'FINISHED', name: '已完成' },
] as const;

interface PatrolType {
  /** Used in the request paths. */
  code: string;
  name: string;
  title: string;
  icon: string;
}

const patrolType = (code: string, name: string, icon: string): PatrolType => ({
  code,
  name: t(name),
  title: t('编辑{{name}}', { name: t(name) }),
  icon: `icon_data_type_${icon}.png`,
});

const patrolTypes = {
  TYPE_PROJECT_INSPECTION_QUALITY: patrolType('qualityInspections', '质量巡检', 'zhi_liang'),
  TYPE_PROJECT_INSPECTION_SAFETY: patrolType('safetyInspections', '安全巡检', 'an_quan'),
  TYPE_PROJECT_INSPECTION_ENVIRONMENT: patrolType('environmentInspections', '环境巡检', 'huan_jing'),
  TYPE_PROJECT_INSPECTION_OTHER: patrolType('othersInspections', '其他巡检', 'qi_ta'),
};

/** The types of a company's patrols. */
export const TYPE_PROJECT_INSPECTION = {
  ...patrolTypes,
  findItem: <Fallback = undefined>(code: string | undefined, fallback?: Fallback): PatrolType | Fallback | undefined =>
    Object.values(patrolTypes).find((type) => type.code === code) ?? fallback,
  isQuality: (code: string) => code === patrolTypes.TYPE_PROJECT_INSPECTION_QUALITY.code,
  isSafety: (code: string) => code === patrolTypes.TYPE_PROJECT_INSPECTION_SAFETY.code,
  isEnvironment: (code: string) => code === patrolTypes.TYPE_PROJECT_INSPECTION_ENVIRONMENT.code,
  isOthers: (code: string) => code === patrolTypes.TYPE_PROJECT_INSPECTION_OTHER.code,
};
