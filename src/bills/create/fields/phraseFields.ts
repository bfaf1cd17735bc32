import { t } from '#/core/i18n';
import type { Field } from '#/forms/engine';
import { hasStandards } from '#/forms/standards';
import { viewField } from '#/forms/viewField';
import type { FieldSource } from './source';

const MAX_LENGTH = 255;

interface TextOptions {
  dataKey: 'description' | 'rectificationDescription';
  title: string;
  placeholder: string;
  value?: string;
  /** The message if the text is missing. Undefined if it is optional. */
  needed?: string;
  /** The topics for the phrases that are offered, and for those that are chosen. */
  offered: string;
  chosen: string;
}

/** A text with standard phrases to choose from. */
export const phraseFields = ({ dataKey, title, placeholder, value, needed, offered, chosen }: TextOptions): Field[] => [
  viewField('StandardDataSelectView', {
    dataKey: `${dataKey}Phrases`,
    props: {
      title,
      showStar: !!needed,
      arrowText: t('常用描述'),
      dataSubKey: offered,
      subKey: chosen,
      disabled: !hasStandards(),
      bottomSeparator: 'none',
    },
  }),
  viewField('TextareaView', {
    dataKey,
    value,
    props: { title, placeholder, maxLength: MAX_LENGTH, dataSubKey: chosen },
    convert: (text) => ({ [dataKey]: text }),
    valid: (converted) => (String(converted?.[dataKey] ?? '').trim() ? undefined : needed),
  }),
];

interface DescriptionOptions {
  /** The settings cannot remove this field. */
  isFixed?: boolean;
}

/** The description of what was found on site. */
export const descriptionFields = ({ feature, info }: FieldSource, { isFixed }: DescriptionOptions = {}): Field[] => {
  const { enable, title, placeholder, require: isRequired } = feature.config().form.description;
  if (!enable && !isFixed) return [];
  return phraseFields({
    dataKey: 'description',
    title: title || t('现场情况描述'),
    placeholder: placeholder || (isRequired ? t('现场情况描述（必填）...') : t('现场情况描述...')),
    value: info.bill.description,
    needed: isRequired ? t('您还未填写现场情况描述！') : undefined,
    offered: feature.topics.DESCRIPTION,
    chosen: feature.topics.DESCRIPTIONS,
  });
};

/** What has to be done about the problem. */
export const requirementFields = ({ feature: { topics }, info }: FieldSource): Field[] =>
  phraseFields({
    dataKey: 'rectificationDescription',
    title: t('整改要求'),
    placeholder: t('请输入…'),
    value: info.bill.rectificationDescription,
    offered: topics.RECTIFICATIONDESCRIPTION,
    chosen: topics.RECTIFICATIONDESCRIPTIONS,
  });
