import { type ComponentType, lazy } from 'react';
import type { Reducer } from 'redux';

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

/** A page whose code is loaded when it is first opened; the stack shows the loading view meanwhile. */
export const lazyPage = (load: () => Promise<{ default: AnyComponent }>): AnyComponent => lazy(load);
