import { createElement } from 'react';
import { View } from 'react-native';
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { clientRecord } from '#/platform/client';

/** What only a client under test opens, by naming it in its address: "/?page=WidgetGalleryPage". */
const pages: FeatureRegistry['pages'] = {
  WidgetGalleryPage: lazyPage(() => import('#/widgets/gallery/WidgetGallery')),
  FormTrialPage: lazyPage(() => import('#/pages/common/forms/trial/FormTrialPage')),
  PeopleTrialPage: lazyPage(() => import('#/pages/common/people/PeopleTrialPage')),
  ListTrialPage: lazyPage(() => import('#/pages/common/lists/ListTrialPage')),
  ListBenchPage: lazyPage(() => import('#/pages/common/lists/ListBenchPage')),
  /** The client with nothing to show, to measure others against. */
  EmptyPage: () => createElement(View, { testID: 'empty' }),
};

export const testPages: FeatureRegistry = { pages: clientRecord.test ? pages : {}, views: {}, reducers: {} };

export const askedTestPage = (): string | undefined => {
  const name = new URLSearchParams(globalThis.location?.search).get('page') ?? '';
  return Object.hasOwn(testPages.pages, name) ? name : undefined;
};
