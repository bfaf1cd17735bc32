import type { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Field } from '../../../forms/engine';
import { hasStandards } from '../../../forms/standards';
import { viewField } from '../../../forms/viewField';

/** Under which names the fields of a form tell each other about standards. */
export type StandardTopics = (typeof PSK_STD_DATA)['QUALITY'];

const MAX_LENGTH = 255;

interface TextOptions {
  dataKey: 'description' | 'rectificationDescription';
  title: string;
  placeholder: string;
  value?: string;
  /** What the user is told when the text is missing but needed. */
  needed?: string;
  /** Where the phrases to choose from are told, and where the chosen ones. */
  offered: string;
  chosen: string;
}

/** A text with standard phrases to choose from. */
const textFields = ({ dataKey, title, placeholder, value, needed, offered, chosen }: TextOptions): Field[] => [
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

interface DescriptionSettings {
  enable?: boolean;
  title?: string;
  require?: boolean;
  placeholder?: string;
}

/** What was found on site. */
export const descriptionFields = (topics: StandardTopics, settings: DescriptionSettings, value?: string): Field[] =>
  settings.enable
    ? textFields({
        dataKey: 'description',
        title: settings.title || t('现场情况描述'),
        placeholder: settings.placeholder || t('现场情况描述（必填）...'),
        value,
        needed: settings.require ? t('您还未填写现场情况描述！') : undefined,
        offered: topics.DESCRIPTION,
        chosen: topics.DESCRIPTIONS,
      })
    : [];

/** What has to be done. */
export const requirementFields = (topics: StandardTopics, value?: string): Field[] =>
  textFields({
    dataKey: 'rectificationDescription',
    title: t('整改要求'),
    placeholder: t('请输入…'),
    value,
    offered: topics.RECTIFICATIONDESCRIPTION,
    chosen: topics.RECTIFICATIONDESCRIPTIONS,
  });
