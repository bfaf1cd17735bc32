import { t } from '#/core/i18n';
import { ChoiceRow, type ChoiceUse } from '#/forms/choices/ChoiceRow';
import type { Field, Form, Values } from '#/forms/engine';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { Toast } from '#/widgets/overlay/Toast';

interface Options<Item> extends Pick<ChoiceUse<Item>, 'nameOf' | 'auto'>, Pick<Field, 'dataKey' | 'checkVisible'> {
  title: string;
  load: () => Promise<readonly Item[]>;
  /** Key of the form value on which the choices depend, and the message while it is missing. */
  after?: { dataKey: string; missing: string };
  /** Fields that lose their value when the choice changes. */
  clears: readonly string[];
  convert: (item: Item) => Values;
  /** Shown if nothing was chosen. */
  message: string;
}

const keyOf = (item: unknown): unknown => Object(item).code ?? Object(item).id;

/** A choice from a list that depends on an earlier choice. */
export const choiceField = <Item,>(form: Form, options: Options<Item>): Field => {
  const { dataKey, title, after, clears, message, convert, checkVisible, ...row } = options;
  const earlier = (values: Values) => (after ? String(values[after.dataKey] ?? '') : 'none');
  return {
    dataKey,
    checkVisible,
    keyEx: earlier,
    render: (field, change) => {
      if (after && !earlier(form.loadData().values)) {
        const showMissing = () => Toast.info(after.missing);
        return (
          <DetailLinkRow
            title={title}
            placeholder={t('必填项')}
            showStar
            bottomSeparator="indent"
            onPress={showMissing}
          />
        );
      }
      return (
        <ChoiceRow<Item>
          {...row}
          title={title}
          value={field.value as Item | undefined}
          keyOf={(item) => keyOf(item) as string}
          sheetTitle={t('请选择')}
          showRequired
          showStar
          selectCallback={(item, _redraw, isAutomatic) => {
            if (keyOf(item) === keyOf(field.value)) return;
            for (const key of clears) form.setValue(key, undefined);
            change(item, true, isAutomatic);
          }}
        />
      );
    },
    convert: (item) => convert(item as Item),
    valid: (converted, { visible }) => (converted?.[dataKey] || visible === false ? undefined : message),
  };
};
