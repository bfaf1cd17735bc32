import type { Time } from '#/core/date';
import { daysFromToday } from '#/core/days';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Field } from '#/forms/engine';
import { dayLine } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';

const MAX_TEXT = 1000;

/** A text of several lines, whose placeholder says what belongs there. */
export const longText = (dataKey: string, placeholder: string, value = ''): Field =>
  viewField('TextareaView', {
    dataKey,
    value,
    props: { placeholder, maxLength: MAX_TEXT },
    convert: (text) => ({ [dataKey]: text }),
  });

export const description = (value?: string) => longText('description', t('现场情况描述(必填项)'), value);

/** The maximum number of photos for a problem or a step. */
export const usualPhotos = (): number => (EditionConfig.isSpecialPhotoNums() ? 6 : 3);

export const photos = (isMonth: boolean, max = usualPhotos()): Field =>
  viewField('ImagesSelectView', {
    dataKey: 'files',
    value: [],
    props: {
      title: t('现场照片'),
      isTitled: true,
      maxSelectedCount: max,
      watermarkSetting: TenantCustomConfig.monthlyQuarterlyConfig(isMonth).form.watermarkConfig,
    },
    convert: (files) => ({ files }),
  });

export const video = (): Field =>
  viewField('VideosSelectView', {
    dataKey: 'videos',
    value: [],
    props: { title: t('视频'), isTitled: true },
    convert: (videos) => ({ videos }),
  });

/** The deadline for rectifying a problem. */
export const deadline = (): Field => ({
  ...dayLine('rectificationDate', {
    title: t('整改期限'),
    value: new Date(),
    sentAs: 'yyyy-MM-dd',
    configDateScope: { minDate: new Date() },
  }),
  // The deadline may have passed, because forms can stay open overnight.
  valid: (converted, { visible }) =>
    visible !== false && daysFromToday(converted?.rectificationDate as Time) < 0
      ? t('整改期限不能早于当前日期')
      : undefined,
});
