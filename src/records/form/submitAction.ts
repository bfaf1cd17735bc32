import type { Form, Values } from '#/forms/engine';
import { type RecordAction, runAction } from '#/widgets/buttons/recordActions';

/**
 * The button that submits a form together with the values that it `sets`. Its question is asked only once the form is
 * complete. `showOtherProblems` can check more than the single fields.
 */
export const submitAction = (
  form: Form,
  { question, sets, ...look }: Omit<RecordAction, 'onPress'> & { sets?: Values },
  showOtherProblems?: () => boolean,
): RecordAction => {
  const onPress = () => void form.submit(undefined, sets);
  const ask = () => {
    form.retryUploads();
    if (!form.showProblems() && !showOtherProblems?.()) runAction({ ...look, question, onPress });
  };
  return { ...look, onPress: question ? ask : onPress };
};
