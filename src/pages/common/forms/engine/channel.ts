import { createContext, use, useEffect, useRef } from 'react';
import { publish, subscribe } from '#/platform/events';

/** How the fields of a form tell each other what was chosen. */
export interface Channel {
  publish: (topic: string, data?: unknown) => void;
  hear: <Data>(topic: string, hear: (data: Data) => void) => () => void;
}

/** Fields that stand outside a form reach the whole client. */
export const ChannelContext = createContext<Channel>({ publish, hear: subscribe });

export const usePublish = (): Channel['publish'] => use(ChannelContext).publish;

/** Hears a topic while the view is on the page. */
export function useTopic<Data>(topic: string | null | undefined, hear: (data: Data) => void): void {
  const channel = use(ChannelContext);
  const latest = useRef(hear);
  useEffect(() => {
    latest.current = hear;
  });
  useEffect(() => (topic ? channel.hear<Data>(topic, (data) => latest.current(data)) : undefined), [channel, topic]);
}
