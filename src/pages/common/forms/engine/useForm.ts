import { useLayoutEffect, useState } from 'react';
import { Form, type FormSettings } from './Form';
import type { Field } from './field';

/** A form that lives as long as its page. The fields are made once; the settings may change with every drawing. */
export function useForm(makeFields: () => Field[], settings: FormSettings = {}): Form {
  const [form] = useState(() => new Form(makeFields(), settings));
  useLayoutEffect(() => {
    form.settings = settings;
  });
  return form;
}
