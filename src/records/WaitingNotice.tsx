import type { Id } from '#/core/ids';
import { isRefused, isSentAutomatically } from '#/offline/projectQueues';
import { checkCacheFormInfo } from '#/offline/waitingForms/checkCacheFormInfo';
import { findUnsentForm } from '#/offline/waitingForms/findUnsentForm';
import { worksOffline } from '#/transport/network/connection';
import { Notice } from '#/widgets/Notice';
import { waitingText } from './form/showSubmitted';

/** Says when the queued change of a record is sent, or that the user has to start it, or why the server refused it. */
const textAbout = (id: Id, dataType: string): string => {
  const refusal = checkCacheFormInfo(id, dataType);
  const form = findUnsentForm(id, dataType);
  if (!refusal || !form) return refusal;
  if (isRefused(form)) return [refusal, form.errorMsg].filter(Boolean).join('\n');
  return worksOffline() || isSentAutomatically(form) ? waitingText() : refusal;
};

/** Tells the user that a record cannot be changed until its queued change is sent. */
export function WaitingNotice({ dataType, id }: { dataType: string; id: Id }) {
  return <Notice text={textAbout(id, dataType)} />;
}
