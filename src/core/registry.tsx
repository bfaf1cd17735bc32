import { type ComponentType, useEffect, useState } from 'react';
import type { Reducer } from 'redux';
import { loadSharedBundle } from '#/platform/window/sharedBundle';

// biome-ignore lint/suspicious/noExplicitAny: pages and views are opened by name, each with properties of its own
export type AnyComponent = ComponentType<any>;

/** A page or view as registered: the component, or a record that holds it beside options for the navigator. */
export type RegisteredView = AnyComponent | { screen: AnyComponent; navigationOptions?: object };

/** What a feature offers to the rest of the client, by name. It loads at start, so it holds no page code itself. */
export interface FeatureRegistry {
  pages: Record<string, RegisteredView>;
  views: Record<string, RegisteredView>;
  reducers: Record<string, Reducer>;
}

export type LazyComponent<Props = unknown> = AnyComponent & {
  /** What it is drawn with; for types alone. */
  props?: Props;
  /** Fetches the code ahead of its use. */
  preload(): Promise<void>;
};

/** What stands in a page's place while its code is on the way; filled at start. */
export const lazySlots: { Waiting?: ComponentType } = {};

interface Loader {
  component(): AnyComponent | undefined;
  load(): Promise<void>;
}

function Lazy({ loader, given }: { loader: Loader; given: object }) {
  const [failure, setFailure] = useState<unknown>();
  const [, redraw] = useState({});
  const Loaded = loader.component();
  const isMissing = !Loaded;
  useEffect(() => {
    if (isMissing) loader.load().then(() => redraw({}), setFailure);
  }, [loader, isMissing]);
  if (failure) throw failure;
  if (Loaded) return <Loaded {...given} />;
  return lazySlots.Waiting ? <lazySlots.Waiting /> : null;
}

/**
 * Pages and views that load as one piece of code, when the first of them is drawn. From then on all of them draw at
 * once. React's own lazy components hold back what follows a loading view for a third of a second, which every first
 * opening would feel.
 */
export function lazyParts<Parts extends object>(fetchParts: () => Promise<Parts>) {
  let parts: Parts | undefined;
  const load = async () => {
    if (parts) return;
    await loadSharedBundle();
    parts = await fetchParts();
  };
  return <Name extends keyof Parts & string>(
    name: Name,
  ): LazyComponent<Parts[Name] extends (props: infer Props) => unknown ? Props : unknown> => {
    const loader: Loader = { component: () => parts?.[name] as AnyComponent | undefined, load };
    return Object.assign((props: object) => <Lazy loader={loader} given={props} />, { preload: load });
  };
}

/** A page whose code is loaded when it is first opened. */
export const lazyPage = <Part extends { default: AnyComponent }>(load: () => Promise<Part>) =>
  lazyParts(load)('default');
