import type { Form, Values } from '#/forms/engine';
import { type RecordAction, runAction } from '#/widgets/buttons/recordActions';

/**
 * The button that sends a form, with what it `sets` itself. Nobody is asked whether he is sure of a form that lacks
 * something: what is missing is said first. `refuses` may tell of more than the single fields.
 */
export const submission = (
  form: Form,
  { question, sets, ...look }: Omit<RecordAction, 'onPress'> & { sets?: Values },
  refuses?: () => boolean,
): RecordAction => {
  const onPress = () => void form.submit(undefined, sets);
  const ask = () => {
    if (!form.refuses() && !refuses?.()) runAction({ ...look, question, onPress });
  };
  return { ...look, onPress: question ? ask : onPress };
};
