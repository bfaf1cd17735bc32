import { useLayoutEffect, useState } from 'react';
import { Form, type FormSettings } from './Form';
import type { Field } from './field';

/** The fields can follow each other, since they are made with the form at hand. */
export function makeForm(makeFields: (form: Form) => Field[], settings?: FormSettings): Form {
  const fields: Field[] = [];
  const form = new Form(fields, settings);
  fields.push(...makeFields(form));
  form.refresh();
  return form;
}

/** A form that lives as long as its page. The fields are made once; the settings may change with every drawing. */
export function useForm(makeFields: (form: Form) => Field[], settings: FormSettings = {}): Form {
  const [form] = useState(() => makeForm(makeFields, settings));
  useLayoutEffect(() => {
    form.settings = settings;
  });
  return form;
}
