import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { PageName } from '#/core/pages';
import { type MaybeNavigator, type PageParams, storage } from '#/core/session';
import { showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { getModuleAuthTargets } from '../modules';
import { loadPageRights } from '../pageRights';

/** Seconds after which the user can tap again at the latest. */
const PATIENCE = 20;

/** Blocks further taps while data for a page is loading. */
export const withLoadingToast = async <Result>(load: () => Promise<Result>): Promise<Result> => {
  Toast.loading('', PATIENCE);
  try {
    return await load();
  } finally {
    Toast.hide();
  }
};

/** Waits for the user's rights on a page without a module in its link. The page opens even if they cannot be loaded. */
export const waitForRights = (page: string): Promise<void> =>
  withLoadingToast(() => loadPageRights(page)).catch((error) => logError('rights on a page', error));

interface RightsOf {
  moduleCode: string;
  projectId?: Id | null;
  tenantId?: Id;
}

/** Opens a page after loading the rights of its module, which the page checks immediately. */
export const openWithRights = async (
  navigation: MaybeNavigator,
  { moduleCode, projectId, tenantId }: RightsOf,
  page: PageName,
  params: PageParams,
  replace = false,
): Promise<void> => {
  try {
    await withLoadingToast(() => getModuleAuthTargets(projectId || storage.loadProject(), moduleCode, tenantId));
  } catch (error) {
    logError('openWithRights', error);
    showFailure(t('加载权限失败，请稍后重试'));
    return;
  }
  if (replace) storage.replaceNext(navigation, page, params);
  else storage.pushNext(navigation, page, params);
};
