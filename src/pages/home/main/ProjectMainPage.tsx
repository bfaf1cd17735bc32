/*
 * Supplies the default entries of a project's home page, and the helper with which sibling pages
 * choose theirs. Each place in the menu is decided separately, so a menu that defines only headers
 * still gets the default drawer button, footer and floating button. While the project works
 * offline, another bar button and a banner are added.
 */
import type { ReactNode } from 'react';
import type { MenuEntry, MenuGroups } from '#/shell/menu';
import { BaseMainPage, type MainPageProps, newerLook } from '#/shell/menu/mainPage';
import { worksOffline } from '#/transport/network/connection';
import { fetchOfflineIcons, OfflineModeBanner } from './OfflineModeBanner';

export const drawerButton: MenuEntry = {
  type: 'MainLeftDrawerBarItemView',
  icon: 'icon_main_drawer_white.png',
};
const offlineButton: MenuEntry = { type: 'OfflineModalBarItemView', icon: 'icon_setting_offline_state.png' };

/** The menu's entries, or the client's defaults if there are none. */
export const orDefault = (entries: MenuEntry[], ...own: MenuEntry[]): MenuEntry[] => (entries.length ? entries : own);

/** The home page of a project. */
export class ProjectMainPage<Props extends MainPageProps = MainPageProps> extends BaseMainPage<Props> {
  addDefaults(groups: MenuGroups): MenuGroups {
    // Settle the default before adding the offline button. In the other order, an empty bar would
    // already count as filled and would lose its drawer button.
    const leftBarItems = orDefault(groups.leftBarItems, drawerButton);
    return {
      ...groups,
      leftBarItems: worksOffline() ? [...leftBarItems, offlineButton] : leftBarItems,
      headers: orDefault(groups.headers, { type: 'SectionHeaderDefaultView' }),
      footers: orDefault(groups.footers, { type: 'QRNAppGalleryFooterView' }),
      floatBarItems: orDefault(groups.floatBarItems, { type: 'QRNAppGalleryFloatCreateView' }),
    };
  }

  init(): void {
    fetchOfflineIcons();
  }

  renderTop(): ReactNode {
    return worksOffline() && <OfflineModeBanner />;
  }
}

export class ProjectMainPageV5<Props extends MainPageProps = MainPageProps> extends ProjectMainPage<Props> {
  look() {
    return newerLook;
  }
}
