import { t } from '#/core/i18n';
import { ChoiceRow } from '#/pages/common/forms/choices/ChoiceRow';
import type { Field } from '#/pages/common/forms/engine';
import { DetailLinkRow } from '#/pages/common/forms/rows/DetailLinkRow';
import { viewField } from '#/pages/common/forms/viewField';
import type { MediaFile } from '#/pages/common/media/mediaFile';

interface Coded {
  code?: string;
  name?: string;
}

interface ChoiceOptions<Item> {
  title: string;
  load: () => Promise<readonly Item[]>;
  /** Under which names the record has the code and the name. */
  names: readonly [code: string, name: string];
  value?: Item;
  placeholder?: string;
  /** What is said where nothing is chosen. */
  missing: string;
}

/** An entry of a dictionary. */
export function choiceLine<Item extends Coded>({
  title,
  load,
  names,
  value,
  missing,
  ...row
}: ChoiceOptions<Item>): Field {
  const [code, name] = names;
  return {
    dataKey: code,
    value,
    render: (field, change) => (
      <ChoiceRow
        title={title}
        load={load}
        value={field.value as Item | undefined}
        keyOf={(item) => item.code}
        sheetTitle={t('请选择')}
        showStar
        showRequired
        {...row}
        selectCallback={(item) => change(item, true)}
      />
    ),
    convert: (item) => ({ [code]: (item as Item).code, [name]: (item as Item).name }),
    valid: (converted) => (converted?.[code] ? undefined : missing),
  };
}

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
