import { useEffect } from 'react';
import { useLatest } from '#/platform/useLatest';
import { type OwnTopic, pageTopic, type Topic, type TopicArguments } from './internal/topics';

export { namedTopic, type OwnTopic, ownTopic, pageTopic, type Topic, type TopicArguments } from './internal/topics';

type Listener = { hear: (...args: never[]) => void };

/** The data under which the channel passes on an event: its one argument, else the list of all. */
type Data<Args extends unknown[]> = Args extends [infer Only] ? Only : Args extends [(infer Only)?] ? Only : Args;

/** For one name; for a choice of names, a listener that fits one of them, as when it reads the first argument only. */
type ListenerOf<T extends Topic> = T extends Topic ? (...args: TopicArguments<T>) => void : never;

export type AnyTopic = Topic | OwnTopic;

class Listeners {
  private readonly byTopic = new Map<string, Set<Listener>>();

  add(topic: string, hear: Listener['hear']): () => void {
    const listener = { hear };
    const listeners = this.byTopic.get(topic) ?? new Set();
    this.byTopic.set(topic, listeners.add(listener));
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0 && this.byTopic.get(topic) === listeners) this.byTopic.delete(topic);
    };
  }

  /** One listener's failure keeps the event from none of the others. Those added or removed meanwhile are left out. */
  tell(topic: string, args: unknown[]): void {
    const listeners = this.byTopic.get(topic);
    for (const listener of [...(listeners ?? [])]) {
      if (!listeners?.has(listener)) continue;
      try {
        listener.hear(...(args as never[]));
      } catch (error) {
        console.error(`A listener of "${topic}" failed`, error);
      }
    }
  }
}

const emitter = new Listeners();
const channel = new Listeners();

/** Sends an event with any number of arguments, first to the listeners of `on`, then to those of `subscribe`. */
export function emit<T extends Topic>(topic: T, ...args: TopicArguments<T>): void;
export function emit<Args extends unknown[]>(topic: OwnTopic<Args>, ...args: Args): void;
export function emit(topic: string, ...args: unknown[]): void {
  emitter.tell(topic, args);
  channel.tell(topic, [args.length === 1 ? args[0] : args]);
}

/** Sends one piece of data, to the same listeners in the same order. */
export function publish<T extends Topic>(topic: T, data: Data<TopicArguments<T>>): void;
export function publish(topic: OwnTopic, data?: unknown): void;
export function publish(topic: string, data?: unknown): void {
  emitter.tell(topic, [data]);
  channel.tell(topic, [data]);
}

/** Hears an event with its arguments. The result ends it. */
export function on<T extends Topic>(topic: T, listener: ListenerOf<T>): () => void;
export function on<Args extends unknown[]>(
  topic: OwnTopic<Args>,
  listener: NoInfer<(...args: Args) => void>,
): () => void;
export function on(topic: string, listener: (...args: never[]) => void): () => void {
  return emitter.add(topic, listener);
}

/** Hears an event as one piece of data: its argument, or the list of its arguments. The result ends it. */
export function subscribe<T extends Topic>(topic: T, listener: (data: Data<TopicArguments<T>>) => void): () => void;
export function subscribe<D>(topic: OwnTopic, listener: (data: D) => void): () => void;
export function subscribe(topic: string, listener: (data: never) => void): () => void {
  return channel.add(topic, listener);
}

/**
 * Tells whoever has opened a page under a name of his own, a web module or the client itself. By such a name nobody is
 * told of an event that is the client's. The client itself hears it by `namedTopic`.
 */
export const publishNamed = (name: string | undefined, data: unknown): void => {
  const topic = name && pageTopic(name, 'send');
  if (topic) publish(topic, data);
};

/** Calls `load` after each of these events while the component is mounted; once for events sent in one go. */
export function useReload(topics: readonly AnyTopic[], load: () => void): void {
  const latest = useLatest(load);
  const names = topics.join('\n');
  useEffect(() => {
    let mounted = true;
    let waiting = false;
    const reload = () => {
      if (waiting) return;
      waiting = true;
      queueMicrotask(() => {
        waiting = false;
        if (mounted) latest.current();
      });
    };
    const ends = names.split('\n').map((topic) => emitter.add(topic, reload));
    return () => {
      mounted = false;
      for (const end of ends) end();
    };
  }, [names]);
}
