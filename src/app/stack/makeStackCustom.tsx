/*
 * Builds the navigation container with a screen for each route, and hands its navigation object to
 * the caller through `onRef`. PageFrame surrounds PageBoundary, so a page that fails keeps its
 * frame. MissingPage takes the place of a page that findPageByKey does not find. Changes of the
 * state update `storage.currentRouteName`, by which receivePush sees whether the home page is on
 * top.
 */
import { NavigationContainer, useNavigationContainerRef } from '@react-navigation/native';
import { useCallback } from 'react';
import { findPageByKey } from '#/core/lookup';
import { lazyParts, type RegisteredView } from '#/core/registry';
import { type Navigator, storage } from '#/core/session';
import { countOpenPages } from '#/platform/shell';
import { pageAddress } from '#/platform/window/page';
import { PageBoundary } from './PageBoundary';
import { PageFrame } from './PageFrame';
import { options, Stack } from './Stack';

export interface StackInstance {
  _navigation: Navigator;
}

interface StackSettings {
  initialRouteName: string;
  initialRouteParams: object;
}

interface Props extends StackSettings {
  routes: Record<string, RegisteredView>;
  onRef(instance: StackInstance): void;
}

const MissingPage = lazyParts(() => import('./MissingPage'))('MissingPage');

/**
 * Makes the browser's back and forward keys work without writing pages or their parameters into the address, where
 * others could read passwords and names.
 */
const linking = {
  prefixes: [],
  // The address yields no state, so the stack starts with initialRouteName whatever the address
  // says.
  getStateFromPath: () => undefined,
  // Returns the address that the page already has, so navigation does not change its text. Path
  // '/app' with query 'a=1' gives '/app?a=1', and no address gives an empty text. The number of
  // open pages is reported from here too.
  getPathFromState: ({ routes }: { routes: readonly unknown[] }) => {
    countOpenPages(routes.length);
    const { path = '', query } = pageAddress() ?? {};
    return query ? `${path}?${query}` : path;
  },
};

function RootStack({ routes, initialRouteName, initialRouteParams, onRef }: Props) {
  const ref = useNavigationContainerRef<Record<string, object | undefined>>();
  // The container cannot handle actions before it is ready, so the navigation object is handed out
  // only now. Its methods ask `ref` at each call, so getState returns the present state.
  const onReady = useCallback(() => {
    const _navigation: Navigator = {
      dispatch: (action) => ref.dispatch(action),
      getState: () => ref.getRootState(),
    };
    onRef({ _navigation });
  }, [ref, onRef]);
  // The first page gets a screen even if the routes lack it. With routes A and B and the first
  // page X, the screens are A, B and X.
  const names = Object.keys(routes);
  return (
    <NavigationContainer
      ref={ref}
      linking={linking}
      documentTitle={{ enabled: false }}
      onReady={onReady}
      onStateChange={() => {
        storage.currentRouteName = ref.getCurrentRoute()?.name;
      }}
    >
      <Stack.Navigator
        initialRouteName={initialRouteName}
        screenOptions={options}
        screenLayout={({ route, children }) => (
          <PageFrame name={route.name}>
            <PageBoundary>{children}</PageBoundary>
          </PageFrame>
        )}
      >
        {(initialRouteName in routes ? names : [...names, initialRouteName]).map((name) => (
          <Stack.Screen
            key={name}
            name={name}
            getComponent={() => findPageByKey(name) ?? MissingPage}
            initialParams={name === initialRouteName ? initialRouteParams : undefined}
          />
        ))}
      </Stack.Navigator>
    </NavigationContainer>
  );
}

/** A stack of pages that starts with the given one. A new key discards the old stack with all its pages. */
export const makeStackCustom = (
  routes: Record<string, RegisteredView>,
  settings: StackSettings,
  onRef: (instance: StackInstance) => void,
  key: number,
) => <RootStack key={key} routes={routes} onRef={onRef} {...settings} />;
