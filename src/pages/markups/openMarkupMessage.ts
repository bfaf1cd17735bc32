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
import { openWithRights, whileLoading } from '#/rights/messages/openPage';
import { getModuleInfoByCode } from '#/rights/modules';
import { getDocsFilesMeta } from '#/services/documents';
import { getMarkupCommentDetail, getModelMarkupInfo, type Markup, markupCommentCheck } from '#/services/markups';
import { messageRead } from '#/services/messages';
import { buildingIdIntegrationsLastSuccess } from '#/services/models';
import { RequestError, requireData } from '#/transport/request';
import { tellFailure } from '#/transport/tellFailure';
import { CommentDraft } from './CommentDraft';
import type { CommentTarget, MarkupDocument } from './target';

/** What the link of a markup message says about the document. */
interface LinkParams {
  /** The web module. */
  source?: string;
  viewerType?: string;
  containerId?: Id;
  /** The file, or the building of an integrated model. */
  sourceId?: Id;
  projectId?: Id;
}

/** Why a message cannot be opened, in words for the user. */
class Refusal extends Error {}

const failed = () => new Refusal(t('打开失败'));

/** Tells something that is gone from something that could not be asked for. */
const ask = async <T>(request: Promise<T>, reasons: Record<number, string> | string = {}): Promise<T> => {
  try {
    return await request;
  } catch (error) {
    const { status = 0 } = (error instanceof RequestError && error.response) || {};
    const reason = status && (typeof reasons === 'string' ? reasons : reasons[status]);
    throw reason ? new Refusal(reason) : failed();
  }
};

/** Nothing is left of what was written on a file that is gone, so the first is true of either. */
const gone = () => ({ 404: t('该评论已被删除'), 500: t('该文件已被删除') });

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

/** A drawing or model that is read as a document lies among the documents. */
const kindOf = (source: string, viewer?: string) => documentKinds[viewer === 'document' ? viewer : source];

interface Subject {
  markup: Markup;
  containerId: Id;
  sourceId: Id;
  /** What kind of document the markup is on. */
  kind: string;
  projectId: Id;
  /** Who wrote what the message is about. */
  authorId?: Id;
}

const isComment = ({ targetType }: OpenableMessage) => targetType === 'markupComment';

const findSubject = async (message: OpenableMessage, link: LinkParams): Promise<Subject> => {
  const { targetId = '' } = message;
  if (isComment(message)) {
    const deleted = t('该评论已被删除');
    const { markupComment, markup } = await ask(getMarkupCommentDetail(targetId), { 404: deleted });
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
  const markup = await ask(getModelMarkupInfo(containerId, targetId), gone());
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
    const reply = await ask(buildingIdIntegrationsLastSuccess(projectId, containerId));
    const buildings = requireData(reply)?.modelIntegrationDetailInfoList ?? [];
    // Of two entries for one building the later one counts.
    const { integrateId } = buildings.findLast((one) => sameId(one.sourceId, sourceId)) ?? {};
    if (!integrateId) throw failed();
    return { ...common, type: 'integration', isIntegration: true, integrateId, sourceId };
  }
  const [docType, type] = kindOf(kind, link.viewerType) ?? [];
  if (docType === undefined) throw new Refusal(t('未知类型，暂不支持打开'));
  const asking = getDocsFilesMeta(projectId, containerId, sourceId, baseUrl || docTypeToBaseUrl(docType));
  const { fileId, name, versionIndex } = await ask(asking, gone());
  return { ...common, type, isIntegration: false, fileId, name, versionIndex };
};

/** Runs the look-ups of a message, and says why it cannot be opened. */
const looking = async (lookUp: () => Promise<() => Promise<void>>): Promise<void> => {
  let open: () => Promise<void>;
  try {
    open = await whileLoading(lookUp);
  } catch (error) {
    logError('markup message', error);
    tellFailure(error instanceof Refusal ? error.message : t('打开失败'));
    return;
  }
  await open();
};

/** Opens the markup that a message is about, or whose comment it is about. */
export const openMarkupMessageDetail = (navigation: MaybeNavigator, message: OpenableMessage): Promise<void> =>
  looking(async () => {
    const link = readLink(message);
    if (message.messageId) messageRead(message.messageId).catch((error: unknown) => logError('messageRead', error));
    const subject = await findSubject(message, link);
    const document = await findDocument(subject, link);
    const params = { ...document, markup: subject.markup, reply: false };
    const { moduleCode = '' } = document;
    return () => openWithRights(navigation, { moduleCode }, 'DocMarkupDetailPage', params);
  });

/** Opens the page on which the user answers the author of a markup or comment. */
export const openMarkupMessageReply = (navigation: MaybeNavigator, message: OpenableMessage): Promise<void> =>
  looking(async () => {
    const link = readLink(message);
    const { markup, containerId, sourceId, kind, authorId, projectId } = await findSubject(message, link);
    const closed = t('该批注已经关闭，不能回复');
    if (markup.closed) throw new Refusal(closed);
    if (isComment(message)) await ask(markupCommentCheck(message.targetId ?? ''), closed);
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
