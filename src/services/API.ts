import { AppConstants } from '#/core/constants';
import * as account from './api/account';
import * as appModules from './api/appModules';
import * as approvals from './api/approvals';
import * as buildings from './api/buildings';
import * as dictionaries from './api/dictionaries';
import * as documents from './api/documents';
import * as equipmentAcceptance from './api/equipmentAcceptance';
import * as events from './api/events';
import * as fixedPoints from './api/fixedPoints';
import * as inspectionForms from './api/inspectionForms';
import * as markups from './api/markups';
import * as measurement from './api/measurement';
import * as messages from './api/messages';
import * as models from './api/models';
import * as organisation from './api/organisation';
import * as outsideInspection from './api/outsideInspection';
import * as patrols from './api/patrols';
import * as people from './api/people';
import * as progress from './api/progress';
import * as projects from './api/projects';
import * as push from './api/push';
import * as quality from './api/quality';
import * as safety from './api/safety';
import * as tenantConfigs from './api/tenantConfigs';
import * as todo from './api/todo';
import * as watermark from './api/watermark';
import * as weather from './api/weather';
import * as webPackage from './api/webPackage';
import * as request from './request';
import * as responseCache from './responseCache';
import * as rest from './rest';
import * as uploads from './uploads';
import * as webRequests from './webRequests';

/** The functions that always call the server, by name. Of two equal names the later one counts. */
export const API = {
  ...projects,
  ...buildings,
  ...organisation,
  ...people,
  ...patrols,
  ...uploads,
  ...account,
  ...AppConstants,
  ...appModules,
  ...events,
  ...quality,
  ...safety,
  ...measurement,
  ...fixedPoints,
  ...inspectionForms,
  ...progress,
  ...approvals,
  ...equipmentAcceptance,
  ...outsideInspection,
  ...models,
  ...documents,
  ...markups,
  ...webRequests,
  ...messages,
  ...push,
  ...rest,
  ...tenantConfigs,
  ...todo,
  ...watermark,
  ...weather,
  ...request,
  ...dictionaries,
  ...responseCache,
  ...webPackage,
};
