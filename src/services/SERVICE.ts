// Answers the reads that the first pages of a session begin with.
import './responseCache';
import { AppConstants } from '#/core/constants';
import * as buildings from './api/buildings';
import * as models from './api/models';
import * as outsideInspection from './api/outsideInspection';
import * as todo from './api/todo';
import * as appModules from './appModules';
import * as dictionaries from './dictionaries';
import * as events from './events';
import * as messages from './messages';
import * as organisation from './organisation';
import * as projectInfo from './projectInfo';
import * as quality from './quality';
import * as restPlaceholders from './restPlaceholders';
import * as tenant from './tenant';
import * as tenantConfigs from './tenantConfigs';
import * as watermark from './watermark';
import * as weather from './weather';
import * as webPackage from './webPackage';
import * as webRequests from './webRequests';

/** What is more than a request: local copies, fallbacks. Of two equal names the later one counts. */
export const SERVICE = {
  ...AppConstants,
  ...projectInfo,
  ...buildings,
  ...models,
  ...quality,
  ...outsideInspection,
  ...messages,
  ...weather,
  ...webRequests,
  ...restPlaceholders,
  ...appModules,
  ...tenantConfigs,
  ...events,
  ...tenant,
  ...todo,
  ...watermark,
  ...dictionaries,
  ...organisation,
  ...webPackage,
};
