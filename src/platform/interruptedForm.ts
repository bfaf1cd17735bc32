import { getItem, removeItem, setItem } from '#/platform/keyValue';

/** A form that was open when the client ended. */
export interface InterruptedForm {
  pageData: { name: string };
  /** Parameters with which the page was opened. */
  navigationData: Record<string, unknown>;
  formData: Record<string, unknown>;
  /** Names the form for the server, which may have stored it without the client hearing of it. */
  submitKey?: string;
}

/** Where the form is kept. It belongs to one person in one project, not to the device: the session makes the key so. */
export const formKey = { current: () => 'interruptedForm' };

export const loadData = async (key = formKey.current()): Promise<InterruptedForm | null> => {
  const text = await getItem(key);
  return text === null ? null : (JSON.parse(text) as InterruptedForm);
};
export const saveData = (data: InterruptedForm, key = formKey.current()): Promise<void> =>
  setItem(key, JSON.stringify(data));
export const clearData = (key = formKey.current()): Promise<void> => removeItem(key);
