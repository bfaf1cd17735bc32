/*
 * Lets a web page read the session and move around the client: switch the project, open the
 * client's pages, ask for the user, modules and settings, or log out. The wrappers from the action
 * module turn plain functions into actions and name the arguments they take. Steps that belong to
 * the surrounding client go through `bridgeSlots`, which is read at each call, with
 * `refuseUnfinished` used while a slot is empty.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { readBadges } from '#/rights/badges/cachedBadges';
import { withLoadingToast } from '#/rights/messages/openPage';
import { getLocalWatermarkSettingInfo } from '#/services/photoWatermark/settings';
import { menuBranch } from '#/services/tenant';
import { Toast } from '#/widgets/overlay/Toast';
import { callbackOf, flag, list, type Plugin, plain, silent, single } from '../action';
import { openPage } from '../openPage';
import { Refusal, refuseUnfinished } from '../refusal';
import { bridgeSlots } from '../slots';

interface ProjectChoice {
  id?: Id;
  name?: string;
  /** Names that older pages use. */
  projectId?: Id;
  projectName?: string;
  type?: string;
}

/**
 * Handles its own failure, because `switchProject` does not wait for it. By then the page can no
 * longer be told, so the user sees a toast instead.
 */
const enter = async (place: Parameters<typeof AuthorityUtil.switchPortal>[0]): Promise<void> => {
  try {
    await withLoadingToast(() => AuthorityUtil.switchPortal(place));
  } catch (error) {
    logError('switchProject', error);
    Toast.info(t('获取权限失败, code: 002'), 1.5);
  }
};

/** The home page replaces the page that asks, so answer without waiting for it. */
const switchProject = ({ projectId, projectName, ...choice }: ProjectChoice): void => {
  // Only a null or undefined `projectId` falls back to `id`. An empty `projectId` is kept and then
  // refused by the check below, even if `id` is set.
  const id = projectId ?? choice.id;
  // Without a project, the client would have nothing to show.
  if (!id) throw new Refusal(t('参数错误'));
  // A choice without a type keeps the type of the current project, and the menu branch is derived
  // from the result. With both names given, `projectName` wins: { id: 5, name: "A", projectName:
  // "B" } enters project 5 as "B".
  const { name = '项目名称', type = storage.project } = choice;
  void enter({ id, name: projectName ?? name, type, menuIndex: menuBranch(type) });
};

const chooseSite = async (data: Record<string, unknown>): Promise<object | undefined> => {
  // Without a callback function the choice would be lost, so do not open the picker.
  if (!callbackOf(data)) return;
  const choose = bridgeSlots.chooseSite ?? refuseUnfinished;
  // The picker reports through two functions, and the first one called settles the promise.
  // Cancelling rejects with null as the page's result, and an error thrown while the picker is
  // being opened rejects as well.
  return new Promise((resolve, reject) => choose(data, resolve, () => reject(new Refusal(t('已取消'), null))));
};

/** The session of a page, and the parts of the client around it. */
export const project: Plugin = {
  switchProject: flag(switchProject),
  chooseProject: flag((_data, view) =>
    openPage(view, 'ProjectsPage', { tenantId: storage.getTenantId(), id: storage.getMemberId() }),
  ),
  openMessageCenter: flag((_data, view) => openPage(view, 'MessageCenterPage')),
  openLeftDrawer: flag(() => (bridgeSlots.openLeftDrawer ?? refuseUnfinished)()),
  getCurrentUser: list(() => [storage.loadUserInfo(), storage.currentUser], 'callbackName'),
  getAvailableModules: plain(() => AuthorityUtil.getAvailableModules(), 'callbackName'),
  getCustomConfig: plain<{ key: string; defaultConfig?: object }>(
    ({ key, defaultConfig }) => TenantCustomConfig.customConfig(key, defaultConfig),
    'callbackName',
    'key',
    'defaultConfig',
  ),
  logout: silent((_data, view) => (bridgeSlots.logout ?? refuseUnfinished)(view.navigation)),
  getLocalWatermarkSettingInfo: single<{ code?: string }>(
    ({ code }) => getLocalWatermarkSettingInfo(code),
    'callbackName',
    'code',
  ),
  getLocalDataCacheProject: single<{ key: string }>(({ key }) => LocalDataCacheProject.getData(key, {})),
  getBadgeDatas: single(() => readBadges()),
  showChooseSite: plain<Record<string, unknown>>(chooseSite, 'callbackName', '{}'),
};
