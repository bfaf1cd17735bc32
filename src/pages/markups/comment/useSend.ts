import { useRef } from 'react';
import { t } from '#/core/i18n';
import { toastServerMessage } from '#/transport/tellFailure';
import type { CommentDraft } from '../CommentDraft';
import { type CommentTarget, sendComment } from '../target';

/** Sends a comment, once however often it is pressed. One that is refused stays where it was written. */
export function useSend(target: CommentTarget, draft: CommentDraft, onSent: () => void): () => Promise<void> {
  const isSending = useRef(false);
  return async () => {
    if (isSending.current || draft.isEmpty) return;
    isSending.current = true;
    try {
      await sendComment(target, draft);
      onSent();
    } catch (error) {
      toastServerMessage(error, t('评论发送失败，请稍后重试'));
    } finally {
      isSending.current = false;
    }
  };
}
