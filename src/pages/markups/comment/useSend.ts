import { t } from '#/core/i18n';
import { reloadAfterLostReply } from '#/records/reloadAfterLostReply';
import { isUndecided } from '#/transport/RequestError';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import type { CommentDraft } from '../CommentDraft';
import { type CommentTarget, sendComment } from '../target';

/** Sends a comment. Repeated presses send it only once. A rejected comment stays in the field. */
export function useSend(target: CommentTarget, draft: CommentDraft, onSent: () => void): () => Promise<void> {
  return useOneAtATime(async () => {
    if (draft.isEmpty) return;
    try {
      await sendComment(target, draft);
      onSent();
    } catch (error) {
      showFailure(reasonOf(error, t('评论发送失败，请稍后重试')));
      if (isUndecided(error)) reloadAfterLostReply();
    }
  });
}
