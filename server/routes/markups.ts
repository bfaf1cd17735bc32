/*
 * Serves the markups on files and on integrated models, with their comments. A handler first finds
 * its markup by container and markup id, or by comment id alone when the request comes from a
 * message, and both ways check that the user may see the place before anything is returned or
 * changed. Adding a comment also puts messages for the mentioned people into the shared state, and
 * those messages carry the comment id by which the later lookup works. Closing and deleting are
 * further limited to the creator.
 */
import type { Context } from '../context';
import { containers } from '../data/documents/containers';
import { type Markup, type MarkupComment, markups } from '../data/markups';
import { messages } from '../data/messages';
import { people } from '../data/people';
import { mayChange } from '../documents/rights';
import { containerOf, fileOf } from '../documents/tree';
import { toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post, put, type Route } from '../router';

const longest = 255;

/**
 * The fields renamed with an underscore are taken out of the answer, and the comments are replaced
 * by their number.
 */
const record = ({ comments, containerId: _c, sourceId: _s, isIntegration: _i, ...markup }: Markup) => ({
  ...markup,
  commentCount: comments.length,
});

const commentRecord = ({ receiverIds: _, ...comment }: MarkupComment) => ({ ...comment, commentId: comment.id });

/**
 * Returns the Refusal instead of throwing it, so that the caller's own throw lets the type checker
 * know that the value exists afterwards.
 */
const gone = (what: string) => new Refusal(404, `该${what}已被删除`);

/** Throws if the user may not view the file to which the markups belong. */
function checkSight(context: Context, { containerId, sourceId, isIntegration }: Omit<Place, 'projectId'>) {
  // Looked up before the early return, so a container that cannot be had stops requests for
  // integrated models too. Only files need the further test of the view right.
  const container = containerOf(context, containerId);
  if (isIntegration) return;
  if (!mayChange(context, container, fileOf(container, sourceId), 'view')) throw new Refusal(403, '您没有操作权限');
}

type Place = Pick<Markup, 'containerId' | 'sourceId' | 'isIntegration'>;

function markupOf(context: Context): Markup {
  const containerId = context.param('containerId');
  // Both ids must match, so a markup requested under another container counts as deleted.
  const markup = context.state
    .of(markups)
    .find((one) => one.markupId === context.param('markupId') && one.containerId === containerId);
  if (!markup) throw gone('批注');
  checkSight(context, markup);
  return markup;
}

/**
 * Takes a function that reads the place from the request, because the two list routes carry the
 * source id differently: files in the path, models in the query. One sight check is enough, since
 * everything listed shares that place. An empty creatorId or receiverId switches its filter off,
 * and a receiver matches if at least one comment mentions him.
 */
const list = (place: (context: Context) => Place) => (context: Context) => {
  const wanted = place(context);
  checkSight(context, wanted);
  const [creatorId, receiverId] = [context.query('creatorId'), context.query('receiverId')];
  return context.state
    .of(markups)
    .filter(
      (one) =>
        one.containerId === wanted.containerId &&
        one.isIntegration === wanted.isIntegration &&
        one.sourceId === wanted.sourceId &&
        (!creatorId || one.creatorId === creatorId) &&
        (!receiverId || one.comments.some(({ receiverIds }) => receiverIds.includes(receiverId))),
    )
    .map(record);
};

/**
 * The receiver ids may come as numbers or strings; addComment turns them into strings before they
 * are stored.
 */
interface CommentForm {
  content: string;
  receiverIds?: (string | number)[];
  moduleCode?: string;
  sourceSubtype?: string;
}

/**
 * Integration decides first, then the first digit of the container id: "71" gives document, "62"
 * gives drawn and "35" gives model.
 */
const subtypeOf = ({ isIntegration, containerId }: Markup) => {
  if (isIntegration) return 'integrating.model';
  return containerId.startsWith('7') ? 'document' : containerId.startsWith('6') ? 'drawn' : 'model';
};

/**
 * Gives an empty string if the container is not in the list.
 */
const projectOf = (context: Context, { containerId }: Markup) =>
  context.state.of(containers).find((one) => one.id === containerId)?.projectId ?? '';

/** Sends a message to each person that a comment mentions. */
function notifyReceivers(context: Context, markup: Markup, comment: MarkupComment, form: CommentForm) {
  const deptId = projectOf(context, markup);
  const { containerId, sourceId } = markup;
  const params = {
    source: form.moduleCode ?? '',
    viewerType: form.sourceSubtype ?? subtypeOf(markup),
    containerId,
    sourceId,
    projectId: deptId,
  };
  // The set gives a person who is mentioned twice in one comment a single message.
  for (const receiverId of new Set(comment.receiverIds)) {
    context.state.of(messages).push({
      id: context.newId(),
      receiverId,
      deptId,
      messageType: 'MARK_UP',
      beRead: false,
      sendTime: comment.createTime,
      creatorId: comment.creatorId,
      creatorName: comment.creatorName,
      content: comment.content,
      targetType: 'markupComment',
      targetId: Number(comment.id),
      link: JSON.stringify({ params }),
    });
  }
}

/**
 * Expects a markup from markupOf or commentOf, which have already checked the user's sight of it;
 * here only the closed state and the length are tested. A text of 255 characters passes and one of
 * 256 is refused.
 */
