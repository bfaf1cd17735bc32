/*
 * Builds the wording of the album pages from counts, limits, byte sizes and ready-made fragments;
 * a zero leaves the number out of the title and the button, and empties the size text.
 */
import { formatDataSize } from '#/core/constants';
import { t } from '#/core/i18n';
import { inBrackets } from '#/core/punctuation';

/** Limits above this number are not shown. */
const NAMED_LIMIT = 99;

/** Texts of both albums. */
export const galleryTexts = {
  GALLERY_TITLE: (count: number, name = t('相册')) => (count ? name + inBrackets(count) : name),
  GALLERY_TIP_MAX_COUNT: (max: number) => t('您最多只能选择{{max}}张照片', { max }),
  GALLERY_TITLE_SENT_BUTTON: (count: number, max: number) => {
    if (!count) return t('确定');
    // With 3 of 9 photos chosen the label ends in "3 / 9"; with a limit of 100 it ends in just
    // "3".
    return `${t('确定')} ${count}${max > NAMED_LIMIT ? '' : ` / ${max}`}`;
  },
  GALLERY_TITLE_ORIGIN_SIZE: (bytes: number) => (bytes ? `${t('共')}${formatDataSize(bytes)}` : ''),
  GALLERY_CLOUD_TITLE_PROGRESS: (progress: string) => `${t('相册同步中')} ${progress}`,
  GALLERY_CLOUD_LOCAL_COUNT: (count: number) => t('有{{count}}张照片未同步到云，', { count }),
  GALLERY_LIMIT_TIP: (tip: string) => t('—— 仅保留最近{{tip}}照片 ——', { tip }),
};
