import { phraseFields } from '#/bills/create';
import { toDate } from '#/core/date';
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { defaultLevels, type FlawLevel } from '#/forms/deadline/levels';
import type { RectificationValue } from '#/forms/deadline/RectificationDateView';
import { type Field, validData } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { WaterMarkManager } from '#/services/photoWatermark';
import type { PatrolSource, Topics } from './source';

const MAX_PHOTOS = 9;
const MAX_LENGTH = 255;
const LAST_DAY = '2100-02-01';

interface PhotoOptions {
  title: string;
  required?: boolean;
}

/** Photos and a video. */
export const mediaFields = (
  files: readonly MediaFile[] = [],
  videos: readonly MediaFile[] = [],
  photos: PhotoOptions,
) => [
  viewField('ImagesSelectView', {
    dataKey: 'files',
    value: files,
    props: {
      ...photos,
      showStar: photos.required,
      maxSelectedCount: MAX_PHOTOS,
      watermarkSetting: WaterMarkManager.getProjectInspectionWatermarkSetting(),
    },
    convert: (chosen) => (chosen.length ? { files: chosen } : null),
  }),
  viewField('VideosSelectView', {
    dataKey: 'videos',
    value: videos,
    props: { title: t('视频') },
    convert: (recorded) => ({ videos: recorded }),
  }),
];

export const photoFields = ({ bill }: PatrolSource, required = true): Field[] =>
  mediaFields(bill.files, bill.videos, { title: t('图片'), required });

/** Checks the length, because a text from the opening page or from a draft can exceed the limit. */
const withinLimit = (title: string, fields: Field[]): Field[] =>
  fields.map((field) => ({
    ...field,
    valid: (converted, own) =>
      String(converted?.[field.dataKey] ?? '').length > MAX_LENGTH ? title : field.valid?.(converted, own),
  }));

/** The description of the finding, with the phrases of its standard. */
export const descriptionFields = ({ bill }: PatrolSource, topics: Topics): Field[] => {
  const title = t('问题描述');
  const fields = phraseFields({
    dataKey: 'description',
    title,
    placeholder: t('{{title}}(必填项)...', { title }),
    value: bill.description,
    needed: title,
    offered: topics.DESCRIPTION,
    chosen: topics.DESCRIPTIONS,
  });
  return withinLimit(title, fields);
};

/** The required rectification, with the phrases of its standard. */
export const requirementFields = ({ bill }: PatrolSource, topics: Topics): Field[] => {
  const title = t('整改要求');
  const fields = phraseFields({
    dataKey: 'rectificationDescription',
    title,
    placeholder: title,
    value: bill.rectificationDescription,
    offered: topics.RECTIFICATIONDESCRIPTION,
    chosen: topics.RECTIFICATIONDESCRIPTIONS,
  });
  return withinLimit(title, fields);
};

interface DeadlineOptions {
  title: string;
  topics?: Topics;
  /** The dictionary that contains the levels. */
  dicKey?: string;
  /** Used if the dictionary cannot be loaded. */
  levels?: readonly FlawLevel[];
  /** False for a deadline without a level. */
  hasLevel?: boolean;
}

/** The range for deadlines, with the offset that the tenant has set. */
export const dateScope = () => {
  const { dayOffset = 0 } = TenantCustomConfig.commonCustomConfig().dateConfig;
  return { dayOffset, minDate: new Date(), maxDate: LAST_DAY };
};

/** The deadline of a draft or an interrupted form may have passed. The row then shows none, but still has it. */
export const deadlineProblem: NonNullable<Field['valid']> = (converted, field) =>
  validData(converted, field) ??
  (daysFromToday(converted?.lastRectificationDate as number) < 0 ? t('整改期限不能早于当前日期') : undefined);

/** The level of the finding, and the deadline for its rectification. */
export const deadlineField = (
  { bill }: PatrolSource,
  { title, topics, hasLevel = true, dicKey, levels = defaultLevels }: DeadlineOptions,
) =>
  viewField('RectificationDateView', {
    dataKey: 'rectificationGroup',
    value: { needRectification: true, flawLevel: bill.flawLevel, date: bill.lastRectificationDate || undefined },
    props: {
      title,
      required: true,
      showStar: true,
      stepperModel: true,
      combinationStepModel: true,
      disableFlawLevel: !hasLevel,
      FLAW_LEVEL: levels,
      dicKey,
      subKeyLevel: topics?.FLAWLEVEL,
      subKeyDate: topics?.LASTRECTIFICATIONDATE,
      configDateScope: dateScope(),
      allowClear: true,
    },
    convert: ({ date, flawLevel, level }: RectificationValue) => ({
      needRectification: true,
      // If the levels could not be loaded, use the name from the draft.
      ...(hasLevel && {
        flawLevel,
        flawLevelName: level?.name || (flawLevel === bill.flawLevel ? bill.flawLevelName : undefined),
      }),
      lastRectificationDate: toDate(date)?.getTime(),
    }),
    valid: deadlineProblem,
  });
