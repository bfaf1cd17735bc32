import { sameId } from '#/core/ids';
import type { CooperationCorp } from '#/core/records';
import { storage } from '#/core/session';
import { getMyCorperation } from '#/services/projects';
import { ErrorUtil } from '#/transport/ErrorUtil';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { isUnanswered } from '#/transport/RequestError';

/** Keeps which parts the user's firms have in the current project: contractor, supervisor or owner. */
const keepFirms = (firms: CooperationCorp[]): void => {
  const holds = (...codes: string[]) => firms.some((firm) => codes.includes(firm.coperationAuthEnum ?? ''));
  storage.setIsSGDW(holds('SGDW'));
  storage.setIsJLDW(holds('JLDW'));
  storage.setIsJSDW(holds('JSDW', 'NBDW'));
  storage.setMyCorperationId(firms.at(-1)?.id);
};

const identity = keepTrying("the user's part in the project", async () => {
  const projectId = storage.loadProject();
  // The level of the enterprise has no firms, and the server refuses to look for them.
  if (sameId(projectId, storage.enterprise)) return;
  const isCurrent = () => storage.isCurrentProject(projectId);
  try {
    const firms = (await getMyCorperation({ projectId, userId: storage.getMemberId() }))?.data;
    if (firms && isCurrent()) keepFirms(firms);
  } catch (error) {
    if (isUnanswered(error)) {
      if (reachesServer()) identity.later();
      return;
    }
    if (isCurrent()) keepFirms([]);
    ErrorUtil.handleError(error);
  }
});

/**
 * Finds out what the user is in the current project. Without an answer he stays what he was, and the server is asked again
 * later; a refusal leaves him without a part.
 */
export const downloadIdentityInfo = identity.begin;
