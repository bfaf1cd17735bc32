import {
  DOCTYPE_DOC,
  DOCTYPE_DRAWING,
  DOCTYPE_MODEL,
  type DocType,
  docTypeToBaseUrl,
  getMobileCode,
} from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import type { OpenableMessage } from '#/rights/messages/message';
import { openWithRights, withLoadingToast } from '#/rights/messages/openPage';
import { getModuleInfoByCode } from '#/rights/modules';
import { getDocsFilesMeta } from '#/services/documents';
import { getMarkupCommentDetail, getModelMarkupInfo, type Markup, markupCommentCheck } from '#/services/markups';
import { messageRead } from '#/services/messages';
import { buildingIdIntegrationsLastSuccess } from '#/services/models';
import { RequestError } from '#/transport/request';
import { showFailure } from '#/transport/showFailure';
import { CommentDraft } from './CommentDraft';
import type { CommentTarget, MarkupDocument } from './target';

/** The data about the document in the link of a markup message. */
interface LinkParams {
  /** The web module. */
  source?: string;
  viewerType?: string;
  containerId?: Id;
  /** The file, or the building of an integrated model. */
  sourceId?: Id;
  projectId?: Id;
}

/** The reason why a message can't be opened, as a text for the user. */
class Refusal extends Error {}

const failed = () => new Refusal(t('打开失败'));

/** Turns a failed request into a reason for the user, for example that the item was deleted. */
const requestOrExplain = async <T>(request: Promise<T>, reasons: Record<number, string> | string = {}): Promise<T> => {
  try {
    return await request;
  } catch (error) {
    const { status = 0 } = (error instanceof RequestError && error.response) || {};
    const reason = status && (typeof reasons === 'string' ? reasons : reasons[status]);
    throw reason ? new Refusal(reason) : failed();
  }
};

/** The comments of a deleted file are deleted too, so the first text is right in both cases. */
const deletedReasons = () => ({ 404: t('该评论已被删除'), 500: t('该文件已被删除') });

const readLink = ({ link }: OpenableMessage): LinkParams => {
  try {
    return Object(JSON.parse(link || '{}')).params ?? {};
  } catch {
    throw failed();
  }
};

const integrated = 'integrating.model';

const documentKinds: Record<string, [DocType, string]> = {
  model: [DOCTYPE_MODEL, 'model'],
  drawn: [DOCTYPE_DRAWING, 'drawing'],
  document: [DOCTYPE_DOC, 'doc'],
  'doc.model': [DOCTYPE_DOC, 'doc'],
  'doc.drawn': [DOCTYPE_DOC, 'doc'],
};

/** If a drawing or model is shown by the document viewer, it is stored among the documents. */
const kindOf = (source: string, viewer?: string) => documentKinds[viewer === 'document' ? viewer : source];

interface Subject {
  markup: Markup;
  containerId: Id;
  sourceId: Id;
  /** The type of the document with the markup. */
  kind: string;
  projectId: Id;
  /** The author of the markup or comment. */
  authorId?: Id;
}

const isComment = ({ targetType }: OpenableMessage) => targetType === 'markupComment';

const findSubject = async (message: OpenableMessage, link: LinkParams): Promise<Subject> => {
  const { targetId = '' } = message;
  if (isComment(message)) {
    const deleted = t('该评论已被删除');
    const { markupComment, markup } = await requestOrExplain(getMarkupCommentDetail(targetId), { 404: deleted });
    if (!markupComment || !markup) throw new Refusal(deleted);
    const { containerId, sourceId, sourceSubtype: kind = '', creatorId: authorId } = markupComment;
    if (kind !== integrated && !documentKinds[kind]) throw failed();
    return {
      markup,
      containerId,
      sourceId,
      kind,
      authorId,
      projectId: markupComment.projectId || storage.loadProject(),
    };
  }
  const { containerId, sourceId = '', viewerType: kind = '' } = link;
  const projectId = link.projectId || storage.loadProject();
  if (!containerId || !targetId) throw new Refusal(t('暂时不支持消息类型！'));
  const markup = await requestOrExplain(getModelMarkupInfo(containerId, targetId), deletedReasons());
  return { markup, containerId, sourceId, kind, projectId, authorId: markup.creatorId };
};

