import type { Ref } from 'react';
import type { WebPageSettings } from '../internal/pageSettings';

export { pageSettings, type WebPageSettings } from '../internal/pageSettings';

/** A URL, or the HTML text of a page. */
export type WebPageSource = { uri: string } | { html: string };

export interface WebPageMessage {
  data: string;
  /** Scheme and host of the page that sent it. Empty for a page from HTML text. */
  origin: string;
  /** False on old Android systems, where `origin` is that of the whole page, even if a frame in it sent the message. */
  knowsSender: boolean;
}

export interface WebPageState {
  loading: boolean;
  title: string;
  canGoBack: boolean;
  /**
   * Scheme and host of the current page. Browsers do not reveal it for other sites: it is "null" if the page has left
   * the client's own host, otherwise empty.
   */
  origin: string;
}

export interface WebPageHandle {
  /**
   * Runs a script in the page of `origin`, by default that of `source`, once it has loaded. Another site that has
   * replaced the page never receives it.
   */
  run(script: string, origin?: string): void;
  reload(): void;
  /** Goes one step back in the page's own history. Returns false if there is none. */
  goBack(): boolean;
}

export interface WebPageProps {
  ref?: Ref<WebPageHandle>;
  source: WebPageSource;
  /** Name of the page for screen readers. */
  label: string;
  /** The client trusts the page: it may run scripts from the client and send messages. Any other page is only shown. */
  isOwn?: boolean;
  /**
   * Runs in every page that an own view loads: on phones before the page's scripts, in browsers after them. Links may
   * lead to other sites, so the script has to check its location first.
   */
  pageScript?: string;
  /** Receives texts that pages send with `ReactNativeWebView.postMessage`. Check the sender before replying. */
  onMessage?: (message: WebPageMessage) => void;
  onStateChange?: (state: WebPageState) => void;
  /** From 0 to 1. Browsers do not report progress. */
  onProgress?: (progress: number) => void;
  /** Override the settings for all pages. Browsers ignore most of them. */
  settings?: WebPageSettings;
  /** User agent for the page. Browsers always send their own. */
  userAgent?: string;
  /** Called when the page wants to save a file that it created, which is refused. Browsers handle that themselves. */
  onBlob?: () => void;
  /** Called when the page offers a file on an iPhone, where the client has to save it. Other systems save it. */
  onDownload?: (url: string) => void;
  /** Called when the page could not be loaded. Browsers report this only for own pages without a network. */
  onError?: (description: string) => void;
}

export const originOf = (address: string): string =>
  /^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i.exec(address)?.[0].toLowerCase() ?? '';

/** Queues scripts until the page for which they are meant has loaded. */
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
