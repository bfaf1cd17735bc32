import type { PageName } from '#/core/pages';
import type { MaybeNavigator, PageParams } from '#/core/session';
import { openWithRights } from '#/rights/messages/openPage';

export const QUALITY = 'Tellan_Integration_Quality_Manage_For_Mobile';

/** Opens a page of the quality bills, whose rights nobody has asked for as long as he has not opened their tile. */
export const openQuality = (navigation: MaybeNavigator, page: PageName, params: PageParams): void =>
  void openWithRights(navigation, { moduleCode: QUALITY }, page, params);
