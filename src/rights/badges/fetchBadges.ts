import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { reachesServer } from '#/transport/network/connection';
import { saveBadgesData } from './cachedBadges';

const place = () => `${storage.getTenantId()} ${storage.loadProject()}`;

/** Loads counts and updates all badges. Ignores a response that arrives after a change of project. */
export const fetchBadges = async (load: () => Promise<unknown>): Promise<void> => {
  if (!reachesServer()) return;
  const asked = place();
  try {
    const entries = await load();
    if (asked === place()) saveBadgesData(entries);
  } catch (error) {
    logError('fetchBadges', error);
  }
};
