/** A message from a viewer's page, which arrives as JSON. */
export interface PageMessage {
  action: string;
  /** For some actions this is JSON, too. */
  data?: unknown;
}

/** Parses a message. Returns undefined for any other text. */
export const readPageMessage = (text: string): PageMessage | undefined => {
  try {
    const message: PageMessage | null = JSON.parse(text);
    return typeof message?.action === 'string' ? message : undefined;
  } catch {
    // Pages also post texts to themselves, and browsers deliver them here.
    return undefined;
  }
};

/** Returns the record in `data`, which may be an object or JSON. Returns undefined if there is none. */
export const recordIn = <T extends object>(data: unknown): T | undefined => {
  if (typeof data !== 'string') return data && typeof data === 'object' ? (data as T) : undefined;
  try {
    const record: unknown = JSON.parse(data);
    return record && typeof record === 'object' ? (record as T) : undefined;
  } catch {
    return undefined;
  }
};

/** Runs scripts in a viewer's page. */
export interface PageHandle {
  injectJavaScript?: (script: string) => void;
}

/**
 * Calls a function of the viewer's page. All arguments are passed as JSON, so that names and markup of other users
 * cannot run as scripts.
 */
export const callPage = (page: PageHandle | null | undefined, name: string, ...args: unknown[]): void => {
  const texts = args.map((value) => JSON.stringify(value ?? null));
  page?.injectJavaScript?.(`javascript:AppJSBridge.${name}(${texts.join(',')});`);
};
