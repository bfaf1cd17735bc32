import { useFocusEffect } from '@react-navigation/native';
import { createContext, type ReactNode, use, useCallback, useEffect, useState } from 'react';
import { sameId } from '#/core/ids';
import { LocalDataCache } from '#/core/kept/localDataCache';
import type { ModuleRecord } from '#/core/records';
import { storage } from '#/core/session';
import { noteHomeEntries } from '#/rights/modules';
import { prepareProject } from '#/rights/prepareProject';
import { makeOrganisationCurrent, type PortalTarget } from '#/services/tenant';
import { type HomeMenu, loadHomeMenu } from '#/services/tenant/newHome';
import { useOrganisations } from '#/shell/organisations';
import { showProjectGone } from '#/shell/reloadHome';
import { useRecord } from '#/widgets/lists/useRecord';
import { buildMenuTree, type HomePortals, type MenuTree, portalsOf } from './menuTree';
import { type ChosenOrg, rightsKey } from './orgMenu';
import { useTenantLook } from './tenantLook';

interface Menus {
  menuTree: MenuTree;
  /** By code. Modules held at the level of the enterprise are marked. */
  availableModules: Record<string, ModuleRecord>;
  portalData: HomePortals;
}

interface OrgStore {
  /** Undefined until the user's organisations are loaded. */
  orgData?: ChosenOrg;
  setCurrentOrg(organisation: ChosenOrg): void;
}

interface HomeData extends Partial<Menus> {
  organisationList: Organisations;
  /** The tenant's own picture behind the headers. */
  imageUrl?: string;
  isLoading: boolean;
  /** Why the menu couldn't be loaded. */
  error?: unknown;
  retry(): void;
  /** The organisation of the apps. */
  apps: OrgStore;
  /** The organisation of the dashboard. It doesn't affect the other tabs. */
  dashboard: OrgStore;
}

const HomeDataContext = createContext<HomeData | undefined>(undefined);

/** The data that all tabs of the newer home page share. */
export const useHomeData = (): HomeData => {
  const data = use(HomeDataContext);
  if (!data) throw new Error('There is no newer home around this view.');
  return data;
};

const menusOf = ({ menu, modules: availableModules }: HomeMenu): Menus => {
  const menuTree = buildMenuTree(menu);
  noteHomeEntries({ menus: menuTree.availableMenus, modules: availableModules });
  return { menuTree, availableModules, portalData: portalsOf(menuTree, availableModules) };
};

const useMenus = () => {
  const [changed, setChanged] = useState<Menus>();
  const { record, ...state } = useRecord({
    load: async () => menusOf(await loadHomeMenu((fresh) => setChanged(menusOf(fresh)))),
    query: storage.getTenantId(),
  });
  return { menus: changed ?? record, ...state };
};

/** The session's current organisation: chosen by the user, or set by a message or link. */
const currentOrganisation = (): PortalTarget | undefined => {
  const { orgId, orgType, orgName = '' } = storage.loadLocalConfig(storage.getTenantId()) ?? {};
  if (!orgId || !orgType) return undefined;
  const organisation = { id: orgId, type: orgType, name: orgName };
  // A session starts at the tenant's top level, so restore the user's last choice.
  makeOrganisationCurrent(organisation);
  return organisation;
};

type Organisations = ReturnType<typeof useOrganisations>;

const useAppsOrg = (menus: Menus | undefined, { organisations, isLoading, error }: Organisations): OrgStore => {
  const [orgData, setOrgData] = useState(currentOrganisation);
  // The favourites belong to the organisation with which the home page opened.
  useEffect(() => storage.onOrgUpdate?.(storage.loadProject()), []);
  const place = orgData && rightsKey(orgData);
  // Send unsent records, whichever tab is shown.
  useEffect(() => {
    if (place) void prepareProject();
  }, [place]);
  const setCurrentOrg = useCallback(({ id, type, name }: ChosenOrg) => {
    makeOrganisationCurrent({ id, type, name });
    storage.onOrgUpdate?.(storage.loadProject());
    setOrgData({ id, type, name });
  }, []);
  const followList = useCallback(() => {
    // The list may be outdated: a link may have opened a newer project.
    if (!menus || !organisations || isLoading) return;
    const hasEnterprise = Boolean(menus.portalData.enterprise);
    const usable = organisations.filter(({ type }) => type === storage.project || hasEnterprise);
    const current = usable.find(({ id }) => sameId(id, orgData?.id));
    if (current) {
      // Forms and photos show the name, and it may have changed since the user chose the project.
      if (current.name !== orgData?.name) setCurrentOrg(current);
      return;
    }
    const [first] = usable;
    const isProject = orgData?.type === storage.project;
    // Only a list that has just been loaded tells that a project is gone.
    if (!first || (isProject && error)) return;
    setCurrentOrg(first);
    if (isProject) showProjectGone(orgData.name);
  }, [menus, organisations, isLoading, error, orgData, setCurrentOrg]);
  // Only when this page is on top, since the pages above belong to the project in which they were opened.
  useFocusEffect(followList);
  return { orgData, setCurrentOrg };
};

const DASHBOARD = 'currentDashboardOrg';

const useDashboardOrg = ({ organisations }: Organisations): OrgStore => {
  const [chosen, setChosen] = useState(() => LocalDataCache.getData<ChosenOrg | null>(DASHBOARD, null) ?? undefined);
  const setCurrentOrg = ({ id, type, name }: ChosenOrg) => {
    LocalDataCache.setData(DASHBOARD, { id, type, name });
    setChosen({ id, type, name });
  };
  // The list has the present name.
  const listed = organisations?.find(({ id }) => sameId(id, chosen?.id)) ?? organisations?.[0];
  return { orgData: organisations ? listed : chosen, setCurrentOrg };
};

/** Provides the data above the tabs, so that a choice in one tab applies to all. */
export function HomeDataProvider({ children }: { children: ReactNode }) {
  const { menus, isLoading, error, retry } = useMenus();
  const organisationList = useOrganisations();
  const { imageUrl } = useTenantLook();
  const apps = useAppsOrg(menus, organisationList);
  const dashboard = useDashboardOrg(organisationList);
  return (
    <HomeDataContext value={{ ...menus, organisationList, imageUrl, isLoading, error, retry, apps, dashboard }}>
      {children}
    </HomeDataContext>
  );
}
