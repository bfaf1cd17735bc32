import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { reachesServer } from '#/transport/network/connection';
import { saveBadgesData } from './cachedBadges';

const place = () => `${storage.loadLastTenant()} ${storage.loadProject()}`;

/** Loads counts and hands them to all badges. An answer that comes after a switch belongs to the project left behind. */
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
