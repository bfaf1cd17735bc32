import { t } from '#/core/i18n';
import { isStandard, isStandardV5 } from '../../env';
import type { EditionMembers } from '../members';

/** Unit types whose people may be chosen: "SGDW", "JLDW", "NBDW", or "ORG" for any organisation. */
type UnitTypes = string[];
const sameRange = (unitTypes: UnitTypes): UnitTypes => unitTypes;

export const qualityMembers = {
  /** People are chosen among the project's firms instead of all organisations. */
  inspectionLimitUser: () => !isStandardV5(),
  isQualityDisableAlbumSheet: () => false,
  qualityAttachmentsConfig: () => ({
    enable: isStandardV5(),
    title: t('上传附件'),
    maxLength: 999,
    allowTypes: ['practice'],
  }),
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
    title: t('部位'),
    require: true,
    placeholder: t('请选择（必填）'),
  }),
  qualitySiteExtConfig: () => ({ enable: false, title: t('部位'), require: true, placeholder: t('请选择（必填）') }),
  qualityFlawLevelConfig: () => [
    { name: t('一般'), key: 'GENERAL' },
    { name: t('较大'), key: 'LARGER' },
    { name: t('重大'), key: 'MAJOR' },
  ],
  qualityRectificationDateConfig: () => ({ isSimpleFormat: !isStandardV5() }),
};

interface PhotoField {
  enable: boolean;
  title: string;
  require: boolean;
  placeholder: string;
  isV2?: boolean;
  disableAlbumSheet: boolean;
  tip?: string;
}

export const photoField = (disableAlbumSheet: boolean): PhotoField => ({
  enable: true,
  title: t('现场照片'),
  require: false,
  placeholder: '',
  disableAlbumSheet,
});

/** The form of a rectification or a review. */
export const followUp = (disableAlbumSheet: boolean, canAssign: boolean) => ({
  description: { enable: true, title: t('现场情况描述'), require: false, placeholder: t('现场情况描述...') } as {
    enable: boolean;
    title: string;
    require: boolean;
    placeholder: string;
    tip?: string;
  },
  images: photoField(disableAlbumSheet),
  assignment: { title: t('分派任务'), enable: canAssign },
});

export const reviewersField = (multiReview: boolean) => ({
  title: t('复查人 '),
  saveLast: false,
  tip: t('复查人'),
  multiReview,
  require: multiReview,
});

export function qualityConfigData(cfg: EditionMembers) {
  const limit = cfg.inspectionLimitUser();
  const among = (unitTypes: UnitTypes): UnitTypes => (limit ? unitTypes : ['ORG']);
  const noAlbum = cfg.isQualityDisableAlbumSheet();
  return {
    title: t('质量检查模块'),
    form: {
      images: { ...photoField(noAlbum), isV2: false },
      attachments: cfg.qualityAttachmentsConfig(),
      description: { enable: true, title: t('现场情况描述'), require: true, placeholder: t('请输入（必填）...') },
      lastRectificationDate: { saveLast: false },
      inspectionConstructionCompany: { title: t('责任单位 '), saveLast: false },
      inspectionResponsibleUserName: { title: t('责任人 '), saveLast: false },
      reviewers: reviewersField(cfg.qualityMultiReview()),
      practiceConstructionCompany: { title: t('表彰单位 ') },
      practiceNotifyAllConstructionDept: { title: t('全部施工单位 ') },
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
      inspectionConstructionCompany: { title: t('责任单位：') },
      inspectionResponsibleUserName: { title: t('责任人：') },
      practiceConstructionCompany: { title: t('表彰单位：') },
      practiceNotifyAllConstructionDept: { title: t('全部施工单位 ') },
      rectificationDate: cfg.qualityRectificationDateConfig(),
    },
    list: { description: '列表配置', inspectionStates: cfg.loadQualityInspectionStates() },
  };
}
