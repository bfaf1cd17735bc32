/** Parameters may hold functions and views: they reach the page unchanged. */
export type PageParams = Record<string, unknown>;

interface StackPage {
  key?: string;
  name: string;
  params?: object;
}

/** What the session uses of a stack navigator; a page's `navigation` and the root container's reference both fit. */
export interface Navigator {
  dispatch(action: { type: string; payload?: object }): void;
  getState(): { index: number; routes: readonly StackPage[] } | undefined;
}

/** "None" means the root stack. */
export type MaybeNavigator = Navigator | null | undefined;
