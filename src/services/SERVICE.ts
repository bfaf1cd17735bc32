import { AppConstants } from '#/core/constants';
import * as account from './account';
import * as antiEpidemic from './antiEpidemic';
import * as appModules from './appModules';
import * as approvals from './approvals';
import * as bimStatistics from './bimStatistics';
import * as buildingPlans from './buildingPlans';
import * as buildings from './buildings';
import * as clockIn from './clockIn';
import * as constructionLogs from './constructionLogs';
import * as designResults from './designResults';
import * as designStatistics from './designStatistics';
import * as dictionaries from './dictionaries';
import * as documents from './documents';
import * as emergencyContacts from './emergencyContacts';
import * as equipmentAcceptance from './equipmentAcceptance';
import * as events from './events';
import * as fixedPoints from './fixedPoints';
import * as imageProgress from './imageProgress';
import * as inspectionForms from './inspectionForms';
import * as internalPlans from './internalPlans';
import * as markups from './markups';
import * as materials from './materials';
import * as measurement from './measurement';
import * as messages from './messages';
import * as models from './models';
import * as organisation from './organisation';
import * as outsideInspection from './outsideInspection';
import * as patrols from './patrols';
import * as people from './people';
import * as periodicInspections from './periodicInspections';
import * as plans from './plans';
import * as previewAddresses from './previewAddresses';
import * as progress from './progress';
import * as projectSetup from './projectSetup';
import * as projects from './projects';
import * as push from './push';
import * as quality from './quality';
import * as safety from './safety';
import * as samples from './samples';
import * as tasks from './tasks';
import * as tenant from './tenant';
import * as tenantConfigs from './tenantConfigs';
import * as todo from './todo';
import * as credentials from './transport/credentials';
import * as restPlaceholders from './transport/restPlaceholders';
import * as webRequests from './transport/webRequests';
import * as watermark from './watermark';
import * as weather from './weather';
import * as webPackage from './webPackage';
import * as weeklyReports from './weeklyReports';
import * as workflow from './workflow';

/**
 * Every function of the services for those who look one up by its name, as web modules do. Pages import what they need
 * from the module of its domain, so that none loads the requests of all.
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
  ...outsideInspection,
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
