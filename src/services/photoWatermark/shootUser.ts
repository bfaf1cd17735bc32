import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { getCoperationCorpsList, getMyCorperation } from '../projects';
import type { UnitType } from '../projects/api';
import { readText, searchText } from './texts';

const accountName = () => storage.loadUserInfo()?.accountInfo?.name ?? '';

/** The name of the photographer, with role and firm if they are known. */
export const shootUser = (): string => readText('shootUser') || accountName();

/** Loads the user's role and firm in the project. */
export const updateShootUser = async (): Promise<void> => {
  const keep = searchText('shootUser');
  const name = accountName();
  const [projectId, userId] = [storage.loadProject(), storage.getMemberId()];
  const own = (await getMyCorperation({ projectId, userId }))?.data;
  // Without a network there is no reply, and the stored text stays.
  if (!own) return;
  const [firm] = own;
  const firms = firm && (await getCoperationCorpsList(projectId, [firm.coperationAuthEnum as UnitType], true));
  const roles = firms?.find(({ id }) => sameId(id, firm?.id))?.coperationRoles;
  const title = roles?.find((role) => sameId(role.userId, userId))?.title;
  keep(firm && title ? [name, title, firm.coperationName].join('-') : name);
};
