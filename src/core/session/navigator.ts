/** Parameters may be functions and views. They reach the page unchanged. */
export type PageParams = Record<string, unknown>;

interface StackPage {
  key?: string;
  name: string;
  params?: object;
}

/** The part of a stack navigator that the session uses. A page's `navigation` and the root container's ref match it. */
export interface Navigator {
  dispatch(action: { type: string; payload?: object }): void;
  getState(): { index: number; routes: readonly StackPage[] } | undefined;
  /** Only pages have this and the next function. */
  isFocused?(): boolean;
  addListener?(event: 'focus', listener: () => void): () => void;
}

/** Null and undefined stand for the root stack. */
export type MaybeNavigator = Navigator | null | undefined;
