import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { type OwnTopic, on, pageTopic, publish, subscribe } from '#/platform/events';
import { type NetworkState, onChange } from '#/platform/network';
import { Refusal } from './refusal';
import { callOf } from './script';

/** Changes that a web page requests to the header above it, and to how the user leaves. */
export type NavInfo = Record<string, unknown>;

/** The web view that shows pages, one after the other. */
export interface ViewHost {
  /** Runs a script, but only if the current page has that origin. */
  run(script: string, origin: string): void;
  reload(): void;
  /** Goes back one step in the web history. Returns false at its beginning. */
  goBack(): boolean;
  navigation?: MaybeNavigator;
  /** Parameters of the client's page around the web page. */
  pageParams?: object;
  /** Changes the header of that page. Undefined for a tab, which has no header of its own. */
  updateNav?: (info: NavInfo) => void;
  /** Closes that page, even if other pages lie above it. */
  close?: () => void;
  setFullScreen?: (enabled: boolean) => void;
  /** Sends data to the web page that opened this one. */
  parentCallback?: (data: unknown) => void;
}

export interface Command {
  id: string;
  taskItem: unknown;
}

interface TopicData {
  topic: string;
  callbackName?: string;
  [member: string]: unknown;
}

const topicFor = (topic: unknown, use: 'receive' | 'send'): OwnTopic => {
  const name = pageTopic(String(topic), use);
  if (!name) throw new Refusal(t('网页不能使用该消息：{{topic}}', { topic: String(topic) }));
  return name;
};

/** A program that embeds the client can install this hook to take over topics. */
const hooks = globalThis as {
  onCustomApiPubSub?: (topic: string, data: unknown, view: PageView) => unknown;
};

let lastCommand = 0;

/** Time in which a page of the client may still answer after it has closed, in milliseconds. */
const LATE_ANSWER = 500;

/** Identical requests within this time count as one double tap, in milliseconds. */
const OPENING = 1000;

/**
 * One web page, as the client's functions see it. It ends when another page replaces it. Its listeners and requests end
 * with it, and later replies are dropped.
 */
export class PageView {
  private readonly commands = new Map<string, Command>();
  private readonly listeners = new Map<string, () => void>();
  private readonly topics = new Map<string, (data: unknown) => void>();
  private readonly returnListeners = new Set<() => void>();
  /** The page that the last tap asked to open. */
  private opening = { wish: '', time: 0 };
  private isOpen = true;
  /** Number of requests from the page that have no reply yet. */
  private openRequests = 0;

  constructor(
    readonly host: ViewHost,
    readonly origin: string,
    /** Distinguishes this page from a later one in the same view. */
    readonly id: string,
  ) {}

  get navigation(): MaybeNavigator {
    return this.host.navigation;
  }

  jsCallback(script: string): void {
    if (!this.isOpen) return;
    this.host.run(`if (window.bridgePage === ${JSON.stringify(this.id)}) { ${script} }`, this.origin);
  }

  /** Calls a function of the page. Does nothing without a name: the page wants no reply. */
  call(name: unknown, ...args: unknown[]): void {
    if (name) this.jsCallback(callOf(String(name), ...args));
  }

  /** Gives a running task or a button an id by which the page can refer to it. */
  nextCmd(taskItem: unknown): Command {
    lastCommand += 1;
    const command = { id: `cmd_${lastCommand}`, taskItem };
    this.commands.set(command.id, command);
    return command;
  }

  getCmdData(id: string): Command | undefined {
    return this.commands.get(id);
  }

  removeCmdData(id: string): void {
    this.commands.delete(id);
  }

  /**
   * True if a second tap asks for the page that the first one is still opening. After the user has come back, the same
   * request counts as new.
   */
  isRepeatedTap(wish: string): boolean {
    const time = Date.now();
    if (wish === this.opening.wish && time - this.opening.time < OPENING) return true;
    this.opening = { wish, time };
    return false;
  }

  /** True while the page waits for a reply, which would be lost if the page were reloaded. */
  get isWaiting(): boolean {
    return this.openRequests > 0;
  }

  async countAsWaiting<Result>(work: Promise<Result>): Promise<Result> {
    this.openRequests += 1;
    try {
      return await work;
    } finally {
      this.openRequests -= 1;
    }
  }

  /** Calls `leave` if the user comes back from another page without an answer. The returned function cancels that. */
  awaitReturn(leave: () => void): () => void {
    this.returnListeners.add(leave);
    return () => void this.returnListeners.delete(leave);
  }

  /** Called when the user comes back to the page from any page opened here. */
  onReturn(): void {
    this.opening = { wish: '', time: 0 };
    const questions = [...this.returnListeners];
    setTimeout(() => {
      for (const leave of questions) if (this.returnListeners.delete(leave)) leave();
    }, LATE_ANSWER);
  }

  /** Registers a listener, one for each kind. It stops when the page ends. */
  listen(kind: string, stop: () => void): void {
    this.stop(kind);
    if (this.isOpen) this.listeners.set(kind, stop);
    else stop();
  }

  /** Returns false if there was no listener of that kind. */
  stop(kind: string): boolean {
    const stop = this.listeners.get(kind);
    this.listeners.delete(kind);
    stop?.();
    return Boolean(stop);
  }

  /**
   * Subscribes to an event of the client that pages may receive. `kind` distinguishes several listeners of one event.
   */
  addListener(topic: string, listener: (...args: unknown[]) => void, kind = topic): { remove(): void } {
    this.listen(kind, on(topicFor(topic, 'receive'), listener));
    return { remove: () => void this.stop(kind) };
  }

  addNetworkStateChange({ callbackName }: { callbackName?: string }): void {
    const report = ({ isConnected, type }: NetworkState) => this.call(callbackName, { connected: isConnected, type });
    this.listen('network', onChange(report));
  }

  removeNetworkChange(): void {
    this.stop('network');
  }

  enablePubSub({ topic, callbackName }: TopicData): void {
    const name = topicFor(topic, 'receive');
    const receive = (data: unknown) => {
      if (hooks.onCustomApiPubSub?.(String(topic), data, this)) return;
      this.call(callbackName, data, { callbackName, topic });
    };
    const stop = subscribe(name, receive);
    this.listen(`topic ${topic}`, () => {
      stop();
      this.topics.delete(topic);
    });
    this.topics.set(topic, receive);
  }

  disablePubSub({ topic }: TopicData): void {
    this.stop(`topic ${topic}`);
  }

  pubSubData({ topic, ...data }: TopicData): void {
    publish(topicFor(topic, 'send'), data);
  }

  /** Receives data from a page that this one has opened. No other page gets it. */
  readonly parentCallBack = (data: unknown): void => this.topics.get('webViewUpdate')?.(data);

  end(): void {
    this.isOpen = false;
    for (const kind of [...this.listeners.keys()]) this.stop(kind);
    for (const { taskItem } of this.commands.values()) (taskItem as { cancel?(): void } | null)?.cancel?.();
    this.commands.clear();
  }
}
