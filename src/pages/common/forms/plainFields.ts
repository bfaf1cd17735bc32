/*
 * Ready-made form fields: a spacer, and a text whose length limit and required mark go both to its
 * view and to its check.
 */
import { t } from '#/core/i18n';
import type { Field } from './engine';
import { viewField } from './viewField';

/** Sets groups of fields apart. */
export const gap: Field = { dataKey: '', type: 'View', props: { style: { height: 10 } } };

const MAX_LENGTH = 255;

interface TextOptions {
  title: string;
  value?: string;
  required?: boolean;
}

/** A text of several lines without standard phrases. */
export const plainText = (dataKey: string, { title, value, required = false }: TextOptions): Field =>
  viewField('TextareaView', {
    dataKey,
    value,
    props: {
      title,
      placeholder: required ? `${title}(${t('必填项')})...` : title,
      maxLength: MAX_LENGTH,
      required,
      showStar: required,
    },
    // Trimming turns a text of blanks into an empty one, which a required field then refuses.
    convert: (text) => ({ [dataKey]: text.trim() }),
    valid: (converted) => {
      const { length } = String(converted?.[dataKey] ?? '');
      // The title marks a faulty field, undefined a good one: 255 characters pass, 256 don't, and
      // an empty text passes unless required.
      return length > MAX_LENGTH || (required && !length) ? title : undefined;
    },
  });
