import type { ReactNode } from 'react';
import { type Form, FormFields, FormScrollView } from '#/forms/engine';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { RecordAction } from '#/widgets/buttons/recordActions';

interface Props {
  form: Form;
  actions: readonly RecordAction[];
  /** Above the fields. */
  children?: ReactNode;
}

/** The fields of a form, and below them what ends it. */
export const FormView = ({ form, actions, children }: Props) => (
  <>
    <FormScrollView form={form}>
      {children}
      <FormFields form={form} />
    </FormScrollView>
    <FootBar actions={actions} />
  </>
);
