import type { ReactNode } from 'react';
import { t } from '#/core/i18n';
import type { MenuGroup, MenuGroups } from '#/shell/menu';
import { BaseMainPage } from '#/shell/menu/mainPage';
import { NetWorkUtil } from '#/transport/network';
import { isOfflineModal } from '#/transport/network/connection';
import { fetchOfflineIcons, OfflineModeBanner } from './OfflineModeBanner';
import { OfflineStateBanner } from './OfflineStateBanner';
import { drawerButton, orDefault } from './ProjectMainPage';

/** A home page of a project that begins with what waits for the user. */
export class MainPage extends BaseMainPage {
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

  /** What waits for the user also shows without apps. */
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
