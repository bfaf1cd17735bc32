import { createElement } from 'react';
import { View } from 'react-native';
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { clientRecord } from '#/platform/client';

/** What only a client under test opens, by naming it in its address: "/?page=WidgetGalleryPage". */
const pages = {
  /** The client with nothing to show, to measure others against. */
  EmptyPage: () => createElement(View, { testID: 'empty' }),
  FormTrialPage: lazyPage(() => import('./forms/FormTrialPage')),
  ListBenchPage: lazyPage(() => import('./ListBenchPage')),
  ListTrialPage: lazyPage(() => import('./ListTrialPage')),
  EditionTrialPage: lazyPage(() => import('./EditionTrialPage')),
  MediaTrialPage: lazyPage(() => import('./MediaTrialPage')),
  OfflineBenchPage: lazyPage(() => import('./OfflineBenchPage')),
  PeopleTrialPage: lazyPage(() => import('./PeopleTrialPage')),
  StepTrialPage: lazyPage(() => import('./forms/StepTrialPage')),
  WidgetGalleryPage: lazyPage(() => import('./widgets/WidgetGallery')),
} satisfies FeatureRegistry['pages'];

export const trial = { pages: clientRecord.test ? pages : {}, views: {}, reducers: {} } satisfies FeatureRegistry;

export const askedTrialPage = (): string | undefined => {
  const name = new URLSearchParams(globalThis.location?.search).get('page') ?? '';
  return Object.hasOwn(trial.pages, name) ? name : undefined;
};
