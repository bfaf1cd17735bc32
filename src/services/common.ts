import { AppConstants } from '#/core/constants';
import * as webRequests from '#/transport/webRequests';
import * as linkRequests from './bills/linkRequests';
import * as buildings from './buildings';
import * as buildingPlans from './dashboards/buildingPlans';
import * as designResults from './dashboards/designResults';
import * as designStatistics from './dashboards/designStatistics';
import * as internalPlans from './dashboards/internalPlans';
import * as weeklyReports from './dashboards/weeklyReports';
import * as materials from './materials';
import * as equipmentAcceptance from './materials/entryRecords';
import * as people from './people';
import * as periodicInspections from './periodicInspections';
import * as watermark from './photoWatermark/api';
import * as plans from './plans';
import * as progress from './progress';
import * as projectSetup from './projectSetup';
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
import * as approvals from './workflow/flows';

/** The part of `API` and `SERVICE` that is the same: subjects whose functions need no answer without the server. */
export const common = {
  ...projectSetup,
  ...bimStatistics,
  ...buildings,
  ...people,
  ...AppConstants,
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
  ...tasks,
  ...antiEpidemic,
  ...clockIn,
  ...constructionLogs,
  ...credentials,
  ...emergencyContacts,
  ...designResults,
  ...equipmentAcceptance,
  ...materials,
  ...linkRequests,
  ...webRequests,
  ...todo,
  ...watermark,
  ...weather,
};
