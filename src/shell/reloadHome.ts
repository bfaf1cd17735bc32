import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { getProject } from '#/services/projects';
import { loadAuthorities } from '#/services/tenant';
import { RequestError, serverMessage } from '#/transport/request';
import { ActionModal, type DialogAction } from '#/widgets/dialogs/ActionModal';

const findListed = (projectId: Id): Organisation | undefined =>
  storage.orgData?.[storage.getTenantId()]?.find(({ id }) => sameId(id, projectId));

/**
 * Takes over the name that another user may have given a project. Only call this after the server has returned the list
 * of organisations, because a stored list may be older than the name.
 */
export const updateProjectName = (projectId: Id): void => {
  const name = findListed(projectId)?.name;
  if (name) storage.renameProject(projectId, name);
};

/** Whether the server says that the project does not exist, or that the user has no access. */
const isInaccessible = async (projectId: Id): Promise<boolean> => {
  try {
    const reply = await getProject(projectId);
    return Boolean(reply && !reply.data?.name);
  } catch (error) {
    // Proxies return these codes, too, but without a message of the server.
    const { status } = (error instanceof RequestError && error.response) || {};
    return (status === 403 || status === 404) && serverMessage(error, '') !== '';
  }
};

/** Tells the user that the project is no longer available, and offers the next step. */
export const showProjectGone = (name: string, button?: DialogAction): void =>
  ActionModal.alertTip(t('没有找到对应的项目'), t('“{{name}}”已被删除，或您已不在该项目中。', { name }), button);

const offerOtherProjects = (projectId: Id): void =>
  showProjectGone(storage.loadChosenProjectName(), {
    text: t('选择其他项目'),
    onPress: () => {
      storage.renameProject(projectId);
      storage.leaveProject();
      storage.gotoHomeMain();
    },
  });

/**
 * Loads the rights and the menu of a home page again. If its project has been deleted, nothing works there any more, so
 * the user is asked to choose another one.
 */
export const reloadHome = (organisation: Id, done: (ok: boolean) => void): void =>
  loadAuthorities(organisation, async (ok) => {
    done(ok);
    if (sameId(organisation, storage.enterprise) || (ok && findListed(organisation))) return;
    if ((await isInaccessible(organisation)) && storage.isCurrentProject(organisation))
      offerOtherProjects(organisation);
  });
