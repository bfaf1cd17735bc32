import type { Field } from '#/pages/common/forms/engine';
import { DetailLinkRow } from '#/pages/common/forms/rows/DetailLinkRow';
import { viewField } from '#/pages/common/forms/viewField';
import type { MediaFile } from '#/pages/common/media/files/mediaFile';

/** What is known already, and is told with the rest. */
export const fixedLine = (dataKey: string, title: string, value: unknown, text = String(value ?? '')): Field => ({
  dataKey,
  value,
  render: () => <DetailLinkRow title={title} content={text} hideArrow bottomSeparator="indent" />,
  convert: (known) => ({ [dataKey]: known }),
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
