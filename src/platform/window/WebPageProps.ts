import type { Ref } from 'react';
import type { WebPageSettings } from '../internal/pageSettings';

export { pageSettings, type WebPageSettings } from '../internal/pageSettings';

/** An address, or the text of a page. */
export type WebPageSource = { uri: string } | { html: string };

export interface WebPageMessage {
  data: string;
  /** Scheme and host of the page that sent it; a page text has none. */
  origin: string;
  /** False on old Android systems: there `origin` is that of the whole page, whichever frame in it has spoken. */
  knowsSender: boolean;
}

export interface WebPageState {
  loading: boolean;
  title: string;
  canGoBack: boolean;
  /**
   * Scheme and host of the page that shows; empty where a browser keeps it to itself, and "null" where it only says that
   * this is no page of the client's own host any more.
   */
  origin: string;
}

export interface WebPageHandle {
  /**
   * Runs a script in the page of `origin`, or else of `source`, once it has loaded. A page from elsewhere that took its
   * place never sees it.
   */
  run(script: string, origin?: string): void;
  reload(): void;
  /** One step back in the page's own history; false when it stands at its beginning. */
  goBack(): boolean;
}

export interface WebPageProps {
  ref?: Ref<WebPageHandle>;
  source: WebPageSource;
  /** What a screen reader calls the page. */
  label: string;
  /** A page or text that the client trusts: it takes scripts and may send messages. Any other is only shown. */
  isOwn?: boolean;
  /**
   * Runs in every page that an own view loads: on phones before the page's scripts, in browsers after them. Links lead
   * elsewhere, so it has to look first where it is.
   */
  pageScript?: string;
  /** Pages send texts by `ReactNativeWebView.postMessage`. Ask who sends before you answer. */
  onMessage?: (message: WebPageMessage) => void;
  onStateChange?: (state: WebPageState) => void;
  /** From 0 to 1; browsers do not tell. */
  onProgress?: (progress: number) => void;
  /** Win over those that all pages have; browsers settle most of them with the user. */
  settings?: WebPageSettings;
  /** What the page takes the client for; browsers say what they are. */
  userAgent?: string;
  /** The page wants to save what it made itself, which is refused. Browsers settle that with the user. */
  onBlob?: () => void;
  /** iPhones leave it to the client to save what the page offers as a file; all others do that by themselves. */
  onDownload?: (url: string) => void;
  /** The page could not be loaded. Browsers tell only of own pages without a network, and show the rest in the page. */
  onError?: (description: string) => void;
}

export const originOf = (address: string): string =>
  /^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i.exec(address)?.[0].toLowerCase() ?? '';

/** Keeps scripts until the page for which they are meant is there. */
export class ScriptQueue {
  private waiting: [script: string, origin?: string][] = [];
  private isLoaded = false;

  constructor(private readonly inject: (script: string, origin?: string) => void) {}

  run(script: string, origin?: string): void {
    if (this.isLoaded) this.inject(script, origin);
    else this.waiting.push([script, origin]);
  }

  setLoaded(isLoaded: boolean): void {
    this.isLoaded = isLoaded;
    if (isLoaded) for (const [script, origin] of this.waiting.splice(0)) this.inject(script, origin);
  }
}
