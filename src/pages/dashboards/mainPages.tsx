import type { ReactNode } from 'react';
import { storage } from '#/core/session';
import type { MenuEntry, MenuGroups } from '#/pages/common/menu';
import { BaseMainPage } from '#/pages/common/menu/mainPage';

const orDefault = (entries: MenuEntry[], own: MenuEntry) => (entries.length ? entries : [own]);

const drawer: MenuEntry = {
  type: 'MainLeftDrawerBarItemView',
  icon: 'icon_main_drawer_white.png',
  options: { tintColor: '#FFFFFF' },
};

/** A dashboard that a menu of the enterprise makes. Its header leaves the room to what is read. */
export class NewModalPage extends BaseMainPage {
  loadProjectId(): string {
    return storage.enterprise;
  }

  addDefaults(groups: MenuGroups): MenuGroups {
    return { ...groups, leftBarItems: orDefault(groups.leftBarItems, drawer) };
  }

  renderHeader(isSolid: boolean): ReactNode {
    // Whoever has opened the page needs the way back; in a tab the header has nothing to say once the page has scrolled.
    const isTab = this.props.menuUpdate !== undefined;
    return isSolid && isTab && this.state.scrollMode ? null : super.renderHeader(isSolid);
  }
}

/** The design of all projects, whatever its menu holds. */
export class PellovDashboardPage extends NewModalPage {
  addDefaults(groups: MenuGroups): MenuGroups {
    return {
      ...super.addDefaults(groups),
      headers: orDefault(groups.headers, { type: 'PellovDashboardCarouselView' }),
      sections: [{ id: 'PellovDashboardView', type: 'PellovDashboardView', children: [] }],
    };
  }
}
