import '#/platform/testing/browserStorage';
import { type Navigator, storage } from '#/core/session';
import { formKey, lastInterrupted, saveData } from '#/platform/storage/interruptedForm';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { offerInterruptedForm } from './offerInterruptedForm';

// The locks of a phone: Node has none of a browser's.
jest.mock('#/platform/window/windowLock', () => jest.requireActual('#/platform/window/windowLock.ts'));

const asked = jest.spyOn(ActionModal, 'alert').mockImplementation();
const form = { pageData: { name: 'FormPage' }, navigationData: {}, formData: {}, submitKey: 'form-1' };
const nowhere = {} as Navigator;

test('nobody but its owner is asked about an interrupted form, and his answer is about his own', async () => {
  jest.spyOn(storage, 'isLogin').mockReturnValue(true);
  formKey.current = () => 'his';
  await saveData(form);
  const asking = offerInterruptedForm(nowhere);
  formKey.current = () => 'hers';
  await asking;
  expect(asked).not.toHaveBeenCalled();

  formKey.current = () => 'his';
  await offerInterruptedForm(nowhere);
  formKey.current = () => 'hers';
  const [discard] = asked.mock.lastCall?.[2] ?? [];
  discard?.onPress?.();
  formKey.current = () => 'his';
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(await lastInterrupted()).toBeUndefined();
});
