import { useLayoutEffect, useState } from 'react';
import type { Field } from '../forms/engine';
import { Form, type FormSettings } from '../forms/engine';

/** A form whose fields can follow each other, since they are made with the form at hand. */
export function useBillForm(makeFields: (form: Form) => Field[], settings: FormSettings): Form {
  const [form] = useState(() => {
    const fields: Field[] = [];
    const made = new Form(fields);
    fields.push(...makeFields(made));
    made.refresh();
    return made;
  });
  useLayoutEffect(() => {
    form.settings = settings;
  });
  return form;
}
