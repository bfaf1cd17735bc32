import type { PageName } from '#/core/pages';
import type { MaybeNavigator, PageParams } from '#/core/session';
import { openWithRights } from '#/rights/messages/openPage';

export const QUALITY = 'Tellan_Integration_Quality_Manage_For_Mobile';

/**
 * Opens a page of the quality bills. Their rights are loaded first, because the user may not have opened that module
 * yet.
 */
export const openQuality = (navigation: MaybeNavigator, page: PageName, params: PageParams): void =>
  void openWithRights(navigation, { moduleCode: QUALITY }, page, params);
