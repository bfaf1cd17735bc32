/*
 * Defines the settings for quality inspections and turns them into the configuration of the form,
 * the follow-up forms, the detail page and the list. An edition replaces single members, and the
 * builder calls them through the merged edition. Unit types pass through two steps: the builder
 * widens them if people are not limited to the project, then a range member may change the result.
 * The field helpers are exported because the safety module calls them with its own switches.
 */
import { settingText } from '#/core/settingTexts';
import { isStandard, isStandardV5 } from '../../env';
import type { filterMembers } from './filters';

/** Types of the units whose people can be chosen: "SGDW", "JLDW", "NBDW", or "ORG" for any organisation. */
type UnitTypes = string[];
/**
 * Default for the range members: it keeps the list as it is. A replacement receives the list after
 * the widening, so it must expect ['ORG'] as well as specific unit types.
 */
const sameRange = (unitTypes: UnitTypes): UnitTypes => unitTypes;

export const qualityMembers = {
  /** People are chosen from the project's companies instead of all organisations. */
  inspectionLimitUser: () => !isStandardV5(),
  // One switch for the photos of the form, the rectification and the review.
  isQualityDisableAlbumSheet: () => false,
  qualityAttachmentsConfig: () => ({
    enable: isStandardV5(),
    title: settingText('上传附件'),
    maxLength: 999,
    allowTypes: ['practice'],
  }),
  // Also decides whether a reviewer is required, see reviewersField.
  qualityMultiReview: () => false,
  qualityAssignmentUsersRange: sameRange,
  qualityResponsibleUsersRange: sameRange,
  qualitySupportersRange: sameRange,
  qualityReviewersRange: sameRange,
  qualityNotificationUsersRange: sameRange,
  qualityEditForm: isStandardV5,
  qualityIsH5: () => false,
  qualitySiteConfig: () => ({
    enable: true,
    show: true,
    title: settingText('部位'),
    require: true,
    placeholder: settingText('请选择（必填）'),
  }),
  qualitySiteExtConfig: () => ({
    enable: false,
    title: settingText('部位'),
    require: true,
    placeholder: settingText('请选择（必填）'),
  }),
  qualityFlawLevelConfig: () => [
    { name: settingText('一般'), key: 'GENERAL' },
    { name: settingText('较大'), key: 'LARGER' },
    { name: settingText('重大'), key: 'MAJOR' },
  ],
  qualityRectificationDateConfig: () => ({ isSimpleFormat: !isStandardV5() }),
};

/**
 * The filter members are included because the builder takes the list's state names from them.
 */
export type QualityMembers = typeof qualityMembers & typeof filterMembers;

interface PhotoField {
  enable: boolean;
  title: string;
  require: boolean;
  placeholder: string;
  /**
   * Left out by photoField. The main forms add it as false, while the follow-up forms leave it
   * undefined.
   */
  isV2?: boolean;
  disableAlbumSheet: boolean;
  tip?: string;
}

export const photoField = (disableAlbumSheet: boolean): PhotoField => ({
  enable: true,
  title: settingText('现场照片'),
  require: false,
  placeholder: '',
  disableAlbumSheet,
});

/** The form for a rectification or a review. */
export const followUp = (disableAlbumSheet: boolean, canAssign: boolean) => ({
  description: {
    enable: true,
    title: settingText('现场情况描述'),
    require: false,
    placeholder: settingText('现场情况描述...'),
  } as {
    enable: boolean;
    title: string;
    require: boolean;
    placeholder: string;
    /**
     * The default object has no tip. The cast only makes the optional field known to the type.
     */
    tip?: string;
  },
  images: photoField(disableAlbumSheet),
  assignment: { title: settingText('分派任务'), enable: canAssign },
});

/**
 * A reviewer is mandatory exactly when multiReview is on. With the default of false, the field may
 * stay empty.
 */
export const reviewersField = (multiReview: boolean) => ({
  title: settingText('复查人 '),
  saveLast: false,
  tip: settingText('复查人'),
  multiReview,
  require: multiReview,
});

/**
 * Needs the complete merged edition. The members are called without a check, so passing only a
 * customer's partial settings would throw at the first one missing.
 */
export function qualityConfigData(cfg: QualityMembers) {
  // Read once, so that the unit types below and limitUser in the form agree.
  const limit = cfg.inspectionLimitUser();
  // With the limit on, reviewers come from ['NBDW', 'JLDW'], with it off from ['ORG']. Supporters
  // do not go through this function and start from ['SGDW'] in both cases.
  const among = (unitTypes: UnitTypes): UnitTypes => (limit ? unitTypes : ['ORG']);
  const noAlbum = cfg.isQualityDisableAlbumSheet();
  // Tasks can always be assigned in a rectification, but in a review only if isStandard() holds.
  // That check is imported directly, so replacing isStandard in cfg does not affect it.
  return {
    title: settingText('质量检查模块'),
    form: {
      images: { ...photoField(noAlbum), isV2: false },
      attachments: cfg.qualityAttachmentsConfig(),
      description: {
        enable: true,
        title: settingText('现场情况描述'),
        require: true,
        placeholder: settingText('请输入（必填）...'),
      },
      lastRectificationDate: { saveLast: false },
      inspectionConstructionCompany: { title: settingText('责任单位 '), saveLast: false },
      inspectionResponsibleUserName: { title: settingText('责任人 '), saveLast: false },
      reviewers: reviewersField(cfg.qualityMultiReview()),
      practiceConstructionCompany: { title: settingText('表彰单位 ') },
      practiceNotifyAllConstructionDept: { title: settingText('全部施工单位 ') },
      userTypes: {
        assignmentUsers: cfg.qualityAssignmentUsersRange(among(['SGDW'])),
        responsibleUsers: cfg.qualityResponsibleUsersRange(among(['SGDW'])),
        supporters: cfg.qualitySupportersRange(['SGDW']),
        reviewers: cfg.qualityReviewersRange(among(['NBDW', 'JLDW'])),
        notificationUsers: cfg.qualityNotificationUsersRange(among(['NBDW', 'JLDW', 'SGDW'])),
      },
      edit: cfg.qualityEditForm(),
      isH5: cfg.qualityIsH5(),
      drawing: { disabled: false },
      model: { disabled: false },
      limitUser: limit,
      site: cfg.qualitySiteConfig(),
      siteExt: cfg.qualitySiteExtConfig(),
      flawLevel: cfg.qualityFlawLevelConfig(),
    },
    rectification: followUp(noAlbum, true),
    review: followUp(noAlbum, isStandard()),
    detail: {
      inspectionConstructionCompany: { title: settingText('责任单位：') },
      inspectionResponsibleUserName: { title: settingText('责任人：') },
      practiceConstructionCompany: { title: settingText('表彰单位：') },
      practiceNotifyAllConstructionDept: { title: settingText('全部施工单位 ') },
      rectificationDate: cfg.qualityRectificationDateConfig(),
    },
    list: { description: '列表配置', inspectionStates: cfg.loadQualityInspectionStates() },
  };
}
