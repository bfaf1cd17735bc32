import { getSourceSubtype, getWebCode } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { emit, ownTopic } from '#/platform/events';
import { addMarkupCommentReply, addModelMarkupComment, type MarkupPlace, type MentionUser } from '#/services/markups';
import type { CommentDraft } from './CommentDraft';

/** Markups or their comments have changed: whoever shows them loads them again. */
export const MARKUPS_CHANGED = ownTopic('markupsChanged');

export const tellChange = (): void => emit(MARKUPS_CHANGED);

/** What the pages of markups are told of the document that these lie on. */
export interface MarkupDocument {
  /** The version, which is also the container of its files. */
  modelVersionId: Id;
  fileId?: Id | null;
  versionIndex?: Id | null;
  name?: string | null;
  type?: string;
  moduleCode?: string;
  baseUrl?: string;
  /** Of an integrated model: the building, and the integration. */
  sourceId?: Id | null;
  integrateId?: Id | null;
  isIntegration?: boolean;
  /** Where it belongs, when that may be another project than the present one. */
  projectId?: Id;
  /** Who was picked for a comment on any of its markups: from then on his name, typed by hand, means him too. */
  mentioned?: MentionUser[];
}

export const placeOf = (document: MarkupDocument): MarkupPlace => {
  const { modelVersionId: containerId, fileId, sourceId, type, projectId } = document;
  const { isIntegration = type === 'integration' } = document;
  return { containerId, sourceId: (isIntegration ? sourceId : fileId) ?? '', isIntegration, projectId };
};

/** What a comment is written on. */
export interface CommentTarget {
  place: MarkupPlace;
  markupId?: Id;
  /** The comment that it answers, in place of the markup. */
  markupCommentId?: Id | null;
  moduleCode?: string;
  sourceSubtype?: string;
}

export const targetOf = (document: MarkupDocument, markupId: Id): CommentTarget => ({
  place: placeOf(document),
  markupId,
  moduleCode: document.moduleCode,
  sourceSubtype: getSourceSubtype(document.moduleCode, document.name),
});

export async function sendComment(target: CommentTarget, draft: CommentDraft): Promise<void> {
  const { place, markupId = '', markupCommentId, moduleCode, sourceSubtype } = target;
  const comment = {
    content: draft.text,
    deptId: place.projectId ?? storage.loadProject(),
    receiverIds: draft.receiverIds,
    moduleCode: moduleCode && getWebCode(moduleCode),
    sourceSubtype: sourceSubtype || 'document',
  };
  if (markupCommentId) await addMarkupCommentReply(markupCommentId, comment, draft.idempotencyKey);
  else await addModelMarkupComment(place, markupId, comment, draft.idempotencyKey);
  draft.clear(comment.content);
  tellChange();
}
