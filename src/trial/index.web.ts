/*
 * Registers the test pages for browsers and finds which one the address asks for. Apart from the
 * empty page, a page's code is behind a dynamic import, so it loads on demand.
 */
import { createElement } from 'react';
import { View } from 'react-native';
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { clientRecord } from '#/platform/client';

/** Pages for a client under test, opened by name in the address: "/?page=WidgetGalleryPage". */
const pages = {
  /** The client without content, as a baseline for measurements. */
  EmptyPage: () => createElement(View, { testID: 'empty' }),
  FormTrialPage: lazyPage(() => import('./forms/FormTrialPage')),
  ListBenchPage: lazyPage(() => import('./ListBenchPage')),
  ListTrialPage: lazyPage(() => import('./ListTrialPage')),
  FullDevicePage: lazyPage(() => import('./FullDevicePage')),
  EditionTrialPage: lazyPage(() => import('./EditionTrialPage')),
  MediaTrialPage: lazyPage(() => import('./MediaTrialPage')),
  OfflineBenchPage: lazyPage(() => import('./OfflineBenchPage')),
  PeopleTrialPage: lazyPage(() => import('./PeopleTrialPage')),
  StepTrialPage: lazyPage(() => import('./forms/StepTrialPage')),
  WidgetGalleryPage: lazyPage(() => import('./widgets/WidgetGallery')),
} satisfies FeatureRegistry['pages'];

/**
 * Chosen once, when this module loads; changing clientRecord.test later neither adds nor removes
 * pages.
 */
export const trial = { pages: clientRecord.test ? pages : {}, views: {}, reducers: {} } satisfies FeatureRegistry;

export const askedTrialPage = (): string | undefined => {
  const name = new URLSearchParams(globalThis.location?.search).get('page') ?? '';
  // Own keys only: "?page=ListTrialPage" gives that name in a test client, while "?page=toString"
  // gives undefined although objects inherit toString. With no pages registered, no name matches.
  return Object.hasOwn(trial.pages, name) ? name : undefined;
};
