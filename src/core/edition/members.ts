import { appType, isStandard } from '../env';
import { commonMembers } from './modules/common';
import { filterMembers } from './modules/filters';
import { pageMembers } from './modules/pages';
import { planMembers } from './modules/plan';
import { qualityMembers } from './modules/quality';
import { safetyMembers } from './modules/safety';
import { siteRecordMembers } from './modules/siteRecords';
import { externalSettings } from './standard/externalSettings';
import { general } from './standard/general';
import { inspections } from './standard/inspections';
import { login } from './standard/login';
import { look } from './standard/look';
import { requests } from './standard/requests';

/** The settings of the standard edition, without the module configurations that are built from them. */
export const standardMembers = {
  appType,
  isStandard,
  ...general,
  ...login,
  ...inspections,
  ...requests,
  ...look,
  ...commonMembers,
  ...planMembers,
  ...qualityMembers,
  ...safetyMembers,
  ...siteRecordMembers,
  ...pageMembers,
  ...filterMembers,
  ...externalSettings,
};

/** Only customer editions define these. If one is missing, it counts as off. */
interface CustomerHooks {
  showToDoList?: () => boolean;
  isMorvisk?: () => boolean;
  isSerrowinTask?: () => boolean;
  isShowDoneList?: () => boolean;
  isHideNotAgree?: () => boolean;
  /** The web package that replaces the project's home page. */
  homeData?: () => { moduleCode?: string; params?: object };
}

export type EditionMembers = typeof standardMembers & CustomerHooks;
