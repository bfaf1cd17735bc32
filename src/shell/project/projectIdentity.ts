import { sameId } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { storage } from '#/core/session';
import { getMyCorperation } from '#/services/projects/api';
import { presentPlace } from '#/services/tenant/place';
import { ErrorUtil } from '#/transport/ErrorUtil';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { serverMessage } from '#/transport/RequestError';

/** Stores the roles of the user's firms in the current project: contractor, supervisor or owner. */
const storeRoles = (firms: CooperationCorp[]): void => {
  const holds = (...codes: string[]) => firms.some((firm) => codes.includes(firm.coperationAuthEnum ?? ''));
  storage.setIsSGDW(holds('SGDW'));
  storage.setIsJLDW(holds('JLDW'));
  storage.setIsJSDW(holds('JSDW', 'NBDW'));
  storage.setMyCorperationId(firms.at(-1)?.id);
};

const identity = keepTrying("the user's part in the project", async () => {
  const { projectId, isPresent } = presentPlace();
  // The enterprise level has no firms, and the server refuses the request.
  if (sameId(projectId, storage.enterprise)) return;
  try {
    const firms = (await getMyCorperation({ projectId, userId: storage.getMemberId() }))?.data;
    if (firms && isPresent()) storeRoles(firms);
  } catch (error) {
    if (!serverMessage(error, '')) {
      if (reachesServer()) identity.later();
      return;
    }
    if (!isPresent()) return;
    storeRoles([]);
    ErrorUtil.handleError(error);
  }
});

/**
 * Loads the user's role in the current project. Without an answer, the role stays the same and the server is asked again
 * later. If the server refuses, the user has no role.
 */
export const downloadIdentityInfo = identity.begin;
