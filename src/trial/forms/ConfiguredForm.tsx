/*
 * Lets the engine draw the whole field list in one go, refuses invalid input with a dialog instead
 * of the default way, and asks the patrol variant of the question on leaving.
 */
import { useState } from 'react';
import {
  FormFields,
  type FormNavigation,
  FormScrollView,
  leaveQuestions,
  refuseWithDialog,
  useForm,
  useLeaveQuestion,
} from '#/forms/engine';
import { allFields } from './allFields';
import { Submitted } from './Submitted';

/** A form that is described by a record. */
export function ConfiguredForm({ navigation }: { navigation: FormNavigation }) {
  const [submitted, setSubmitted] = useState<object>();
  // Submitting again replaces the values shown below the fields.
  const form = useForm(allFields, { refuse: refuseWithDialog, doSubmit: ({ values }) => setSubmitted(values) });
  useLeaveQuestion(form, navigation, leaveQuestions.patrol);
  return (
    <FormScrollView form={form}>
      <FormFields form={form} />
      <Submitted values={submitted} />
    </FormScrollView>
  );
}
