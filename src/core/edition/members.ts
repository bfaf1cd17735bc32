import { appType, isStandard } from '../env';
import { commonMembers } from './modules/common';
import { filterMembers } from './modules/filters';
import { pageMembers } from './modules/pages';
import { planMembers } from './modules/plan';
import { qualityMembers } from './modules/quality';
import { safetyMembers } from './modules/safety';
import { siteRecordMembers } from './modules/siteRecords';
import { general } from './standard/general';
import { inspections } from './standard/inspections';
import { login } from './standard/login';
import { look } from './standard/look';
import { requests } from './standard/requests';
import { unread } from './standard/unread';

/** The answers of the standard edition, but for the builders that are made from them. */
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
  ...unread,
};

/** Only customer editions answer these; a caller takes a missing one as off. */
interface CustomerHooks {
  showToDoList?: () => boolean;
  isMorvisk?: () => boolean;
  isSerrowinTask?: () => boolean;
  isShowDoneList?: () => boolean;
  isHideNotAgree?: () => boolean;
  /** The web package that stands in for the project home. */
  homeData?: () => { moduleCode?: string; params?: object };
}

export type EditionMembers = typeof standardMembers & CustomerHooks;
