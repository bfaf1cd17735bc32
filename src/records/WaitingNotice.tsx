import type { Id } from '#/core/ids';
import { checkCacheFormInfo } from '#/offline/forms/refusal';
import { unsentAbout } from '#/offline/forms/waitingForm';
import { Notice } from '#/widgets/Notice';

/** Why nothing more can be done with a record until what was handed in for it here was sent, with the server's words. */
export function WaitingNotice({ dataType, id }: { dataType: string; id: Id }) {
  const text = checkCacheFormInfo(id, dataType);
  const reason = unsentAbout(id, dataType)?.errorMsg;
  return <Notice text={text && [text, reason].filter(Boolean).join('\n')} />;
}
