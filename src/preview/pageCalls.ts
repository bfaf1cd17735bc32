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

/** The record in `data`, whichever way the page sent it; nothing for a text that holds none. */
export const recordIn = <T extends object>(data: unknown): T | undefined => {
  if (typeof data !== 'string') return data && typeof data === 'object' ? (data as T) : undefined;
  try {
    const record: unknown = JSON.parse(data);
    return record && typeof record === 'object' ? (record as T) : undefined;
  } catch {
    return undefined;
  }
};

/** Whoever runs scripts in the page of a viewer. */
export interface PageHandle {
  injectJavaScript?: (script: string) => void;
}

/**
 * Calls a function of the viewer's page. Every argument goes as JSON, so that no name or markup of other users can run
 * as a script there.
 */
export const callPage = (page: PageHandle | null | undefined, name: string, ...args: unknown[]): void => {
  const texts = args.map((value) => JSON.stringify(value ?? null));
  page?.injectJavaScript?.(`javascript:AppJSBridge.${name}(${texts.join(',')});`);
};
