import { lazyPage, lazyParts } from '#/core/registry';

const page = lazyParts(() => import('./pages'));
const view = lazyParts(() => import('./DocVersionView'));
const designPage = lazyParts(() => import('./designPages'));

/** The versions of drawings and models, and the pages that show them as the menu configures it. */
export const versionPages = {
  DocVersionListPage: page('DocVersionListPage'),
  DocVersionView: page('DocVersionListPage'),
  DocModuleVersionPage: page('DocModuleVersionPage'),
  DocModuleVersionIntegratePage: page('DocModuleVersionIntegratePage'),
  SimpleDocIntegrationBuildingPage: lazyPage(() => import('./SimpleDocIntegrationBuildingPage')),
  DocDesignMainPage: designPage('DocDesignMainPage'),
  DocCarouselMainPage: designPage('DocCarouselMainPage'),
};

export const versionViews = {
  DocVersionView: view('DocVersionView'),
  DocIntegrationVersionView: view('DocIntegrationVersionView'),
};
