import { useEffect, useState } from 'react';
import { useLatest } from '#/platform/useLatest';
import { useInOwnProject } from './inOwnProject';
import { type OwnTopic, pageTopic, type Topic, type TopicArguments } from './internal/topics';

export { namedTopic, type OwnTopic, ownTopic, pageTopic, type Topic, type TopicArguments } from './internal/topics';

type Listener = { handle: (...args: never[]) => void };

/** What `subscribe` passes on for an event: its argument if there is only one, otherwise the list of all. */
type Data<Args extends unknown[]> = Args extends [infer Only] ? Only : Args extends [(infer Only)?] ? Only : Args;

/** A listener for one event. For several events, it may fit any of them, e.g. by reading only the first argument. */
type ListenerOf<T extends Topic> = T extends Topic ? (...args: TopicArguments<T>) => void : never;

export type AnyTopic = Topic | OwnTopic;

class Listeners {
  private readonly byTopic = new Map<string, Set<Listener>>();

  add(topic: string, handle: Listener['handle']): () => void {
    const listener = { handle };
    const listeners = this.byTopic.get(topic) ?? new Set();
    this.byTopic.set(topic, listeners.add(listener));
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0 && this.byTopic.get(topic) === listeners) this.byTopic.delete(topic);
    };
  }

  /** A listener that throws does not stop the others. Listeners added or removed during the call are skipped. */
  emit(topic: string, args: unknown[]): void {
    const listeners = this.byTopic.get(topic);
    for (const listener of [...(listeners ?? [])]) {
      if (!listeners?.has(listener)) continue;
      try {
        listener.handle(...(args as never[]));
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
  emitter.emit(topic, args);
  channel.emit(topic, [args.length === 1 ? args[0] : args]);
}

/** Sends a single value to the same listeners in the same order. */
export function publish<T extends Topic>(topic: T, data: Data<TopicArguments<T>>): void;
export function publish(topic: OwnTopic, data?: unknown): void;
export function publish(topic: string, data?: unknown): void {
  emitter.emit(topic, [data]);
  channel.emit(topic, [data]);
}

/** Subscribes to an event with all its arguments. Returns the function that unsubscribes. */
export function on<T extends Topic>(topic: T, listener: ListenerOf<T>): () => void;
export function on<Args extends unknown[]>(
  topic: OwnTopic<Args>,
  listener: NoInfer<(...args: Args) => void>,
): () => void;
export function on(topic: string, listener: (...args: never[]) => void): () => void {
  return emitter.add(topic, listener);
}

/** Subscribes to an event as one value: its argument, or the list of all. Returns the function that unsubscribes. */
export function subscribe<T extends Topic>(topic: T, listener: (data: Data<TopicArguments<T>>) => void): () => void;
export function subscribe<D>(topic: OwnTopic, listener: (data: D) => void): () => void;
export function subscribe(topic: string, listener: (data: never) => void): () => void {
  return channel.add(topic, listener);
}

/**
 * Notifies the opener of a page, under the event name that the opener has passed: a web module, or a page of the
 * client, which listens with `namedTopic`. Such a name never triggers one of the client's own events.
 */
export const publishNamed = (name: string | undefined, data: unknown): void => {
  const topic = name && pageTopic(name, 'send');
  if (topic) publish(topic, data);
};

/**
 * Calls `load` after each of these events while the component is mounted. Several events in a row cause one call, and
 * those that come while another project is open above the page cause it when the user is back.
 */
export function useReload(topics: readonly AnyTopic[], load: () => void): void {
  const latest = useLatest(load);
  const [events, setEvents] = useState(0);
  const names = topics.join('\n');
  useEffect(() => {
    const count = () => setEvents((before) => before + 1);
    const ends = names.split('\n').map((topic) => emitter.add(topic, count));
    return () => {
      for (const end of ends) end();
    };
  }, [names]);
  const heard = useInOwnProject(events);
  useEffect(() => {
    if (heard) latest.current();
  }, [heard]);
}
