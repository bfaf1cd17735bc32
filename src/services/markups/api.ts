import type { Id } from '#/core/ids';
import { read, readList, readPage, send } from '#/transport/ask';
import { query } from '#/transport/query';

/** What markups belong to: a file of a version, or the integrated model of a building. */
export interface MarkupPlace {
  containerId: Id;
  /** The file, or the building. */
  sourceId: Id;
  isIntegration?: boolean;
  /** The current project if missing. */
  projectId?: Id;
}

export interface Markup {
  markupId: Id;
  creatorId?: Id;
  creatorName?: string;
  createTime?: number;
  description?: string;
  /** The data with which the viewer shows the place. */
  xdata?: string;
  /** A closed markup accepts no more comments. */
  closed?: boolean;
  commentCount?: number;
}

export interface MarkupComment {
  id: Id;
  commentId: Id;
  creatorId?: Id;
  creatorName?: string;
  createTime?: number;
  content?: string;
}

export interface CommentPage {
  content: MarkupComment[];
  last: boolean;
  totalElements: number;
}

/** A user who can be mentioned in a comment. */
export interface MentionUser {
  userId: Id;
  name: string;
  phone?: string;
}

interface MarkupFilter {
  deptId?: Id | null;
  creatorId?: Id;
  receiverId?: Id;
}

interface NewComment {
  content: string;
  /** The project. */
  deptId?: Id | null;
  receiverIds: Id[];
  /** The type of the document. */
  sourceSubtype?: string;
  /** The web module of the document. */
  moduleCode?: string;
}

/** The place of a comment, for messages about it. */
export interface CommentDetail {
  markupComment?: {
    id: Id;
    containerId: Id;
    sourceId: Id;
    sourceSubtype?: string;
    projectId?: Id;
    creatorId?: Id;
  };
  markup?: Markup;
}

const container = (containerId: Id) => `/kelvo/doc/containers/${containerId}`;

const markupsPath = ({ containerId, sourceId, isIntegration }: MarkupPlace): string =>
  isIntegration
    ? `/kelvo/model/containers/${containerId}/markups`
    : `${container(containerId)}/files/${sourceId}/markups`;

const markupPath = (place: MarkupPlace, markupId: Id) => `${markupsPath(place)}/${markupId}`;

export const getModelMarkups = (place: MarkupPlace, filter: MarkupFilter) => {
  const sourceId = place.isIntegration ? place.sourceId : undefined;
  return readList<Markup>(`${markupsPath(place)}?${query({ ...filter, sourceId })}`);
};

export const getModelMarkupComments = (place: MarkupPlace, markupId: Id, page: number, size: number) =>
  readPage<MarkupComment>(`${markupPath(place, markupId)}/comments?${query({ page, size })}`);

/** A retry with the same key does not add the comment twice. */
export const addModelMarkupComment = (place: MarkupPlace, markupId: Id, comment: NewComment, key: string) => {
  const ofModel = place.isIntegration && { sourceId: place.sourceId, sourceSubtype: 'integrating.model' };
  return send<MarkupComment>('POST', `${markupPath(place, markupId)}/comments`, { ...comment, ...ofModel }, key, 'id');
};

export const addMarkupCommentReply = (commentId: Id, reply: NewComment, key: string) => {
  const { content, receiverIds, moduleCode } = reply;
  const path = `/kelvo/markups/comments/${commentId}/reply`;
  return send<MarkupComment>('POST', path, { content, receiverIds, moduleCode }, key, 'id');
};

export const closeModelMarkup = (place: MarkupPlace, markupId: Id) =>
  send<unknown>('PUT', `${markupPath(place, markupId)}/close`);

export const deleteModelMarkup = (place: MarkupPlace, markupId: Id) =>
  send<unknown>('DELETE', markupPath(place, markupId));

export const deleteModelMarkupComment = (place: MarkupPlace, markupId: Id, commentId: Id) =>
  send<unknown>('DELETE', `${markupPath(place, markupId)}/comments/${commentId}`);

export const getModelMarkupScreenUrl = (containerId: Id, markupId: Id) =>
  read<{ data?: string }>(`${container(containerId)}/markups/${markupId}/screenshot`);

export const getModelMarkupInfo = (containerId: Id, markupId: Id) =>
  read<Markup>(`${container(containerId)}/markups/${markupId}`);

export const docMarkupCommentUserSearch = (deptId: Id, containerId: Id, keywords: string) =>
  readList<MentionUser>(`${container(containerId)}/markups/users?${query({ deptId, keywords })}`);

export const getMarkupCommentDetail = (commentId: Id) => read<CommentDetail>(`/kelvo/markups/comments/${commentId}`);

/** Succeeds if the comment can still be answered. */
export const markupCommentCheck = (commentId: Id) => read<unknown>(`/kelvo/markups/comments/${commentId}/check`);
