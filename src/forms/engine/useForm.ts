import { useLayoutEffect, useState } from 'react';
import { Form, type FormSettings } from './Form';
import type { Field } from './field';

/** Creates the fields with access to their form, so that they can depend on each other. */
export function makeForm(makeFields: (form: Form) => Field[], settings?: FormSettings): Form {
  const fields: Field[] = [];
  const form = new Form(fields, settings);
  fields.push(...makeFields(form));
  form.refresh();
  return form;
}

/** A form that lives as long as its page. The fields are created once; the settings may change with every render. */
export function useForm(makeFields: (form: Form) => Field[], settings: FormSettings = {}): Form {
  const [form] = useState(() => makeForm(makeFields, settings));
  useLayoutEffect(() => {
    form.settings = settings;
  });
  return form;
}
