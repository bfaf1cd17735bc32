import { type ComponentType, useEffect, useState } from 'react';
import type { Reducer } from 'redux';
import { loadSharedBundle } from '#/platform/window/sharedBundle';

// biome-ignore lint/suspicious/noExplicitAny: pages and views are opened by name, each with properties of its own
export type AnyComponent = ComponentType<any>;

/** A registered page or view: the component, or a record with the component and options for the navigator. */
export type RegisteredView = AnyComponent | { screen: AnyComponent; navigationOptions?: object };

/** What a feature provides to the rest of the client. It is loaded at start-up, so it must not import page code. */
export interface FeatureRegistry {
  pages: Record<string, RegisteredView>;
  views: Record<string, RegisteredView>;
  reducers: Record<string, Reducer>;
}

export type LazyComponent<Props = unknown> = AnyComponent & {
  /** Props of the component. Only for the type checker. */
  props?: Props;
  /** Loads the code before it is needed. */
  preload(): Promise<void>;
};

/** Shown while the code of a page is loading. Set at start-up. */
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
 * Pages and views that are loaded together when the first of them is rendered. React's own lazy components delay what
 * follows a loading view by a third of a second, which users would notice.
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
