import { withChildren } from './collect';
import type { Form } from './Form';
import { FieldPlace } from './FormField';

export const FormFields = ({ form }: { form: Form }) =>
  withChildren(form.fields).map((field, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: fields keep their order, and several may share a name
    <FieldPlace key={`${field.dataKey}_${index}`} form={form} field={field} />
  ));
