import { getRecord, recordKeys, recordText, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import { heldNames, holdName } from '#/platform/window/windowLock';

/** A form that was open when the client ended. */
export interface InterruptedForm {
  pageData: { name: string };
  /** Parameters with which the page was opened. */
  navigationData: Record<string, unknown>;
  formData: Record<string, unknown>;
  /** Names the form for the server, which may have stored it without the client hearing of it; web modules name none. */
  submitKey?: string;
  keptAt?: number;
}

/** Where forms are kept. They belong to one person in one project, not to the device: the session makes the key so. */
export const formKey = { current: () => 'interruptedForm' };

const keyOf = (submitKey: string | undefined, owner: string) => (submitKey ? `${owner}/${submitKey}` : owner);

/** One form with its photos. Without a name it is that of the web modules, which share one place. */
export const loadData = (submitKey?: string, owner = formKey.current()): Promise<InterruptedForm | null> =>
  getRecord<InterruptedForm>(keyOf(submitKey, owner));
export const saveData = (data: InterruptedForm, owner = formKey.current(), atOnce = false): Promise<void> =>
  setRecord(keyOf(data.submitKey, owner), { ...data, keptAt: Date.now() }, atOnce);
export const clearData = (submitKey?: string, owner = formKey.current()): Promise<void> =>
  removeRecord(keyOf(submitKey, owner));

/** Keeps other windows from offering a form that is open here; nothing when it is open in another one. */
export const holdForm = (submitKey?: string): Promise<(() => void) | undefined> => holdName(`form ${submitKey}`);

/** Tells of each form whether it is open at this moment, here or in another window. */
export const openForms = async (): Promise<(submitKey?: string) => boolean> => {
  const held = await heldNames();
  return (submitKey) => held.includes(`form ${submitKey}`);
};

/** The form that was interrupted last and is open in no living window. Its photos come with `loadData`. */
export const lastInterrupted = async (): Promise<InterruptedForm | undefined> => {
  const owner = formKey.current();
  const keys = (await recordKeys()).filter((key) => key === owner || key.startsWith(`${owner}/`));
  const forms = (await Promise.all(keys.map(recordText))).map(
    (text) => JSON.parse(text ?? 'null') as InterruptedForm | null,
  );
  const isOpen = await openForms();
  return forms
    .filter((form) => form !== null)
    .filter(({ submitKey }) => !isOpen(submitKey))
    .sort((a, b) => (b.keptAt ?? 0) - (a.keptAt ?? 0))[0];
};
