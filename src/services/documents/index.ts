import { CONVERT_STATUS_CONVERTING, CONVERT_STATUS_FAILED, CONVERT_STATUS_SUCCESS } from '#/core/constants';
import { formatUnixtimestamp } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { RequestError, requireData, requireList } from '#/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import * as api from './api';
import { keepPicture, keptPicture, type PictureName } from './keptPictures';

export * from './api';

/** A file or folder as lists show it. */
export interface DocFile extends api.DocItem {
  convertStatus?: string;
  /** The day on which it was made, or deleted. */
  createTimeShow: string;
}

const dayOf = (time?: number): string => (time ? formatUnixtimestamp(time) : '');

const show = (item: api.DocItem): DocFile => ({
  ...item,
  // Everybody looks files up by their names, and some servers leave one out.
  name: item.name ?? '',
  convertStatus: item.convertStatus ?? CONVERT_STATUS_SUCCESS,
  createTimeShow: dayOf(item.createTime),
});

const unready = [CONVERT_STATUS_CONVERTING, CONVERT_STATUS_FAILED];

const foldersFirst = (files: DocFile[]): DocFile[] => [
  ...files.filter((file) => file.folder),
  ...files.filter((file) => !file.folder),
];

/** Folders first; files that are still being made ready are left out. */
export const parseListData = (reply?: { data?: api.DocItem[] }): DocFile[] =>
  foldersFirst(
    (reply?.data ?? []).map(show).filter((file) => file.folder || !unready.includes(file.convertStatus ?? '')),
  );

/** What the device knows of drawings and models; the offline store stands above the services and fills this in. */
export const storedFolderSlots: {
  /** The newest first. */
  getVersions?: (base: string) => Promise<readonly api.DocVersion[] | null>;
  getRoot?: (versionId: Id, base: string) => Promise<api.DocRoot | undefined>;
  getChildren?: (versionId: Id, folderId: Id | undefined, base: string) => Promise<readonly api.DocItem[]>;
} = {};

/** The versions of a store, the oldest first. Without a network as they were seen last, or else taken along. */
export const getDocsVersions = async (projectId?: Id | null, base = '/doc'): Promise<api.DocVersion[]> => {
  try {
    return requireList(await api.getDocsVersions(projectId, base));
  } catch (error) {
    const stored = reachesServer() ? undefined : await storedFolderSlots.getVersions?.(base);
    if (!stored) throw error;
    return [...stored].reverse();
  }
};

export const getHistoryVersions = async (...store: Parameters<typeof api.getHistoryVersions>) =>
  requireList(await api.getHistoryVersions(...store));

interface RootFolder extends api.DocRoot {
  containerId: Id;
  createTimeShow: string;
  userPrivilege: api.DocPrivilege;
}

export const getDocsRoot = async (
  projectId: Id | null | undefined,
  versionId: Id,
  base = '/doc',
): Promise<RootFolder> => {
  const stored = reachesServer() ? undefined : await storedFolderSlots.getRoot?.(versionId, base);
  const {
    fileId,
    name,
    createTime,
    userPrivilege = {},
  } = stored ?? requireData(await api.getDocsRoot(projectId, versionId, base));
  return { fileId, name, createTime, createTimeShow: dayOf(createTime), userPrivilege, containerId: versionId };
};

type Place = Parameters<typeof api.getDocsFilesChildrens>;

/** What has been downloaded of a folder. */
const storedChildren = async (...[, versionId, { fileId } = {}, base = '/doc']: Place) =>
  (await storedFolderSlots.getChildren?.(versionId, fileId, base)) ?? [];

/** The server does this for whoever reaches it. */
const inOrder = (files: readonly api.DocItem[], { orderByType, order }: NonNullable<Place[2]>): api.DocItem[] => {
  const turn = order === 'desc' ? -1 : 1;
  // A phone takes long to make one of these, and would do so for each comparison.
  const { compare } = new Intl.Collator('zh-CN', { numeric: true });
  return [...files].sort((a, b) =>
    orderByType === 'NAME_CHN' ? turn * compare(a.name, b.name) : turn * ((a.createTime ?? 0) - (b.createTime ?? 0)),
  );
};

/** Without a network a folder shows what has been downloaded of it, else what was seen there last. */
export const getDocsFilesChildrens = async (...place: Place): Promise<DocFile[]> => {
  const [, , wanted = {}] = place;
  const ask = async () => requireList(await api.getDocsFilesChildrens(...place));
  if (reachesServer() || wanted.recursive) return parseListData({ data: await ask() });
  const stored = await storedChildren(...place);
  return parseListData({ data: inOrder(stored.length ? stored : await ask(), wanted) });
};

