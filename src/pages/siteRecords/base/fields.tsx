import type { Field } from '#/forms/engine';
import { textLine } from '#/forms/plainFields';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';

/** A known value that is sent with the form. A restored form keeps the value from its first opening. */
export const fixedLine = <Value,>(
  dataKey: string,
  title: string,
  value: Value,
  textOf: (value: Value) => string = String,
): Field => ({
  dataKey,
  value,
  render: (field) => (
    <DetailLinkRow title={title} content={textOf(field.value as Value)} hideArrow bottomSeparator="indent" />
  ),
  convert: (known) => ({ [dataKey]: known }),
});

const ID_LENGTH = 18;

/** Some numbers end in a letter, which phones type in lower case. */
export const idNumber = (text: string): string => text.trim().toUpperCase();

export const idNumberLine = (dataKey: string, options: Parameters<typeof textLine>[1]): Field => ({
  ...textLine(dataKey, { ...options, maxLength: ID_LENGTH, asTyped: true }),
  convert: (text) => ({ [dataKey]: idNumber(String(text ?? '')) }),
});

interface PhotoOptions {
  title: string;
  value?: readonly MediaFile[];
  max: number;
  watermarkSetting?: unknown;
  isAddWaterMark?: boolean;
  isTitled?: boolean;
}

export const photos = ({ value, max, ...props }: PhotoOptions): Field =>
  viewField('ImagesSelectView', {
    dataKey: 'files',
    value,
    props: { ...props, maxSelectedCount: max },
    convert: (files) => ({ files }),
  });
