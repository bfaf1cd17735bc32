import { emit } from '#/platform/events';
import { reachesServer } from '#/transport/network/connection';
import { CHANGE_UNANSWERED } from '#/widgets/lists/useRecords';

/**
 * Call this after a change without a reply. The server may have made it, so all lists and records load again. Without a
 * network, they do so when it is back.
 */
export const reloadAfterLostReply = (): void => {
  if (reachesServer()) emit(CHANGE_UNANSWERED);
};
