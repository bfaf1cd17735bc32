import type { Id } from '#/core/ids';
import * as restPlaceholders from '#/transport/restPlaceholders';
import * as account from './account';
import * as appModules from './appModules';
import * as bimFiles from './bimFiles';
import { common } from './common';
import * as dictionaries from './dictionaries';
import * as documents from './documents';
import * as previewAddresses from './documents/previewAddresses';
import * as events from './events';
import * as fixedPoints from './fixedPoints';
import * as inspectionForms from './inspectionForms';
import * as markups from './markups';
import * as measurement from './measurement';
import * as messages from './messages';
import * as models from './models';
import * as organisation from './organisation';
import * as patrols from './patrols';
import * as projects from './projects';
import * as push from './push';
import * as quality from './quality';
import * as safety from './safety';
import * as sampleBill from './safety/sampleBill';
import * as tenant from './tenant';
import * as tenantConfigs from './tenantConfigs';
import * as uploads from './uploads';
import * as webPackage from './webPackage';
import * as workflow from './workflow';

/**
 * All functions of the services, for callers that look them up by name, such as web modules. Pages import from the
 * module of their domain instead, so that they do not load everything.
 */
export const SERVICE = {
  ...common,
  ...account,
  ...projects,
  ...patrols,
  ...models,
  ...bimFiles,
  ...documents,
  /** Editions know this function with three more parameters, which are not used. */
  deleteDocFileBatch: (
    containerId: Id,
    fileIds: Id[],
    _projectId?: Id,
    _versionId?: Id,
    _isModel?: boolean,
    purge = false,
  ) => documents.deleteDocFileBatch(containerId, fileIds, purge),
  ...previewAddresses,
  ...markups,
  ...quality,
  ...safety,
  ...sampleBill,
  ...measurement,
  ...fixedPoints,
  ...inspectionForms,
  ...workflow,
  ...messages,
  ...push,
  ...restPlaceholders,
  ...appModules,
  ...tenantConfigs,
  ...uploads,
  ...events,
  ...tenant,
  ...dictionaries,
  ...organisation,
  ...webPackage,
};
