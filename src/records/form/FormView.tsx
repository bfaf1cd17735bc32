import type { ReactNode } from 'react';
import { type Form, FormFields, FormScrollView } from '#/forms/engine';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { RecordAction } from '#/widgets/buttons/recordActions';

interface Props {
  form: Form;
  actions: readonly RecordAction[];
  /** Shown above the fields. */
  children?: ReactNode;
}

/** A form with its buttons below the fields. */
export const FormView = ({ form, actions, children }: Props) => (
  <>
    <FormScrollView form={form}>
      {children}
      <FormFields form={form} />
    </FormScrollView>
    <FootBar actions={actions} />
  </>
);
