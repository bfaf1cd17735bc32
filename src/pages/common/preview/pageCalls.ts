import type { PreviewHandle } from './PreviewComponent';

/** What a viewer's page says to the client: the text of this record. */
export interface PageMessage {
  action: string;
  /** For some actions the text of a record. */
  data?: unknown;
}

/** A text that is none of the page's messages gives nothing. */
export const readPageMessage = (text: string): PageMessage | undefined => {
  try {
    const message: PageMessage | null = JSON.parse(text);
    return typeof message?.action === 'string' ? message : undefined;
  } catch {
    // Pages also send texts to themselves, which browsers deliver here.
    return undefined;
  }
};

/**
 * Calls a function of the viewer's page. Every argument goes as JSON, so that no name or markup of other users can run
 * as a script there.
 */
export const callPage = (
  page: Pick<PreviewHandle, 'injectJavaScript'> | null | undefined,
  name: string,
  ...args: unknown[]
): void => {
  const texts = args.map((value) => JSON.stringify(value ?? null));
  page?.injectJavaScript?.(`javascript:AppJSBridge.${name}(${texts.join(',')});`);
};
