import { t } from '#/core/i18n';
import type { Field } from '../engine';
import { ChoiceRow } from './ChoiceRow';

export interface Coded {
  code?: string;
  name?: string;
}

interface ChoiceOptions<Item> {
  title: string;
  load: () => Promise<readonly Item[]>;
  /** The record's keys for the code and the name. */
  names: readonly [code: string, name: string];
  value?: Item;
  placeholder?: string;
  /** The value comes from an earlier record; see `ChoiceRow`. */
  isRemembered?: boolean;
  /** Error message if nothing is chosen. Without it the field is optional. */
  missing?: string;
}

/** A form field for an entry of a dictionary. */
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
        showStar={!!missing}
        showRequired={!!missing}
        {...row}
        forceUpdate
        selectCallback={change}
      />
    ),
    convert: (item) => ({ [code]: (item as Item).code, [name]: (item as Item).name }),
    valid: (converted) => (converted?.[code] ? undefined : missing),
  };
}
