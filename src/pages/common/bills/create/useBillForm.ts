import { useLayoutEffect, useState } from 'react';
import { type Field, Form, type FormSettings } from '../../forms/engine';

/** A form whose fields can follow each other, since they are made with the form at hand. */
export function makeBillForm(makeFields: (form: Form) => Field[]): Form {
  const fields: Field[] = [];
  const form = new Form(fields);
  fields.push(...makeFields(form));
  form.refresh();
  return form;
}

/** Such a form for as long as its page is open. The settings may change with every drawing. */
export function useBillForm(makeFields: (form: Form) => Field[], settings: FormSettings): Form {
  const [form] = useState(() => makeBillForm(makeFields));
  useLayoutEffect(() => {
    form.settings = settings;
  });
  return form;
}
