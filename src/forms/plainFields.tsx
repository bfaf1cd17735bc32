import type { ComponentProps } from 'react';
import { Keyboard } from 'react-native';
import { formatDate, type Time } from '#/core/date';
import { t } from '#/core/i18n';
import { withPoint } from '#/core/punctuation';
import { QRNDatePicker } from '#/widgets/dates/QRNDatePicker';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { InputListRow } from '#/widgets/rows/InputListRow';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';
import type { Field, Values } from './engine';
import { DetailLinkRow } from './rows/DetailLinkRow';
import { viewField } from './viewField';

/** Empty space between two groups of fields. */
export const gap: Field = { dataKey: '', type: 'View', props: { style: { height: 10 } } };

/** Makes a field required, with its own error message. */
export const needed = (field: Field, message: string): Field => ({
  ...field,
  props: { ...field.props, showStar: true },
  valid: (converted, own) => {
    const value = converted?.[field.dataKey];
    const isThere = Array.isArray(value) ? value.length > 0 : !!value;
    return isThere ? field.valid?.(converted, own) : message;
  },
});

const MAX_LENGTH = 255;

interface TextOptions {
  title: string;
  value?: string;
  required?: boolean;
}

interface LineOptions
  extends TextOptions,
    Pick<
      ComponentProps<typeof InputListRow>,
      'placeholder' | 'maxLength' | 'keyboardType' | 'extraText' | 'editable' | 'autoFocus' | 'asTyped'
    > {
  /** Returns an error message for the entered text. */
  check?: (text: string) => string | undefined;
}

/** A title and a text of one line. */
export const textLine = (dataKey: string, { title, value, required = false, check, ...row }: LineOptions): Field => ({
  dataKey,
  value,
  props: { title, required },
  render: (field, change) => (
    <RequiredStarView showStar={required}>
      <InputListRow
        placeholder={required ? t('必填项') : t('请输入')}
        {...row}
        title={title}
        // Stored records may contain numbers, which text fields on phones don't show.
        content={String(field.value ?? '')}
        bottomSeparator="indent"
        onChangeText={(text) => change(text)}
      />
    </RequiredStarView>
  ),
  convert: (value) => {
    const text = String(value ?? '').trim();
    return { [dataKey]: row.keyboardType === 'decimal-pad' ? withPoint(text) : text };
  },
  valid: (converted) => {
    const text = String(converted?.[dataKey] ?? '');
    return text ? check?.(text) : required ? title : undefined;
  },
});

interface DayOptions
  extends Omit<TextOptions, 'value'>,
    Pick<ComponentProps<typeof QRNDatePicker>, 'dateType' | 'timeType' | 'disabled' | 'configDateScope' | 'canClear'> {
  value?: Time;
  /** Date format of the submitted value. Without it, the time is sent in milliseconds. */
  sentAs?: string;
}

/** A title and a date or time. */
export const dayLine = (dataKey: string, { title, value, required, sentAs, ...picker }: DayOptions): Field => ({
  dataKey,
  value,
  props: { title, required },
  render: (field, change) => (
    <RequiredStarView showStar={required}>
      <QRNDatePicker
        {...picker}
        title={title}
        date={field.value as Time}
        showDefaultDate={false}
        placeHolder={required ? t('必填项') : t('请选择')}
        // Report an empty text instead of undefined, which would keep the stored date.
        onDateChange={(date) => change(date?.getTime() ?? '')}
      />
    </RequiredStarView>
  ),
  convert: (day) => ({ [dataKey]: (day && sentAs ? formatDate(day as Time, sentAs) : day) || null }),
});

interface PageOptions<Value> extends Omit<TextOptions, 'value'> {
  value?: Value;
  nameOf: (value: Value) => string | undefined;
  /** Opens the page. */
  open: (chosen: Value | undefined, onChoose: (value: Value) => void) => void;
  convert: (value: Value) => Values;
}

/** A title and a value that the user chooses on a page of its own. */
export const pageLine = <Value,>(dataKey: string, options: PageOptions<Value>): Field => {
  const { title, value, required, nameOf, open, convert } = options;
  return {
    dataKey,
    value,
    render: (field, change) => {
      const chosen = field.value as Value | undefined;
      const choose = () => {
        Keyboard.dismiss();
        open(chosen, (next) => change(next, true));
      };
      return (
        <DetailLinkRow
          title={title}
          content={chosen && nameOf(chosen)}
          placeholder={required ? t('必填项') : t('请选择')}
          showStar={required}
          bottomSeparator="indent"
          onPress={choose}
        />
      );
    },
    convert: (chosen) => convert(chosen as Value),
  };
};

/** A title and a switch. */
export const switchLine = (dataKey: string, { title, value = false }: { title: string; value?: boolean }): Field => ({
  dataKey,
  value,
  props: { title },
  render: (field, change) => (
    <ListRowSwitchItem
      title={title}
      switchValue={!!field.value}
      bottomSeparator="indent"
      onValueChange={(isOn) => change(isOn, true)}
    />
  ),
  convert: (isOn) => ({ [dataKey]: !!isOn }),
});

interface PlainTextOptions extends TextOptions {
  placeholder?: string;
  /** Error message if a required text is missing. By default it contains the title. */
  missing?: string;
}

/** A text of several lines without standard phrases. */
export const plainText = (
  dataKey: string,
  { title, value, required = false, placeholder, missing = title }: PlainTextOptions,
): Field =>
  viewField('TextareaView', {
    dataKey,
    value,
    props: {
      title,
      placeholder: placeholder ?? (required ? `${title}(${t('必填项')})...` : title),
      maxLength: MAX_LENGTH,
      required,
      showStar: required,
    },
    convert: (text) => ({ [dataKey]: text.trim() }),
    valid: (converted) => {
      const { length } = String(converted?.[dataKey] ?? '');
      if (required && !length) return missing;
      return length > MAX_LENGTH ? title : undefined;
    },
  });
