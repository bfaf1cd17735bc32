import { getRecord, recordKeys, recordText, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import { lockedNames, lockName } from '#/platform/window/windowLock';

/** A form that was open when the client ended. */
export interface InterruptedForm {
  pageData: { name: string };
  /** Parameters with which the page was opened. */
  navigationData: Record<string, unknown>;
  formData: Record<string, unknown>;
  /** The record to which the form belongs, for a restart without a network. */
  about?: unknown;
  /** Idempotency key: the server may have stored the form although the response was lost. Web modules have none. */
  submitKey?: string;
  keptAt?: number;
}

/** The storage keys of all forms begin like this, whatever their user and project. */
export const FORM = 'interruptedForm';

/** Storage key for forms. The session replaces it, because forms belong to a user in a project, not to the device. */
export const formKey = { current: () => FORM };

const keyOf = (submitKey: string | undefined, owner: string) => (submitKey ? `${owner}/${submitKey}` : owner);

/** Loads a form with its photos. Without `submitKey` it is the form of the web modules, which share one entry. */
export const loadData = (submitKey?: string, owner = formKey.current()): Promise<InterruptedForm | null> =>
  getRecord<InterruptedForm>(keyOf(submitKey, owner));
export const saveData = (data: InterruptedForm, owner = formKey.current(), atOnce = false): Promise<void> =>
  setRecord(keyOf(data.submitKey, owner), { ...data, keptAt: Date.now() }, atOnce);
export const clearData = (submitKey?: string, owner = formKey.current()): Promise<void> =>
  removeRecord(keyOf(submitKey, owner));

/** Marks a form as open, so that other windows do not offer it. Returns nothing if another window has it open. */
export const lockForm = (submitKey?: string): Promise<(() => void) | undefined> => lockName(`form ${submitKey}`);

/** Returns a function that tells whether a form is open at the moment, here or in another window. */
export const openForms = async (): Promise<(submitKey?: string) => boolean> => {
  const held = await lockedNames();
  return (submitKey) => held.includes(`form ${submitKey}`);
};

/** Returns the latest form that is not open in any window. Its photos are loaded only by `loadData`. */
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
