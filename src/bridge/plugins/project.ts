import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { CACHED_BADGE_LISTENER_KEY } from '#/core/lookup';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { LocalDataCacheProject } from '#/services/localDataCache';
import { getLocalWatermarkSettingInfo } from '#/services/photoWatermark/settings';
import { Toast } from '#/widgets/Toast';
import { flag, list, notYet, type Plugin, plain, silent, single } from '../action';
import { openPage } from '../openPage';
import type { PageView } from '../PageView';
import { bridgeSlots } from '../slots';

interface ProjectChoice {
  id?: Id;
  name?: string;
  /** Older pages call them so. */
  projectId?: Id;
  projectName?: string;
  type?: string;
}

/** Goes to another project, whose rights must be there before its home page draws. */
const switchProject = async (choice: ProjectChoice, view: PageView): Promise<void> => {
  const projectId = String(choice.projectId ?? choice.id ?? '');
  const name = String(choice.projectName ?? choice.name ?? '项目名称');
  const { type = storage.project } = choice;
  const tenantId = storage.loadLastTenant();
  Toast.loading('', 20);
  const ok = await new Promise((answer) => AuthorityUtil.loadAuthorities(projectId, answer, tenantId));
  if (!ok) {
    Toast.info(t('获取权限失败, code: 002'), 1.5);
    return;
  }
  const config = { ...storage.loadLocalConfig(tenantId), orgId: projectId, orgType: type, orgName: name };
  storage.saveLocalConfig(config, tenantId);
  storage.savePortalType(type);
  storage.saveProject(projectId, name);
  Toast.hide();
  storage.gotoHomePage(view.navigation);
};

const chooseSite = (data: Record<string, unknown>): Promise<object> =>
  new Promise((resolve) => (bridgeSlots.chooseSite ?? notYet)(data, resolve));

/** The session in which a page runs, and the client's shell around it. */
export const project: Plugin = {
  // The home page takes the place of the page that asks, so the answer does not wait for it.
  switchProject: flag<ProjectChoice>((choice, view) => void switchProject(choice, view)),
  chooseProject: flag((_data, view) =>
    openPage(view, 'ProjectsPage', { tenantId: storage.loadLastTenant(), id: storage.loadTenant() }),
  ),
  openMessageCenter: flag((_data, view) => openPage(view, 'MessageCenterPage')),
  openLeftDrawer: flag(() => (bridgeSlots.openLeftDrawer ?? notYet)()),
  getCurrentUser: list(() => [storage.loadUserInfo(), storage.currentUser], 'callbackName'),
  getAvailableModules: plain(() => AuthorityUtil.getAvailableModules(), 'callbackName'),
  getCustomConfig: plain<{ key: string; defaultConfig?: object }>(
    ({ key, defaultConfig }) => TenantCustomConfig.customConfig(key, defaultConfig),
    'callbackName',
    'key',
    'defaultConfig',
  ),
  logout: silent((_data, view) => (bridgeSlots.logout ?? notYet)(view.navigation)),
  getLocalWatermarkSettingInfo: single<{ code?: string }>(
    ({ code }) => getLocalWatermarkSettingInfo(code),
    'callbackName',
    'code',
  ),
  getLocalDataCacheProject: single<{ key: string }>(({ key }) => LocalDataCacheProject.getData(key, {})),
  getBadgeDatas: single(() => LocalDataCacheProject.getData(CACHED_BADGE_LISTENER_KEY, {})),
  showChooseSite: plain<Record<string, unknown>>(chooseSite),
};
