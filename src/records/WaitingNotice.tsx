import type { Id } from '#/core/ids';
import { isRefused } from '#/offline/projectQueues';
import { checkCacheFormInfo } from '#/offline/waitingForms/refusal';
import { unsentAbout } from '#/offline/waitingForms/waitingForm';
import { Notice } from '#/widgets/Notice';

/**
 * Says that a record can't be changed until its queued change is sent. If the server rejected that change, says why.
 */
export function WaitingNotice({ dataType, id }: { dataType: string; id: Id }) {
  const text = checkCacheFormInfo(id, dataType);
  const form = unsentAbout(id, dataType);
  const reason = form && isRefused(form) && form.errorMsg;
  return <Notice text={text && reason ? `${text}\n${reason}` : text} />;
}
