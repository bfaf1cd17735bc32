import { createContext, use, useEffect, useRef, useState } from 'react';
import { ownTopic, publish, subscribe } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import type { Field } from './field';

/** Lets the fields of a form notify each other of changes. */
export interface Channel {
  publish: (topic: string, data?: unknown) => void;
  listen: <Data>(topic: string, listener: (data: Data) => void) => () => void;
  highlight?: (field: Field, moves?: boolean) => void;
}

/** The field that a view belongs to. */
export const FieldContext = createContext<Field | null>(null);

/** Like a ref, but the value is stored with the field and survives a restart. Only plain values can be stored. */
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

/** Lets a view highlight that its value has changed automatically; see `Form.highlight`. */
export function useHighlight(): (moves?: boolean) => void {
  const { highlight } = use(ChannelContext);
  const field = use(FieldContext);
  return (moves) => field && highlight?.(field, moves);
}

interface UserSetParts {
  has: (part: string) => boolean;
  add: (parts: readonly string[]) => void;
}

/**
 * The parts of a field's value that the user has set, or that a stored record contained (`initial`) when the form was
 * opened. Defaults must not overwrite them.
 */
export function useUserSetParts(initial: readonly string[]): UserSetParts {
  const memory = useFieldMemory<readonly string[]>();
  const field = use(FieldContext);
  const [start] = useState(() => memory.current ?? (field?.touched ? initial : []));
  // Store them in the field right away, so that a restored form knows them even without another change.
  useEffect(() => {
    memory.current ??= start;
  });
  const current = () => memory.current ?? start;
  return {
    has: (part) => current().includes(part),
    add: (parts) => {
      memory.current = [...new Set([...current(), ...parts])];
    },
  };
}

/** Without a form, fields use topics of the whole client. */
export const ChannelContext = createContext<Channel>({
  publish: (topic, data) => publish(ownTopic(topic), data),
  listen: (topic, listener) => subscribe(ownTopic(topic), listener),
});

export const usePublish = (): Channel['publish'] => use(ChannelContext).publish;

/** Subscribes to a topic while the view is mounted. */
export function useTopic<Data>(topic: string | null | undefined, listener: (data: Data) => void): void {
  const channel = use(ChannelContext);
  const latest = useLatest(listener);
  useEffect(() => (topic ? channel.listen<Data>(topic, (data) => latest.current(data)) : undefined), [channel, topic]);
}

export const openingTopic = (dataKey: string): string => `open ${dataKey}`;

/** Lets the form open this view automatically if its field has `opensAutomatically`. */
export function useOpening(open: () => void): void {
  const field = use(FieldContext);
  useTopic(field && openingTopic(field.dataKey), open);
}
