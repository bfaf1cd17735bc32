/*
 * Connects a form field to the view that draws it. `FieldPlace` subscribes to the form, draws the
 * field with its own `render` or a view chosen by type, and hands choices back through
 * `form.change`, so it keeps no value itself. Views further down reach the form and their field
 * through the two contexts.
 */
import { memo, useEffect, useRef, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { findViewByKey } from '#/core/lookup';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ChannelContext, FieldContext } from './channel';
import type { Form } from './Form';
import type { Field, SelectCallback } from './field';
import { fieldViewSlot } from './viewSlot';

interface FieldPlaceProps {
  form: Form;
  field: Field;
}

/** Draws one field of a form. It is redrawn only when the field looks different. */
export const FieldPlace = memo(function FieldPlace({ form, field }: FieldPlaceProps) {
  // The snapshot must stay the same object while nothing has changed: React compares it by
  // identity and would otherwise render again without end.
  const drawn = useSyncExternalStore(form.subscribe, () => form.drawnField(field));
  const place = useRef<View>(null);
  useEffect(() => {
    // Registers the ref, not the view. A hidden field stays in the map with `current` null, which
    // `FormScrollView` skips when it scrolls.
    form.places.set(field, place);
    return () => {
      form.places.delete(field);
    };
  }, [form, field]);

  // This return has to come after the hooks, since their number must not vary between renders.
  if (!drawn?.visible) return null;
  const { props, viewKey, note, isHighlighted } = drawn;
  const change: SelectCallback<unknown> = (value, force, isAutomatic) => form.change(field, value, force, isAutomatic);
  const { type = '' } = field;
  // A slot view takes precedence over the lookup. If the result is the plain `View`, the callbacks
  // below are left out.
  const FieldView = fieldViewSlot.views[type] ?? findViewByKey(type, View);
  return (
    <View ref={place}>
      <ChannelContext value={form}>
        <FieldContext key={viewKey} value={field}>
          {field.render ? (
            field.render(field, change, field.dataKey)
          ) : (
            <FieldView
              {...props}
              {...(FieldView !== View && {
                selectCallback: change,
                loadData: form.loadData,
                submit: () => form.submit(field),
              })}
            />
          )}
        </FieldContext>
      </ChannelContext>
      {isHighlighted && <View style={styles.mark} />}
      {!!note && (
        <AppText role="alert" style={styles.note}>
          {note}
        </AppText>
      )}
    </View>
  );
});

/** A translucent highlight over the field. */
const MARK = 'rgba(255, 165, 68, 0.16)';

/** Draws a single field, for pages that arrange their fields themselves. */
export function FormField({ form, dataKey }: { form: Form; dataKey: string }) {
  const field = form.find(dataKey);
  // An unknown `dataKey` draws nothing.
  return field ? <FieldPlace form={form} field={field} /> : null;
}

const styles = StyleSheet.create({
  mark: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'none',
    borderLeftWidth: 4,
    borderColor: color.open,
    backgroundColor: MARK,
  },
  // Covers the separator at the bottom of the row and has its own instead.
  note: {
    marginTop: -1,
    borderBottomWidth: 1,
    borderColor: color.lineIndented,
    paddingHorizontal: space.row,
    paddingBottom: 8,
    backgroundColor: color.row,
    color: color.errorText,
    fontSize: font.body,
  },
});
