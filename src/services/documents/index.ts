import { CONVERT_STATUS_CONVERTING, CONVERT_STATUS_FAILED, CONVERT_STATUS_SUCCESS } from '#/core/constants';
import { formatUnixtimestamp } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { RequestError, requireData } from '#/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import * as api from './api';
import { keepPicture, keptPicture, type PictureName } from './keptPictures';

export * from './api';

/** A file or folder as lists show it. */
export interface DocFile extends api.DocItem {
  convertStatus?: string;
  /** The day of the creation, or of the deletion in the recycle bin. */
  createTimeShow: string;
}

const dayOf = (time?: number): string => (time ? formatUnixtimestamp(time) : '');

const show = (item: api.DocItem): DocFile => ({
  ...item,
  // Files are searched by name, and some servers leave the name out.
  name: item.name ?? '',
  convertStatus: item.convertStatus ?? CONVERT_STATUS_SUCCESS,
  createTimeShow: dayOf(item.createTime),
});

/** Whether the newest revision of a file can be shown. */
export const isConverted = ({ convertStatus = '' }: Pick<api.DocItem, 'convertStatus'>): boolean =>
  ![CONVERT_STATUS_CONVERTING, CONVERT_STATUS_FAILED].includes(convertStatus);

const foldersFirst = (files: DocFile[]): DocFile[] => [
  ...files.filter((file) => file.folder),
  ...files.filter((file) => !file.folder),
];

/** Folders come first. Files that are still being converted, or could not be, are left out. */
export const parseListData = (reply?: { data?: readonly api.DocItem[] }): DocFile[] =>
  foldersFirst((reply?.data ?? []).map(show).filter((file) => file.folder || isConverted(file)));

/** The downloaded drawings and models. The offline store is a layer above the services and assigns these functions. */
export const storedFolderSlots: {
  /** The newest first. */
  getVersions?: (base: string) => Promise<readonly api.DocVersion[] | null>;
  getRoot?: (versionId: Id, base: string) => Promise<api.DocRoot | undefined>;
  getChildren?: (versionId: Id, folderId: Id | undefined, base: string) => Promise<readonly api.DocItem[]>;
  getFile?: (versionId: Id, fileId: Id, base: string) => Promise<api.DocItem | undefined>;
} = {};

/**
 * The versions of a store, the oldest first. Without a network, those of the last reply, or else the downloaded ones.
 */
export const getDocsVersions = async (projectId?: Id | null, base = '/doc'): Promise<api.DocVersion[]> => {
  try {
    return await api.getDocsVersions(projectId, base);
  } catch (error) {
    const stored = reachesServer() ? undefined : await storedFolderSlots.getVersions?.(base);
    if (!stored) throw error;
    return [...stored].reverse();
  }
};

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
  } = stored ?? (await api.getDocsRoot(projectId, versionId, base));
  return { fileId, name, createTime, createTimeShow: dayOf(createTime), userPrivilege, containerId: versionId };
};

type Place = Parameters<typeof api.getDocsFilesChildrens>;

/** The downloaded files of a folder. */
const storedChildren = async (...[, versionId, { fileId } = {}, base = '/doc']: Place) =>
  (await storedFolderSlots.getChildren?.(versionId, fileId, base)) ?? [];

/** Sorts as the server does, for use without a network. */
const inOrder = (files: readonly api.DocItem[], { orderByType, order }: NonNullable<Place[2]>): api.DocItem[] => {
  const turn = order === 'desc' ? -1 : 1;
  // A collator takes long to create on a phone, so one is used for all comparisons.
  const { compare } = new Intl.Collator('zh-CN', { numeric: true });
  return [...files].sort((a, b) =>
    orderByType === 'NAME_CHN' ? turn * compare(a.name, b.name) : turn * ((a.createTime ?? 0) - (b.createTime ?? 0)),
  );
};

/** Without a network, a folder shows its downloaded files, or else those of the last reply. */
export const getDocsFilesChildrens = async (...place: Place): Promise<DocFile[]> => {
  const [, , wanted = {}] = place;
  const ask = () => api.getDocsFilesChildrens(...place);
  if (wanted.recursive) return parseListData({ data: await ask() });
  const stored = reachesServer() ? [] : await storedChildren(...place);
  const files = stored.length ? stored : await ask();
  // Check again, because the network may have been lost since. Then the files are in the order of an earlier reply.
  return parseListData({ data: reachesServer() ? files : inOrder(files, wanted) });
};

/** Without a network, the file or folder is looked up among the downloaded ones of its version. */
export const getDocsFilesMeta = async (...place: Parameters<typeof api.getDocsFilesMeta>): Promise<DocFile> => {
  const [, versionId, fileId, base = '/doc'] = place;
  const stored = reachesServer() ? undefined : await storedFolderSlots.getFile?.(versionId, fileId, base);
  return show(stored ?? (await api.getDocsFilesMeta(...place)));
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
  foldersFirst((await api.getFavoritesDocFile(containerId)).map(show));

/** Deleted files. Their time is that of the deletion. */
export const getTrashFiles = async (containerId: Id, page: number): Promise<DocFile[]> =>
  foldersFirst(
    ((await api.getTrashFiles(containerId, page)).items ?? []).map((item) =>
      show({ ...item, createTime: item.modifyTime }),
    ),
  );

const answerOf = async <T>(reply: Promise<{ data?: { data?: T } } | undefined>): Promise<T | undefined> =>
  (await reply)?.data?.data;

export const getSignedURL = async (...file: Parameters<typeof api.getSignedURL>): Promise<string | undefined> => {
  const { signedURL, data } = await api.getSignedURL(...file);
  return signedURL ?? data;
};

/** The address of a file's thumbnail, or an empty text. The device keeps each thumbnail that was shown. */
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

/** Without a token, the share cannot be opened. */
const requireShare = (reply: Awaited<ReturnType<typeof api.createDocShare>>) => {
  const share = requireData(reply);
  if (!share?.token) throw new RequestError(t('分享链接生成失败'));
  return share;
};

/** Creates a share with a password. */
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
