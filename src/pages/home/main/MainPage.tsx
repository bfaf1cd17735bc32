/*
 * Fills the menu's empty left bar and headers with defaults and puts an offline banner above the
 * sections. The current mode decides which banner: the project's own one, or the client's, which
 * draws nothing while the client is online.
 */
import type { ReactNode } from 'react';
import { t } from '#/core/i18n';
import type { MenuGroup, MenuGroups } from '#/shell/menu';
import { BaseMainPage } from '#/shell/menu/mainPage';
import { NetWorkUtil } from '#/transport/network';
import { isOfflineModal } from '#/transport/network/connection';
import { fetchOfflineIcons, OfflineModeBanner } from './OfflineModeBanner';
import { OfflineStateBanner } from './OfflineStateBanner';
import { drawerButton, orDefault } from './ProjectMainPage';

/** A project's home page that begins with the user's to-dos. */
export class MainPage extends BaseMainPage {
  /**
   * The three default headers stand or fall together: a menu with a single header of its own gets
   * none of them, not even the to-dos.
   */
  addDefaults(groups: MenuGroups): MenuGroups {
    return {
      ...groups,
      leftBarItems: orDefault(groups.leftBarItems, drawerButton),
      headers: orDefault(
        groups.headers,
        { type: 'SectionHeaderDefaultView', name: 'header', id: 'SectionHeaderDefaultView' },
        { type: 'SectionTaskApprovalView', name: t('我的待办'), id: 'SectionTaskApprovalView' },
        { type: 'Space20View', name: ' ', id: 'Space20View' },
      ),
    };
  }

  init(): void {
    fetchOfflineIcons();
    void NetWorkUtil.showOverlay();
  }

  /** The to-dos are shown even if there are no apps. */
  isEmpty(): boolean {
    return false;
  }

  sectionTitle({ name }: MenuGroup): string | undefined {
    return name;
  }

  renderTop(): ReactNode {
    return isOfflineModal() ? <OfflineModeBanner /> : <OfflineStateBanner navigation={this.props.navigation} />;
  }
}
