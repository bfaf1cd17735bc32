import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { type OwnTopic, on, pageTopic, publish, subscribe } from '#/platform/events';
import { type NetworkState, onChange } from '#/platform/network';
import { Refusal } from './refusal';
import { callOf } from './script';

/** What a web page may change of the header above it, and of how the user leaves. */
export type NavInfo = Record<string, unknown>;

/** The place in which pages show, one after the other. */
export interface ViewHost {
  /** Runs a script in the page of that origin only. */
  run(script: string, origin: string): void;
  reload(): void;
  /** One step back in the web history; false at its beginning. */
  goBack(): boolean;
  navigation?: MaybeNavigator;
  /** What the page of the client around the web page was opened with. */
  pageParams?: object;
  /** Changes the header of that page; there is none around a tab. */
  updateNav?: (info: NavInfo) => void;
  /** Closes that page, wherever it stands. */
  close?: () => void;
  setFullScreen?: (enabled: boolean) => void;
  /** Tells the web page that opened this one. */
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

const topicFor = (topic: unknown, use: 'hear' | 'send'): OwnTopic => {
  const name = pageTopic(String(topic), use);
  if (!name) throw new Refusal(t('网页不能使用该消息：{{topic}}', { topic: String(topic) }));
  return name;
};

/** Whoever embeds the client can take over topics by installing this. */
const hooks = globalThis as {
  onCustomApiPubSub?: (topic: string, data: unknown, view: PageView) => unknown;
};

let lastCommand = 0;

/** Milliseconds in which a page of the client may still answer after it has closed. */
const LATE_ANSWER = 500;

/** Milliseconds in which what a press asks for is there, and takes the presses that follow. */
const OPENING = 1000;

/**
 * One web page as the client's functions know it. It ends when another page takes its place, and with it end its
 * listeners and requests; an answer that comes later reaches nobody.
 */
export class PageView {
  private readonly commands = new Map<string, Command>();
  private readonly listeners = new Map<string, () => void>();
  private readonly topics = new Map<string, (data: unknown) => void>();
  private readonly questions = new Set<() => void>();
  /** What the last press asked for. */
  private opening = { wish: '', time: 0 };
  private isOpen = true;
  /** What the page has asked for and has no answer to. */
  private awaited = 0;

  constructor(
    readonly host: ViewHost,
    readonly origin: string,
    /** Tells the page from a later one at the same place. */
    readonly id: string,
  ) {}

  get navigation(): MaybeNavigator {
    return this.host.navigation;
  }

  jsCallback(script: string): void {
    if (!this.isOpen) return;
    this.host.run(`if (window.bridgePage === ${JSON.stringify(this.id)}) { ${script} }`, this.origin);
  }

  /** Calls a function of the page. Without a name nobody wants to know. */
  call(name: unknown, ...args: unknown[]): void {
    if (name) this.jsCallback(callOf(String(name), ...args));
  }

  /** Gives something that runs, or a pressed button, an id by which the page can name it. */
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

  /** Whether a second press asks for what the first one is just opening. Whoever was there already wants it again. */
  isEcho(wish: string): boolean {
    const time = Date.now();
    if (wish === this.opening.wish && time - this.opening.time < OPENING) return true;
    this.opening = { wish, time };
    return false;
  }

  /** Loading the page anew now would lose an answer. */
  get isWaiting(): boolean {
    return this.awaited > 0;
  }

  async during<Result>(work: Promise<Result>): Promise<Result> {
    this.awaited += 1;
    try {
      return await work;
    } finally {
      this.awaited -= 1;
    }
  }

  /** The user answers on another page. `leave` is called when he comes back without an answer; the result ends that. */
  awaitReturn(leave: () => void): () => void {
    this.questions.add(leave);
    return () => void this.questions.delete(leave);
  }

  /** The user is back at the page, whatever he has opened from here. */
  onReturn(): void {
    this.opening = { wish: '', time: 0 };
    const questions = [...this.questions];
    setTimeout(() => {
      for (const leave of questions) if (this.questions.delete(leave)) leave();
    }, LATE_ANSWER);
  }

  /** Keeps what listens for the page, one of each kind; it ends with the page. */
  listen(kind: string, stop: () => void): void {
    this.stop(kind);
    if (this.isOpen) this.listeners.set(kind, stop);
    else stop();
  }

  /** False when nothing of the kind was listening. */
  stop(kind: string): boolean {
    const stop = this.listeners.get(kind);
    this.listeners.delete(kind);
    stop?.();
    return Boolean(stop);
  }

  /** Hears an event of the client that pages may know of; `kind` tells listeners to one event apart. */
  addListener(topic: string, hear: (...args: unknown[]) => void, kind = topic): { remove(): void } {
    this.listen(kind, on(topicFor(topic, 'hear'), hear));
    return { remove: () => void this.stop(kind) };
  }

  addNetworkStateChange({ callbackName }: { callbackName?: string }): void {
    const tell = ({ isConnected, type }: NetworkState) => this.call(callbackName, { connected: isConnected, type });
    this.listen('network', onChange(tell));
  }

  removeNetworkChange(): void {
    this.stop('network');
  }

  enablePubSub({ topic, callbackName }: TopicData): void {
    const name = topicFor(topic, 'hear');
    const hear = (data: unknown) => {
      if (hooks.onCustomApiPubSub?.(String(topic), data, this)) return;
      this.call(callbackName, data, { callbackName, topic });
    };
    const stop = subscribe(name, hear);
    this.listen(`topic ${topic}`, () => {
      stop();
      this.topics.delete(topic);
    });
    this.topics.set(topic, hear);
  }

  disablePubSub({ topic }: TopicData): void {
    this.stop(`topic ${topic}`);
  }

  pubSubData({ topic, ...data }: TopicData): void {
    publish(topicFor(topic, 'send'), data);
  }

  /** What a page that this one has opened tells it; nobody else hears it. */
  readonly parentCallBack = (data: unknown): void => this.topics.get('webViewUpdate')?.(data);

  end(): void {
    this.isOpen = false;
    for (const kind of [...this.listeners.keys()]) this.stop(kind);
    for (const { taskItem } of this.commands.values()) (taskItem as { cancel?(): void } | null)?.cancel?.();
    this.commands.clear();
  }
}