function addComment(context: Context, markup: Markup) {
  const form = context.body<CommentForm>('content');
  if (markup.closed) throw new Refusal(409, '该批注已经关闭，不能回复');
  if (form.content.length > longest) throw new Refusal(400, `评论不能超过${longest}个字`);
  const comment: MarkupComment = {
    id: String(context.newId()),
    creatorId: context.member.id,
    creatorName: context.user.name,
    createTime: Date.now(),
    content: form.content,
    receiverIds: (form.receiverIds ?? []).map(String),
  };
  // Newest comments come first. If newId gives an id that the markup already has, the new comment
  // replaces the old one instead of standing beside it.
  markup.comments = [comment, ...markup.comments.filter(({ id }) => id !== comment.id)];
  notifyReceivers(context, markup, comment, form);
  return commentRecord(comment);
}

/**
 * Takes a markup or a comment, as both carry a creatorId.
 */
const mustBeOwn = (context: Context, { creatorId }: { creatorId: string }) => {
  if (creatorId !== context.member.id) throw new Refusal(403, '您没有操作权限');
};

function close(context: Context) {
  const markup = markupOf(context);
  mustBeOwn(context, markup);
  markup.closed = true;
}

function remove(context: Context) {
  const markup = markupOf(context);
  mustBeOwn(context, markup);
  const all = context.state.of(markups);
  // The search is by object identity, which works because markupOf returns the very object that is
  // in the list, not a copy.
  all.splice(all.indexOf(markup), 1);
}

function removeComment(context: Context) {
  const markup = markupOf(context);
  const comment = markup.comments.find(({ id }) => id === context.param('commentId'));
  if (!comment) throw gone('评论');
  // What counts is who wrote the comment, not who made the markup.
  mustBeOwn(context, comment);
  markup.comments = markup.comments.filter((one) => one !== comment);
}

/** Finds a comment by its id, as messages refer to it. */
function commentOf(context: Context): [Markup, MarkupComment] {
  // The comment's route names no container, so the markups of all containers are searched, and
  // sight is checked once the owning markup is known.
  for (const markup of context.state.of(markups)) {
    const comment = markup.comments.find(({ id }) => id === context.param('commentId'));
    if (!comment) continue;
    checkSight(context, markup);
    return [markup, comment];
  }
  throw gone('评论');
}

const commentDetail = (context: Context) => {
  const [markup, { id, creatorId }] = commentOf(context);
  const { containerId, sourceId } = markup;
  const place = { containerId, sourceId, sourceSubtype: subtypeOf(markup), projectId: projectOf(context, markup) };
  return { markupComment: { id, creatorId, ...place }, markup: record(markup) };
};

/**
 * Lets a client find out before writing whether a reply would be refused as closed; addComment
 * tests the same again, since the markup may be closed in between.
 */
const checkReply = (context: Context) => {
  if (commentOf(context)[0].closed) throw new Refusal(409, '该批注已经关闭，不能回复');
};

const findUsers = (context: Context) => {
  // Called only for its checks; the result is not used.
  containerOf(context, context.param('containerId'));
  const words = context.query('keywords');
  // Limited to people of the user's own tenant. Empty keywords match every name, because each
  // string includes the empty one.
  return people()
    .filter(({ tenantId, name }) => tenantId === context.member.tenantId && name.includes(words))
    .map(({ userId, name, phone }) => ({ userId: String(userId), name, phone }));
};

/**
 * The picture is chosen by the markup's source, so markups on the same source share one address.
 */
const screenshot = (context: Context) => {
  const { sourceId } = markupOf(context);
  return { data: `${context.request.origin}/documents/pictures/${sourceId}.png` };
};

/** Routes that files and integrated models have in common. */
const thread = (path: string): Route[] => [
  get(`${path}/:markupId/comments`, (context) => toPage(context, markupOf(context).comments.map(commentRecord), 15)),
  post(`${path}/:markupId/comments`, (context) => addComment(context, markupOf(context))),
  put(`${path}/:markupId/close`, close),
  del(`${path}/:markupId`, remove),
  del(`${path}/:markupId/comments/:commentId`, removeComment),
];

const container = '/kelvo/doc/containers/:containerId';
const ofFile = `${container}/files/:fileId/markups`;
const ofModel = '/kelvo/model/containers/:containerId/markups';

export const routes: Route[] = [
  get(
    ofFile,
    list(({ params: { containerId = '', fileId: sourceId = '' } }) => ({
      containerId,
      sourceId,
      isIntegration: false,
    })),
  ),
  get(
    ofModel,
    list((context) => ({
      containerId: context.param('containerId'),
      sourceId: context.query('sourceId'),
      isIntegration: true,
    })),
  ),
  ...thread(ofFile),
  ...thread(ofModel),
  get(`${container}/markups/users`, findUsers),
  get(`${container}/markups/:markupId`, (context) => record(markupOf(context))),
  get(`${container}/markups/:markupId/screenshot`, screenshot),
  get('/kelvo/markups/comments/:commentId', commentDetail),
  get('/kelvo/markups/comments/:commentId/check', checkReply),
  post('/kelvo/markups/comments/:commentId/reply', (context) => addComment(context, commentOf(context)[0])),
];
