export interface AppMessage {
  text: string;
  tag?: string;
}

const listeners = new Set<(message: AppMessage) => void>();

/** Shows short messages to the user from code that renders nothing. */
export const AppMessageDispatcher = {
  dispatch(text: string, tag?: string): void {
    for (const listener of listeners) listener({ text, tag });
  },
  subscribe(listener: (message: AppMessage) => void): () => void {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};