const moduleOf = ({ source }: LinkParams) => {
  const moduleCode = source ? getMobileCode(source) : '';
  const { baseUrl } = (getModuleInfoByCode(moduleCode)?.extData ?? {}) as { baseUrl?: string };
  return { moduleCode, baseUrl };
};

const findDocument = async (subject: Subject, link: LinkParams): Promise<MarkupDocument> => {
  const { containerId, sourceId, kind, projectId } = subject;
  const { moduleCode, baseUrl } = moduleOf(link);
  const common = { modelVersionId: containerId, moduleCode, baseUrl, projectId };
  if (kind === integrated) {
    const reply = await requestOrExplain(buildingIdIntegrationsLastSuccess(projectId, containerId));
    const buildings = reply?.modelIntegrationDetailInfoList ?? [];
    // If a building has two entries, the later one is valid.
    const { integrateId } = buildings.findLast((one) => sameId(one.sourceId, sourceId)) ?? {};
    if (!integrateId) throw failed();
    return { ...common, type: 'integration', isIntegration: true, integrateId, sourceId };
  }
  const [docType, type] = kindOf(kind, link.viewerType) ?? [];
  if (docType === undefined) throw new Refusal(t('未知类型，暂不支持打开'));
  const asking = getDocsFilesMeta(projectId, containerId, sourceId, baseUrl || docTypeToBaseUrl(docType));
  const { fileId, name, versionIndex } = await requestOrExplain(asking, deletedReasons());
  return { ...common, type, isIntegration: false, fileId, name, versionIndex };
};

/** Loads the data for a message and opens its page, or shows why it can't be opened. */
const openOrExplain = async (lookUp: () => Promise<() => Promise<void>>): Promise<void> => {
  let open: () => Promise<void>;
  try {
    open = await withLoadingToast(lookUp);
  } catch (error) {
    logError('markup message', error);
    showFailure(error instanceof Refusal ? error.message : t('打开失败'));
    return;
  }
  await open();
};

/** Opens the markup of a message. For a comment, opens the markup to which it belongs. */
export const openMarkupMessageDetail = (navigation: MaybeNavigator, message: OpenableMessage): Promise<void> =>
  openOrExplain(async () => {
    const link = readLink(message);
    if (message.messageId) messageRead(message.messageId).catch((error: unknown) => logError('messageRead', error));
    const subject = await findSubject(message, link);
    const document = await findDocument(subject, link);
    const params = { ...document, markup: subject.markup, reply: false };
    const { moduleCode = '' } = document;
    return () => openWithRights(navigation, { moduleCode }, 'DocMarkupDetailPage', params);
  });

/** Opens the page for a reply to the author of a markup or comment. */
export const openMarkupMessageReply = (navigation: MaybeNavigator, message: OpenableMessage): Promise<void> =>
  openOrExplain(async () => {
    const link = readLink(message);
    const { markup, containerId, sourceId, kind, authorId, projectId } = await findSubject(message, link);
    const closed = t('该批注已经关闭，不能回复');
    if (markup.closed) throw new Refusal(closed);
    if (isComment(message)) await requestOrExplain(markupCommentCheck(message.targetId ?? ''), closed);
    const { moduleCode } = moduleOf(link);
    const target: CommentTarget = {
      place: { containerId, sourceId, isIntegration: kind === integrated, projectId },
      markupId: markup.markupId,
      markupCommentId: isComment(message) ? message.targetId : undefined,
      moduleCode,
      sourceSubtype: link.viewerType,
    };
    const draft = new CommentDraft('', authorId ? [authorId] : []);
    const params = { target, draft, needAt: false };
    return () => openWithRights(navigation, { moduleCode }, 'DocMarkupEditCommentPage', params);
  });
