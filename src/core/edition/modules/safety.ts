/*
 * Derives the safety configuration from the quality one. Whatever is not set again here keeps its
 * quality value, so a customer's change to, say, the site field of quality applies to safety too.
 */
import { settingText } from '#/core/settingTexts';
import { isStandard } from '../../env';
import { followUp, photoField, type QualityMembers, qualityConfigData, reviewersField } from './quality';

export const safetyMembers = {
  isSafetyDisableAlbumSheet: () => false,
  safetyMultiReview: () => false,
};

/** The same as for quality inspections, except for photos, reviewers and list. */
export function safetyConfigData(cfg: typeof safetyMembers & QualityMembers) {
  const quality = qualityConfigData(cfg);
  const noAlbum = cfg.isSafetyDisableAlbumSheet();
  // Later keys win, so both spreads must come first. The form needs its own, since the outer
  // spread is shallow.
  return {
    ...quality,
    title: settingText('安全检查模块'),
    form: {
      ...quality.form,
      reviewers: reviewersField(cfg.safetyMultiReview()),
      images: { ...photoField(noAlbum), isV2: false },
    },
    rectification: followUp(noAlbum, true),
    review: followUp(noAlbum, isStandard()),
    list: {
      description: '列表配置',
      filterState: cfg.loadSafetyInspectionFilterItem(),
      inspectionStates: cfg.loadSafetyInspectionStates(),
    },
  };
}
