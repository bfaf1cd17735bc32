import { View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, type Navigator, storage } from '#/core/session';
import { emit } from '#/platform/events';
import { VISIT_CHANGED } from '#/platform/inOwnProject';
import { closeOverlay, isOverlayOpen, openOverlay } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { loadVisitedModules } from '../modules';
import { prepareProject } from '../prepareProject';
import { withLoadingToast } from './openPage';

/** The overlay of the message that was opened last. */
let lastCover = '';

/**
 * Opens something with another project as the current one, until the user returns to a page of his own project. `open`
 * has to use the navigator that it receives. If no page opens, the project does not change.
 *
 * While it loads, an invisible overlay covers the page below, because a form that the user opened there would belong to
 * the other project. A slow request can outlast its loading sign. Then a tap or the back key ends the visit, and a late
 * reply opens nothing.
 */
export const visitProject = async (
  navigation: MaybeNavigator,
  projectId: Id | null | undefined,
  open: (navigation: MaybeNavigator) => Promise<boolean>,
): Promise<boolean> => {
  // A message that still loads gives way to this one. Otherwise, its project would pass for the user's own.
  closeOverlay(lastCover);
  if (!projectId || String(projectId) === '0') return open(navigation);
  const before = storage.loadProject();
  const goBack = storage.rememberVisit();
  const tenantId = storage.getTenantId();
  const name = storage.orgData?.[tenantId]?.find(({ id }) => sameId(id, projectId))?.name ?? ' ';
  storage.setTempProjectInfo(tenantId, { orgId: projectId, orgType: storage.project, name });
  if (!storage.tempConfig) return open(navigation);
  const isPrepared = storage.loadProject() === before;
  emit(VISIT_CHANGED);

  let hasOpened = false;
  /** False for a user who has logged out or chosen a project meanwhile. */
  const isThere = () => Boolean(storage.tempConfig) && storage.isCurrentProject(projectId);
  const leave = (dismissed: boolean) => {
    if (hasOpened) return;
    // The user has pressed the back key while the message loads.
    if (dismissed) Toast.hide();
    if (isThere()) {
      goBack();
      void prepareProject();
    }
    emit(VISIT_CHANGED);
  };
  const cover = openOverlay(<View />, { backdropOpacity: 0, isBusy: true, label: t('加载中'), onClose: leave });
  lastCover = cover;
  const pages = navigation ?? storage.rootNav;
  const visitor: Navigator = {
    getState: () => pages?.getState(),
    dispatch: (action) => {
      if (!isOverlayOpen(cover) || !isThere()) return;
      hasOpened = true;
      // Close it first, so that the new page gets the focus.
      closeOverlay(cover);
      pages?.dispatch(action);
    },
  };
  const prepare = () => {
    const modules = loadVisitedModules(projectId).catch((error) => logError('modules of another project', error));
    return Promise.all([prepareProject(), modules]);
  };
  try {
    if (!isPrepared) await withLoadingToast(prepare);
    // True for a user who has left: the caller must not open anything else either.
    return !isOverlayOpen(cover) || (await open(visitor)) || !isOverlayOpen(cover);
  } finally {
    closeOverlay(cover);
  }
};
