/** Parameters may be functions and views. They reach the page unchanged. */
export type PageParams = Record<string, unknown>;

interface StackPage {
  key?: string;
  name: string;
  params?: object;
}

/** The part of a stack navigator that the session uses. A page's `navigation` and the root container's ref match it. */
export interface Navigator {
  dispatch(action: { type: string; payload?: object; target?: string }): void;
  getState(): { key?: string; index: number; routes: readonly StackPage[] } | undefined;
}

/** Null and undefined stand for the root stack. */
export type MaybeNavigator = Navigator | null | undefined;
