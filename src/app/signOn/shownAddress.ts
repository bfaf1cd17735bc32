import { takesLogin } from '#/core/hosts';
import { pageAddress } from '#/platform/window/page';

/** The whole address that a link asks to show. `stranger` is its host, unless the client knows that. */
export const shownAddress = (text: string): { address: string; stranger?: string } => {
  try {
    const { href, host } = new URL(text, pageAddress()?.origin);
    return { address: href, stranger: takesLogin(href) ? undefined : host || href };
  } catch {
    return { address: text, stranger: text };
  }
};
