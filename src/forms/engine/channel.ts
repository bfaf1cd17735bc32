import { createContext, use, useEffect, useRef, useState } from 'react';
import { ownTopic, publish, subscribe } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import type { Field } from './field';

/** How the fields of a form tell each other what was chosen. */
export interface Channel {
  publish: (topic: string, data?: unknown) => void;
  hear: <Data>(topic: string, hear: (data: Data) => void) => () => void;
  mark?: (field: Field, moves?: boolean) => void;
}

/** The field that a view stands for. */
export const FieldContext = createContext<Field | null>(null);

/** Keeps something with the field, as a reference does, but also over an interruption. Only plain values survive that. */
export function useFieldMemory<Memory>(): { current: Memory | undefined } {
  const own = useRef<Memory>(undefined);
  const field = use(FieldContext);
  if (!field) return own;
  return {
    get current() {
      return field.memory as Memory | undefined;
    },
    set current(memory) {
      field.memory = memory;
    },
  };
}

/** Lets a view show that its value has changed by itself; see `Form.mark`. */
export function useMark(): (moves?: boolean) => void {
  const { mark } = use(ChannelContext);
  const field = use(FieldContext);
  return (moves) => field && mark?.(field, moves);
}

interface Words {
  has: (part: string) => boolean;
  add: (parts: readonly string[]) => void;
}

/**
 * The parts of a field's value that are somebody's word: what the user has set, and what a stored record `held` when the
 * form began. Defaults leave them alone.
 */
export function useWords(held: readonly string[]): Words {
  const memory = useFieldMemory<readonly string[]>();
  const field = use(FieldContext);
  const [start] = useState(() => memory.current ?? (field?.touched ? held : []));
  // A form that comes back must know them although the user has set nothing since.
  useEffect(() => {
    memory.current ??= start;
  });
  const words = () => memory.current ?? start;
  return {
    has: (part) => words().includes(part),
    add: (parts) => {
      memory.current = [...new Set([...words(), ...parts])];
    },
  };
}

/** Fields that stand outside a form reach the whole client. */
export const ChannelContext = createContext<Channel>({
  publish: (topic, data) => publish(ownTopic(topic), data),
  hear: (topic, hear) => subscribe(ownTopic(topic), hear),
});

export const usePublish = (): Channel['publish'] => use(ChannelContext).publish;

/** Hears a topic while the view is on the page. */
export function useTopic<Data>(topic: string | null | undefined, hear: (data: Data) => void): void {
  const channel = use(ChannelContext);
  const latest = useLatest(hear);
  useEffect(() => (topic ? channel.hear<Data>(topic, (data) => latest.current(data)) : undefined), [channel, topic]);
}

export const openingOf = (dataKey: string): string => `open ${dataKey}`;

/** Lets the form open a view by itself, where its field asks for that; see `opensByItself`. */
export function useOpening(open: () => void): void {
  const field = use(FieldContext);
  useTopic(field && openingOf(field.dataKey), open);
}
