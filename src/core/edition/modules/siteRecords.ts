/*
 * Returns the settings for records made on site. Unlike the quality or plan settings, these are
 * finished configurations that no builder assembles, so a customer's replacement has to supply the
 * entire object.
 */
import { isStandardV5 } from '../../env';

interface ClockInPhoto {
  enable: boolean;
  tip: string;
  watermarkCode?: string;
  needEdit?: boolean;
  isCameraBack?: boolean;
}

/** A tab in the question list of periodic inspections. */
const questionTab = (name: string, key: unknown, state: unknown) => ({ name, key, state, color: '#979797' });

/** Clock-in, patrols, periodic inspections and the construction log. */
export const siteRecordMembers = {
  // The title is optional, and a replacement without one gets no default. Both kinds of photo have
  // to be present, even if they are disabled.
  signInConfig: (): { title?: string; picture: ClockInPhoto; face: ClockInPhoto } => ({
    title: '项目打卡模块',
    picture: { enable: false, tip: '您即将进行自拍打卡，APP将获取您的人脸信息，同意继续' },
    face: { enable: false, tip: '您即将进行人脸识别打卡，APP将获取您的人脸信息，同意继续' },
  }),
  patrolRecordConfigData: () => ({
    title: '定点巡视模块',
    list: {
      hasOverdueState: false,
      hasFilterState: true,
      hasAssignment: true,
      hasTempCreate: true,
      hasQrScan: false,
    },
  }),
  // The two flags are always opposites: under isStandardV5() the standards are forced and people
  // are not limited, otherwise the reverse.
  patrolInspectionFormConfigData: () => ({ forceUseStandard: isStandardV5(), limitUser: !isStandardV5() }),
  /** `limitDay`: number of days after which a submitted log can no longer be edited, or 0 for no limit. */
  constructionLogConfigData: (): {
    title?: string;
    description?: string;
    form: { editLog: boolean; limitDay: number };
  } => ({
    title: '施工日志模块',
    form: { editLog: false, limitDay: 0 },
  }),
  // Keys and states come from the caller's tables, and a name missing there gives undefined, not
  // an error. Only the first and last tabs have fixed states, '' and 'filter'.
  loadMonthBarList: (questionTypes: Record<string, unknown>, keys: Record<string, unknown>) => [
    questionTab('全部', keys.UPDATE_KEY_ALL, ''),
    questionTab('待整改', keys.UPDATE_KEY_UNRECTIFIED, questionTypes.SEASON_INSPECTION_QUESTION_TYPE_RECTION),
    questionTab('待复查', keys.UPDATE_KEY_UNREVIEWED, questionTypes.SEASON_INSPECTION_QUESTION_TYPE_REVIEW),
    questionTab('待确认', keys.UPDATE_KEY_UNCONFIRM, questionTypes.SEASON_INSPECTION_QUESTION_TYPE_CONFIRM),
    questionTab('已关闭', keys.UPDATE_KEY_CLOSED, questionTypes.SEASON_INSPECTION_QUESTION_TYPE_CLOSED),
    questionTab('筛选', keys.UPDATE_KEY_FILTER, 'filter'),
  ],
};
