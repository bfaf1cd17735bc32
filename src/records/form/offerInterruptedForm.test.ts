/*
 * Saves an interrupted form, has it offered to the user, and changes the current user or project
 * before the question appears or is answered. What is stored depends on `formKey.current`, so the
 * tests switch that key, or the project it is made from, between the steps. Their order therefore
 * matters.
 */
import '#/platform/testing/browserStorage';
import { type Navigator, storage } from '#/core/session';
import { formKey, lastInterrupted, saveData } from '#/platform/storage/interruptedForm';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { offerInterruptedForm } from './offerInterruptedForm';

// Use the locks of the phones, since Node has none of a browser's.
jest.mock('#/platform/window/windowLock', () => jest.requireActual('#/platform/window/windowLock.ts'));

/**
 * The dialog never answers by itself. The tests take the buttons from the third argument of its
 * last call: the first discards the form, the second continues it.
 */
const asked = jest.spyOn(ActionModal, 'alert').mockImplementation();
const form = { pageData: { name: 'FormPage' }, navigationData: {}, formData: {}, submitKey: 'form-1' };
const nowhere = {} as Navigator;

test('only the owner is asked about an interrupted form, and the answer applies only to that form', async () => {
  jest.spyOn(storage, 'isLogin').mockReturnValue(true);
  formKey.current = () => 'his';
  await saveData(form);
  // Not awaited yet, so that the key changes while the offer is still under way.
  const asking = offerInterruptedForm(nowhere);
  formKey.current = () => 'hers';
  await asking;
  expect(asked).not.toHaveBeenCalled();

  formKey.current = () => 'his';
  await offerInterruptedForm(nowhere);
  // The key changes again before the button is pressed. If discarding went by the current key, his
  // form would still be found below.
  formKey.current = () => 'hers';
  const [discard] = asked.mock.lastCall?.[2] ?? [];
  discard?.onPress?.();
  formKey.current = () => 'his';
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(await lastInterrupted()).toBeUndefined();
});

test('restoring a form returns to its project, even if a message of another project has opened meanwhile', async () => {
  Object.assign(storage, { screens: { FormPage: () => null } });
  storage.saveLastTenant('101');
  storage.saveProject('2001', '');
  storage.saveLocalConfig({ orgId: '2001', orgType: 'PROJECT' }, '101');
  // The key follows the project, so opening project 2002 below also changes the key while the
  // question is open.
  formKey.current = () => `form of ${storage.loadProject()}`;
  await saveData(form);
  const dispatch = jest.fn();
  await offerInterruptedForm({ ...nowhere, dispatch });
  storage.setTempProjectInfo('101', { orgId: '2002', orgType: 'PROJECT', name: '' });
  const [, goOn] = asked.mock.lastCall?.[2] ?? [];
  goOn?.onPress?.();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(storage.loadProject()).toBe('2001');
  // The order counts: the stack goes back to its first page before the form's page is pushed.
  expect(dispatch.mock.calls.map(([{ type }]) => type)).toEqual(['POP_TO_TOP', 'PUSH']);
});
