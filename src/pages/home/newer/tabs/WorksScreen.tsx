/*
 * Shows the main page of the organisation that is chosen in the home data, or a placeholder frame
 * if there is none. For a chosen organisation, its menu is loaded through `useRecord` and its
 * portal is looked up in the menu tree. Both results reach the page class as props. The state of
 * the loading travels along as `load`, so the page itself can show progress or a failure, retry,
 * and start a reload.
 */
import type { ReactNode } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { type MenuEntry, type MenuGroups, menuChildren, sortMenu } from '#/shell/menu';
import type { MainPageProps } from '#/shell/menu/mainPage';
import { markRepliesStale } from '#/transport/responseCache';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecord } from '#/widgets/lists/useRecord';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { fetchOfflineIcons } from '../../main/OfflineModeBanner';
import { orDefault, ProjectMainPageV5 } from '../../main/ProjectMainPage';
import { useHomeData } from '../data/HomeData';
import { portalsOf } from '../data/menuTree';
import { type ChosenOrg, loadOrgMenu, rightsKey } from '../data/orgMenu';
import { HomeTabFrame, TenantPicture } from './HomeTabFrame';
import { NoOrganisation } from './NoOrganisation';
import type { TabProps } from './WebTab';

/**
 * The last fallback for the left bar, and its single entry while no organisation is chosen.
 */
const worksOrg: MenuEntry = { id: 'OrgWorksBarItem', type: 'OrgWorksBarItem' };

interface WorksProps extends MainPageProps {
  /** The tab's menu entry, which contains the buttons of the header. */
  tabId: Id;
  load: Pick<ReturnType<typeof useRecord>, 'isLoading' | 'error' | 'retry' | 'reload'>;
}

/** The apps of an organisation, in sections. */
class WorksMainPage extends ProjectMainPageV5<WorksProps> {
  /**
   * The portal's own entries come first, then those below the tab's menu entry. Only the left bar
   * has a third step, `worksOrg`, which is why its `orDefault` calls are nested.
   */
  addDefaults(groups: MenuGroups): MenuGroups {
    const { leftBarItems, titleBarItems, rightBarItems } = sortMenu(
      menuChildren(this.props.tabId, this.loadProjectId()),
    );
    const filled = super.addDefaults({
      ...groups,
      leftBarItems: orDefault(groups.leftBarItems, ...orDefault(leftBarItems, worksOrg)),
      titleBarItems: orDefault(groups.titleBarItems, ...titleBarItems),
      rightBarItems: orDefault(groups.rightBarItems, ...rightBarItems),
    });
    // No band, because the header already shows the name of the organisation.
    return { ...filled, headers: groups.headers };
  }

  init(): void {
    fetchOfflineIcons();
    // Load all rights now, so that they are stored if the project goes offline later.
    AuthorityUtil.loadAuthorities(this.loadProjectId(), () => undefined);
  }

  /**
   * The replies are marked stale before the reload, which could otherwise be answered from the
   * cache.
   */
  refreshPortal = (): void => {
    Toast.loading(`${t('加载中')}...`, 2);
    markRepliesStale();
    this.props.load.reload();
  };

  renderHeaderPicture(): ReactNode {
    return <TenantPicture />;
  }

  /**
   * Loading is tested before the error, so an error kept from an earlier attempt stays hidden
   * during a retry. The inherited view appears only after loading has ended without an error.
   */
  renderNothing(): ReactNode {
    const { isLoading, error, retry } = this.props.load;
    if (isLoading) return <LoadingView />;
    return error ? <FailedView error={error} onRetry={retry} /> : super.renderNothing();
  }
}

type ScreenProps = TabProps & Pick<MainPageProps, 'menuUpdate'>;

function Works({ navigation, menuId, menuUpdate = 0, orgData }: ScreenProps & { orgData: ChosenOrg }) {
  const { menuTree, availableModules = {} } = useHomeData();
  // The record is used as a number, 0 until something is loaded. It is added to `menuUpdate`, so a
  // change of either reaches the page: 1 load and an update of 3 give 4. Without a menu tree there
  // is nothing to load yet.
  const { record: loads = 0, ...load } = useRecord({
    load: async () => menuTree && loadOrgMenu(menuTree, availableModules, orgData),
    query: orgData,
    marker: menuTree,
  });
  const portals = menuTree && portalsOf(menuTree, availableModules, menuId);
  const portal = orgData.type === storage.project ? portals?.project : portals?.enterprise;
  const organisation = rightsKey(orgData);
  // This becomes part of the key below. When the portal's menu information becomes known, the key
  // changes, for example from `17 false` to `17 true`, and React mounts a fresh page. Another
  // organisation does the same, so no page state carries over.
  const isKnown = AuthorityUtil.getMenuInfoById(portal?.id ?? '', organisation).id !== undefined;
  return (
    <WorksMainPage
      key={`${orgData.id} ${isKnown}`}
      navigation={navigation}
      organisation={organisation}
      menuId={portal?.id}
      menuUpdate={loads + menuUpdate}
      tabId={menuId}
      load={load}
    />
  );
}

/** The apps that the user can open in the current organisation. */
export function WorksScreen(props: ScreenProps) {
  const { orgData } = useHomeData().apps;
  // `Works` is a component of its own, so its hooks run only with an organisation and `orgData` is
  // defined there.
  if (orgData) return <Works {...props} orgData={orgData} />;
  return (
    <HomeTabFrame groups={{ ...sortMenu([]), leftBarItems: [worksOrg] }} navigation={props.navigation}>
      <NoOrganisation />
    </HomeTabFrame>
  );
}
