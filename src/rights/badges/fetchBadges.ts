import { logError } from '#/core/log';
import { presentPlace } from '#/services/tenant/place';
import { reachesServer } from '#/transport/network/connection';
import { saveBadgesData } from './cachedBadges';

/** Loads counts and updates all badges. Ignores a response that arrives after a change of project or user. */
export const fetchBadges = async (load: () => Promise<unknown>): Promise<void> => {
  if (!reachesServer()) return;
  const { isPresent } = presentPlace();
  try {
    const entries = await load();
    if (isPresent()) saveBadgesData(entries);
  } catch (error) {
    logError('fetchBadges', error);
  }
};
