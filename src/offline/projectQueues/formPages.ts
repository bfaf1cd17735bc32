/** The page of a form with all that was entered: what it takes to open the form again. Plain data. */
export interface FormPage {
  name: string;
  params: object;
  values: Record<string, unknown>;
  /** The record that the form answers, which cannot be loaded without a network. */
  about?: unknown;
}

/** With what a page is opened to show a form that waits in the queue. It goes out again under its old key. */
export interface ReopenedForm extends Pick<FormPage, 'values' | 'about'> {
  submitKey: string;
  /** Why the server has not taken it. */
  refusal?: string;
}

const pages = new Map<string, () => FormPage>();

/** The pages whose forms are being sent, by the keys of the forms. One that has to wait takes its page along. */
export const formPages = {
  of: (submitKey: string): FormPage | undefined => {
    const read = pages.get(submitKey);
    return read && JSON.parse(JSON.stringify(read()));
  },

  /** The result ends it. */
  add: (submitKey: string, read: () => FormPage): (() => void) => {
    pages.set(submitKey, read);
    return () => pages.delete(submitKey);
  },

  /** The same for a form that goes out under another key than that of its page. */
  addAs: (submitKey: string, pageKey: string): (() => void) | undefined => {
    const page = formPages.of(pageKey);
    return page && formPages.add(submitKey, () => page);
  },
};
