/** The page of a form with everything entered, so that the form can be opened again. Plain data. */
export interface FormPage {
  name: string;
  params: object;
  values: Record<string, unknown>;
  /** The record that the form answers. It cannot be loaded without a network. */
  about?: unknown;
}

/** The parameters of a page that shows a form from the queue. The form is sent again with its old key. */
export interface ReopenedForm extends Pick<FormPage, 'values' | 'about'> {
  submitKey: string;
  /** Why the server has refused the form. */
  refusal?: string;
}

const pages = new Map<string, () => FormPage>();

/**
 * The pages whose forms are being sent, by the keys of the forms. If a form has to wait, its page is stored with it.
 */
export const formPages = {
  of: (submitKey: string): FormPage | undefined => {
    const read = pages.get(submitKey);
    return read && JSON.parse(JSON.stringify(read()));
  },

  /** Returns a function that removes the page. */
  add: (submitKey: string, read: () => FormPage): (() => void) => {
    pages.set(submitKey, read);
    return () => pages.delete(submitKey);
  },

  /** The same for a form that is sent with another key than that of its page. */
  addAs: (submitKey: string, pageKey: string): (() => void) | undefined => {
    const page = formPages.of(pageKey);
    return page && formPages.add(submitKey, () => page);
  },
};
