import { getItem, removeItem, setItem } from '#/platform/keyValue';

/** A create form that was open when the client ended. */
export interface InterruptedForm {
  pageData: { name: string };
  /** Parameters with which the page was opened. */
  navigationData: Record<string, unknown>;
  formData: Record<string, unknown>;
}

const KEY = 'interruptedForm';

export const loadData = async (): Promise<InterruptedForm | null> => {
  const text = await getItem(KEY);
  return text === null ? null : (JSON.parse(text) as InterruptedForm);
};
export const saveData = (data: InterruptedForm): Promise<void> => setItem(KEY, JSON.stringify(data));
export const clearData = (): Promise<void> => removeItem(KEY);
