import { AppConstants } from '#/core/constants';
import * as request from '#/transport/request';
import * as responseCache from '#/transport/responseCache';
import * as rest from '#/transport/rest';
import * as uploads from '#/transport/uploads';
import * as webRequests from '#/transport/webRequests';
import * as account from './account/api';
import * as appModules from './appModules/api';
import * as ties from './bills/ties';
import * as buildings from './buildings';
import * as buildingPlans from './dashboards/buildingPlans';
import * as designResults from './dashboards/designResults';
import * as designStatistics from './dashboards/designStatistics';
import * as internalPlans from './dashboards/internalPlans';
import * as weeklyReports from './dashboards/weeklyReports';
import * as dictionaries from './dictionaries/api';
import * as documents from './documents/api';
import * as events from './events/api';
import * as fixedPoints from './fixedPoints/api';
import * as inspectionForms from './inspectionForms/api';
import * as markups from './markups/api';
import * as materials from './materials';
import * as equipmentAcceptance from './materials/entryRecords';
import * as measurement from './measurement/api';
import * as messages from './messages/api';
import * as models from './models/api';
import * as organisation from './organisation/api';
import * as patrols from './patrols/api';
import * as people from './people';
import * as periodicInspections from './periodicInspections';
import * as watermark from './photoWatermark/api';
import * as plans from './plans';
import * as progress from './progress';
import * as projectSetup from './projectSetup';
import * as projects from './projects/api';
import * as push from './push/api';
import * as quality from './quality/api';
import * as safety from './safety/api';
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
import * as tenantConfigs from './tenantConfigs/api';
import * as todo from './todo';
import * as webPackage from './webPackage/api';
import * as workflow from './workflow/api';
import * as approvals from './workflow/flows';

/** Functions that always call the server, found by name. If two modules have the same name, the later one wins. */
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
