import * as request from '#/transport/request';
import * as responseCache from '#/transport/responseCache';
import * as rest from '#/transport/rest';
import * as uploads from '#/transport/uploads';
import * as account from './account/api';
import * as appModules from './appModules/api';
import * as bimFiles from './bimFiles/api';
import { common } from './common';
import * as dictionaries from './dictionaries/api';
import * as documents from './documents/api';
import { getPreviewUrl } from './documents/previewAddresses';
import * as events from './events/api';
import * as fixedPoints from './fixedPoints/api';
import * as inspectionForms from './inspectionForms/api';
import * as markups from './markups/api';
import * as measurement from './measurement/api';
import * as messages from './messages/api';
import * as models from './models/api';
import * as organisation from './organisation/api';
import * as patrols from './patrols/api';
import * as projects from './projects/api';
import * as push from './push/api';
import * as quality from './quality/api';
import * as safety from './safety/api';
import * as tenantConfigs from './tenantConfigs/api';
import * as webPackage from './webPackage/api';
import * as workflow from './workflow/api';

/** Functions that always call the server, found by name. If two modules have the same name, the later one wins. */
export const API = {
  ...common,
  ...projects,
  ...organisation,
  ...patrols,
  ...uploads,
  ...account,
  ...appModules,
  ...events,
  ...quality,
  ...safety,
  ...measurement,
  ...fixedPoints,
  ...inspectionForms,
  ...workflow,
  ...models,
  ...bimFiles,
  ...documents,
  getPreviewUrl,
  ...markups,
  ...messages,
  ...push,
  ...rest,
  ...tenantConfigs,
  ...request,
  ...dictionaries,
  ...responseCache,
  ...webPackage,
};
