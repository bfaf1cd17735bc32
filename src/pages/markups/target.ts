import { getSourceSubtype, getWebCode } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { emit, ownTopic } from '#/platform/events';
import { addMarkupCommentReply, addModelMarkupComment, type MarkupPlace, type MentionUser } from '#/services/markups';
import type { CommentDraft } from './CommentDraft';

/** Emitted when markups or their comments have changed, so that pages reload them. */
export const MARKUPS_CHANGED = ownTopic('markupsChanged');

export const publishChange = (): void => emit(MARKUPS_CHANGED);

/** The document of the markups, as it is passed to their pages. */
export interface MarkupDocument {
  /** The version, which has the same id as the container of its files. */
  modelVersionId: Id;
  fileId?: Id | null;
  versionIndex?: Id | null;
  name?: string | null;
  type?: string;
  moduleCode?: string;
  baseUrl?: string;
  /** Only for an integrated model: the building and the integration. */
  sourceId?: Id | null;
  integrateId?: Id | null;
  isIntegration?: boolean;
  /** The project of the document, if it may differ from the current one. */
  projectId?: Id;
  /** Users who were chosen for a comment on this document. Their names also count as mentions if they are typed. */
  mentioned?: MentionUser[];
}

export const placeOf = (document: MarkupDocument): MarkupPlace => {
  const { modelVersionId: containerId, fileId, sourceId, type, projectId } = document;
  const { isIntegration = type === 'integration' } = document;
  return { containerId, sourceId: (isIntegration ? sourceId : fileId) ?? '', isIntegration, projectId };
};

/** The item on which a comment is written. */
export interface CommentTarget {
  place: MarkupPlace;
  markupId?: Id;
  /** The comment to which this one replies, if it isn't a comment on the markup itself. */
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
  publishChange();
}
