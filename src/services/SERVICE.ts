import { AppConstants } from '#/core/constants';
import * as restPlaceholders from '#/transport/restPlaceholders';
import * as webRequests from '#/transport/webRequests';
import * as account from './account';
import * as appModules from './appModules';
import * as ties from './bills/ties';
import * as buildings from './buildings';
import * as buildingPlans from './dashboards/buildingPlans';
import * as designResults from './dashboards/designResults';
import * as designStatistics from './dashboards/designStatistics';
import * as internalPlans from './dashboards/internalPlans';
import * as weeklyReports from './dashboards/weeklyReports';
import * as dictionaries from './dictionaries';
import * as documents from './documents';
import * as previewAddresses from './documents/previewAddresses';
import * as events from './events';
import * as fixedPoints from './fixedPoints';
import * as inspectionForms from './inspectionForms';
import * as markups from './markups';
import * as materials from './materials';
import * as equipmentAcceptance from './materials/entryRecords';
import * as measurement from './measurement';
import * as messages from './messages';
import * as models from './models';
import * as organisation from './organisation';
import * as patrols from './patrols';
import * as people from './people';
import * as periodicInspections from './periodicInspections';
import * as watermark from './photoWatermark/api';
import * as plans from './plans';
import * as progress from './progress';
import * as projectSetup from './projectSetup';
import * as projects from './projects';
import * as push from './push';
import * as quality from './quality';
import * as safety from './safety';
import * as samples from './samples';
import * as clockIn from './siteRecords/clockIn';
import * as constructionLogs from './siteRecords/constructionLogs';
import * as emergencyContacts from './siteRecords/emergencyContacts';
import * as antiEpidemic from './siteRecords/healthRecords';
import * as weather from './siteRecords/weather';
import * as credentials from './siteRecords/workerPapers';
import * as bimStatistics from './statistics/bimStatistics';
import * as imageProgress from './statistics/imageProgress';
import * as tasks from './tasks';
import * as tenant from './tenant';
import * as tenantConfigs from './tenantConfigs';
import * as todo from './todo';
import * as webPackage from './webPackage';
import * as workflow from './workflow';
import * as approvals from './workflow/flows';

/**
 * All functions of the services, for callers that look them up by name, such as web modules. Pages import from the
 * module of their domain instead, so that they do not load everything.
 */
export const SERVICE = {
  ...AppConstants,
  ...account,
  ...projects,
  ...projectSetup,
  ...bimStatistics,
  ...buildings,
  ...people,
  ...patrols,
  ...models,
  ...documents,
  ...previewAddresses,
  ...markups,
  ...quality,
  ...safety,
  ...measurement,
  ...fixedPoints,
  ...inspectionForms,
  ...ties,
  ...equipmentAcceptance,
  ...materials,
  ...periodicInspections,
  ...samples,
  ...plans,
  ...internalPlans,
  ...buildingPlans,
  ...weeklyReports,
  ...designStatistics,
  ...progress,
  ...imageProgress,
  ...approvals,
  ...workflow,
  ...tasks,
  ...antiEpidemic,
  ...clockIn,
  ...constructionLogs,
  ...credentials,
  ...emergencyContacts,
  ...messages,
  ...push,
  ...weather,
  ...webRequests,
  ...restPlaceholders,
  ...appModules,
  ...tenantConfigs,
  ...events,
  ...tenant,
  ...todo,
  ...watermark,
  ...designResults,
  ...dictionaries,
  ...organisation,
  ...webPackage,
};
