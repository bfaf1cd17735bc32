import { AppConstants } from '#/core/constants';
import * as account from './api/account';
import * as appModules from './api/appModules';
import * as dictionaries from './api/dictionaries';
import * as documents from './api/documents';
import * as events from './api/events';
import * as fixedPoints from './api/fixedPoints';
import * as inspectionForms from './api/inspectionForms';
import * as markups from './api/markups';
import * as measurement from './api/measurement';
import * as messages from './api/messages';
import * as models from './api/models';
import * as organisation from './api/organisation';
import * as patrols from './api/patrols';
import * as projects from './api/projects';
import * as push from './api/push';
import * as quality from './api/quality';
import * as safety from './api/safety';
import * as tenantConfigs from './api/tenantConfigs';
import * as webPackage from './api/webPackage';
import * as workflow from './api/workflow';
import * as approvals from './approvals';
import * as ties from './bills/ties';
import * as buildings from './buildings';
import * as buildingPlans from './dashboards/buildingPlans';
import * as designResults from './dashboards/designResults';
import * as designStatistics from './dashboards/designStatistics';
import * as internalPlans from './dashboards/internalPlans';
import * as weeklyReports from './dashboards/weeklyReports';
import * as equipmentAcceptance from './materialEntryRecords';
import * as materials from './materials';
import * as people from './people';
import * as periodicInspections from './periodicInspections';
import * as plans from './plans';
import * as progress from './progress';
import * as projectSetup from './projectSetup';
import * as responseCache from './responseCache';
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
import * as todo from './todo';
import * as request from './transport/request';
import * as rest from './transport/rest';
import * as webRequests from './transport/webRequests';
import * as uploads from './uploads';
import * as watermark from './watermark';

/** The functions that always call the server, by name. Of two equal names the later one counts. */
export const API = {
  ...projects,
  ...projectSetup,
  ...bimStatistics,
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
  ...designResults,
  ...equipmentAcceptance,
  ...materials,
  ...ties,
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