/** Without a network a folder is found among those of its version, if the device has something in it. */
export const getDocsFilesMeta = async (...place: Parameters<typeof api.getDocsFilesMeta>): Promise<DocFile> => {
  const [projectId, versionId, fileId, base] = place;
  const stored = reachesServer() ? [] : await storedChildren(projectId, versionId, {}, base);
  const known = stored.find((one) => sameId(one.fileId, fileId));
  return show(known ?? requireData(await api.getDocsFilesMeta(...place)));
};

const batch =
  (request: (containerId: Id, fileIds: Id[], target: Id) => ReturnType<typeof api.moveDocFileBatch>) =>
  async (containerId: Id, fileIds: Id[], target: Id): Promise<Required<api.BatchResult>> => {
    const { success = [], failure = [] } = requireData(await request(containerId, fileIds, target)) ?? {};
    return { success, failure };
  };

export const copyDocFileBatch = batch(api.copyDocFileBatch);
export const moveDocFileBatch = batch(api.moveDocFileBatch);

export const deleteDocFileBatch = async (containerId: Id, fileIds: Id[], purge = false) => {
  const { success = [], failure = [] } = requireData(await api.deleteDocFileBatch(containerId, fileIds, purge)) ?? {};
  return { success, failure };
};

export const getFavoritesDocFile = async (containerId: Id): Promise<DocFile[]> =>
  foldersFirst(requireList(await api.getFavoritesDocFile(containerId)).map(show));

/** What was deleted; its time is that of the deletion. */
export const getTrashFiles = async (containerId: Id, page: number): Promise<DocFile[]> =>
  foldersFirst(
    (requireData(await api.getTrashFiles(containerId, page)).items ?? []).map((item) =>
      show({ ...item, createTime: item.modifyTime }),
    ),
  );

const answerOf = async <T>(reply: Promise<{ data?: { data?: T } } | undefined>): Promise<T | undefined> =>
  (await reply)?.data?.data;

export const getSignedURL = async (...file: Parameters<typeof api.getSignedURL>): Promise<string | undefined> => {
  const { signedURL, data } = requireData(await api.getSignedURL(...file));
  return signedURL ?? data;
};

export const getDocFileConversions = async (...file: Parameters<typeof api.getDocFileConversions>) =>
  requireData(await api.getDocFileConversions(...file));

/** The small picture of a file; empty where there is none. The device keeps each one that was shown. */
export const getThumbnailUrl = async (...file: Parameters<typeof api.getThumbnailUrl>): Promise<string> => {
  const name: PictureName = ['document', ...file];
  if (!reachesServer()) return (await keptPicture(name)) ?? '';
  const url = ((await answerOf(api.getThumbnailUrl(...file))) ?? '').replaceAll('"', '');
  if (url) keepPicture(url, name).catch((error: unknown) => logError('picture of a file', error));
  return url;
};

export const getViewToken = (...file: Parameters<typeof api.getViewToken>) => answerOf(api.getViewToken(...file));
export const getViewCode = (...file: Parameters<typeof api.getViewCode>) => answerOf(api.getViewCode(...file));
export const getAttachmentViewCode = (objectId: Id) => answerOf(api.getAttachmentViewCode(objectId));
export const getOfficeAddress = (...file: Parameters<typeof api.getOfficeAddress>) =>
  answerOf(api.getOfficeAddress(...file));

/** Without a token there is nothing to hand on. */
const requireShare = (reply: Awaited<ReturnType<typeof api.createDocShare>>) => {
  const share = requireData(reply);
  if (!share?.token) throw new RequestError(t('分享链接生成失败'));
  return share;
};

/** A share that asks for a password. */
export const generateShareToken = async (containerId: Id, fileId: Id) => ({
  ...requireShare(await api.createDocShare(containerId, fileId)),
  containerId,
  fileId,
});

export const generateStandardShareToken = async (fileId: Id, moduleCode: string, share: api.StandardShare) => ({
  ...requireShare(await api.createStandardDocShare(fileId, moduleCode, share)),
  fileId,
});

export const buildDocShareUrl = api.buildShareUrl;

export const buildShareUrl = (token?: string): string => {
  if (token) return api.buildShareUrl(token);
  ActionModal.alertTip(t('没有分享token，无法生成正确的数据！！！'));
  return '';
};
