import { createContext, type ReactNode, use, useCallback, useEffect, useState } from 'react';
import { sameId } from '#/core/ids';
import type { ModuleRecord, Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { noteHomeModules } from '#/rights/modules';
import { LocalDataCache } from '#/services/kept/localDataCache';
import { type HomeMenu, loadHomeMenu } from '#/services/newHome';
import { type PortalTarget, standInOrganisation } from '#/services/tenant';
import { useOrganisations } from '#/shell/organisations';
import { useRecord } from '#/widgets/lists/useRecord';
import { buildMenuTree, type HomePortals, type MenuTree, portalsOf } from './menuTree';
import { useTenantLook } from './tenantLook';

/** An organisation as it is remembered. */
export type ChosenOrg = Pick<Organisation, 'id' | 'type' | 'name'>;

interface Menus {
  menuTree: MenuTree;
  /** By code; those held on the level of the enterprise say so. */
  availableModules: Record<string, ModuleRecord>;
  portalData: HomePortals;
}

interface OrgStore {
  /** Missing until it is known where the user can stand. */
  orgData?: ChosenOrg;
  setCurrentOrg(organisation: ChosenOrg): void;
}

interface HomeData extends Partial<Menus> {
  organisationList: ReturnType<typeof useOrganisations>;
  /** The tenant's own picture behind the headers. */
  imageUrl?: string;
  isLoading: boolean;
  /** Why there is no menu. */
  error?: unknown;
  retry(): void;
  /** Where the apps work. */
  apps: OrgStore;
  /** What the dashboard shows; nothing else follows it. */
  dashboard: OrgStore;
}

const HomeDataContext = createContext<HomeData | undefined>(undefined);

/** What all tabs of the newer home show and choose from. */
export const useHomeData = (): HomeData => {
  const data = use(HomeDataContext);
  if (!data) throw new Error('There is no newer home around this view.');
  return data;
};

const menusOf = ({ menu, modules: availableModules }: HomeMenu): Menus => {
  noteHomeModules(availableModules);
  const menuTree = buildMenuTree(menu);
  return { menuTree, availableModules, portalData: portalsOf(menuTree, availableModules) };
};

const useMenus = () => {
  const [changed, setChanged] = useState<Menus>();
  const { record, ...state } = useRecord({
    load: async () => menusOf(await loadHomeMenu((fresh) => setChanged(menusOf(fresh)))),
    query: storage.loadLastTenant(),
  });
  return { menus: changed ?? record, ...state };
};

/** Where the session stands: the user's own choice, or that of a message or a link that brought him here. */
const standing = (): PortalTarget | undefined => {
  const { orgId, orgType, orgName = '' } = storage.loadLocalConfig(storage.loadLastTenant()) ?? {};
  if (!orgId || !orgType) return undefined;
  const organisation = { id: orgId, type: orgType, name: orgName };
  // Who enters a tenant stands on its top level, whatever he had chosen in it.
  standInOrganisation(organisation);
  return organisation;
};

const useAppsOrg = (menus?: Menus, organisations?: Organisation[]): OrgStore => {
  const [orgData, setOrgData] = useState(standing);
  // The favourites are those of the level on which he entered.
  useEffect(() => storage.onOrgUpdate?.(storage.loadProject()), []);
  const setCurrentOrg = useCallback(({ id, type, name }: ChosenOrg) => {
    standInOrganisation({ id, type, name });
    storage.onOrgUpdate?.(storage.loadProject());
    setOrgData({ id, type, name });
  }, []);
  useEffect(() => {
    if (!menus || !organisations) return;
    const hasEnterprise = Boolean(menus.portalData.enterprise);
    const usable = organisations.filter(
      ({ type, selectable }) => selectable !== false && (type === storage.project || hasEnterprise),
    );
    if (usable.some(({ id }) => sameId(id, orgData?.id))) return;
    const [first] = usable;
    if (first) setCurrentOrg(first);
  }, [menus, organisations, orgData, setCurrentOrg]);
  return { orgData, setCurrentOrg };
};

const DASHBOARD = 'currentDashboardOrg';

const useDashboardOrg = (organisations?: Organisation[]): OrgStore => {
  const [chosen, setChosen] = useState(() => LocalDataCache.getData<ChosenOrg | null>(DASHBOARD, null) ?? undefined);
  const setCurrentOrg = ({ id, type, name }: ChosenOrg) => {
    LocalDataCache.setData(DASHBOARD, { id, type, name });
    setChosen({ id, type, name });
  };
  const known = organisations?.find(({ id }) => sameId(id, chosen?.id)) ?? organisations?.[0];
  return { orgData: organisations ? known : chosen, setCurrentOrg };
};

/** Stands above the tabs, so that a choice in one of them counts in all. */
export function HomeDataProvider({ children }: { children: ReactNode }) {
  const { menus, isLoading, error, retry } = useMenus();
  const organisationList = useOrganisations();
  const { organisations } = organisationList;
  const { imageUrl } = useTenantLook();
  const apps = useAppsOrg(menus, organisations);
  const dashboard = useDashboardOrg(organisations);
  return (
    <HomeDataContext value={{ ...menus, organisationList, imageUrl, isLoading, error, retry, apps, dashboard }}>
      {children}
    </HomeDataContext>
  );
}
