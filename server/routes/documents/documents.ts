import type { Context } from '../../context';
import { type Container, containers, documentBases } from '../../data/documents/containers';
import type { DocumentFile } from '../../data/documents/documentFile';
import { binOf, copy, emptyBin, move, remove, restore } from '../../documents/batch';
import { mayChange, privileges } from '../../documents/rights';
import {
  addressOf,
  childrenOf,
  containerOf,
  descendantsOf,
  fileOf,
  keepUpload,
  namesake,
  openFolder,
  pathOf,
  presentFile,
} from '../../documents/tree';
import { thumbnailOf } from '../../models/thumbnail';
import { sitePhoto } from '../../pictures';
import { Refusal } from '../../refusal';
import { del, get, post, put, Reply, type Route } from '../../router';
import { announceUpload } from '../uploads';

/** The members of a file that lists need. */
const record = ({ objectId, sample, demo, locked, deletedAt, details, ...file }: DocumentFile) => ({
  ...file,
  ...details,
  ...(deletedAt && { modifyTime: deletedAt }),
});

const withRights = (context: Context, container: Container, file: DocumentFile) => ({
  ...record(file),
  ...(file.folder && { userPrivilege: privileges(context, container, file.fileId) }),
});

/** The versions in a store, of a project or of the whole enterprise. */
const versionsOf = (context: Context, base: string) => {
  const projectId = context.params.projectId;
  const { tenantId } = context.member;
  return context.state
    .of(containers)
    .filter((one) => one.base === base && one.projectId === projectId && one.tenantId === tenantId);
};

const versionRecord = ({ id: versionId, versionName, updateTime, released, group }: Container) => ({
  versionId,
  versionName,
  updateTime,
  released,
  extData: group ? { docVersionGroup: group } : {},
});

function versionOf(context: Context, base: string): Container {
  const version = versionsOf(context, base).find((one) => one.id === context.param('versionId'));
  if (!version) throw new Refusal(404, '版本不存在');
  return version;
}

const byName = new Intl.Collator('zh-CN', { numeric: true }).compare;

function sorted(context: Context, files: DocumentFile[]) {
  const turn = context.query('order') === 'desc' ? -1 : 1;
  const compare = {
    time: (a: DocumentFile, b: DocumentFile) => a.createTime - b.createTime,
    NAME_CHN: (a: DocumentFile, b: DocumentFile) => byName(a.name, b.name),
  }[context.query('orderByType')];
  return compare ? files.sort((a, b) => turn * compare(a, b)) : files;
}

function children(context: Context, version: Container) {
  const folderId = context.query('fileId') || version.rootId;
  openFolder(context, version, folderId, 'view');
  const found =
    context.query('recursive') === 'true' ? descendantsOf(version, folderId) : childrenOf(version, folderId);
  const folder = context.query('folder');
  const files = sorted(context, folder ? found.filter((file) => String(file.folder) === folder) : found);
  return context.query('withPrivilege') === 'true'
    ? files.map((file) => withRights(context, version, file))
    : files.map(record);
}

const rootOf = (context: Context, version: Container) => ({
  fileId: version.rootId,
  name: version.versionName,
  createTime: version.updateTime,
  userPrivilege: privileges(context, version, version.rootId),
});

interface Announcement {
  parentId?: string;
  fileName?: string;
  filePath?: string;
  size: number;
}

/** The folder and name for an upload. Both may be given as a path from the root instead. */
function targetOf(container: Container, { parentId, fileName, filePath }: Announcement) {
  if (parentId && fileName) return { folderId: String(parentId), name: fileName };
  const names = (filePath ?? '').split('/').filter(Boolean);
  const name = names.pop();
  if (!name) throw new Refusal(400, '缺少必填字段：fileName');
  const folderId = names.reduce((parent, one) => {
    const folder = namesake(container, parent, one, true);
    if (!folder) throw new Refusal(404, '文件夹不存在');
    return folder.fileId;
  }, container.rootId);
  return { folderId, name };
}

function announce(context: Context, container: Container) {
  const announced = context.body<Announcement>();
  const { folderId, name } = targetOf(container, announced);
  openFolder(context, container, folderId, 'create');
  return announceUpload(context, {
    name,
    length: announced.size,
    keep: (stored) => {
      if (announced.size && stored.length !== announced.size) throw new Refusal(400, '文件不完整，请重新上传');
      return keepUpload(context, container, folderId, stored);
    },
  });
}

const storeRoutes = (base: string, owner: string): Route[] => {
  const path = `${base}${owner}/docs/versions`;
  const of = (work: (context: Context, version: Container) => unknown) => (context: Context) =>
    work(context, versionOf(context, base));
  return [
    get(path, (context) => versionsOf(context, base).map(versionRecord)),
    get(`${path}/lastReleased`, (context) => {
      const released = versionsOf(context, base).find((one) => one.released);
      return released ? versionRecord(released) : {};
    }),
    get(`${path}/:versionId/root`, of(rootOf)),
    get(`${path}/:versionId/files/children`, of(children)),
    get(
      `${path}/:versionId/files/meta`,
      of((context, version) => withRights(context, version, fileOf(version, context.query('fileId')))),
    ),
    get(
      `${path}/:versionId/files/search`,
      of((context, version) => {
        const [name, suffix] = [context.query('name'), context.query('suffix')];
        return descendantsOf(version, version.rootId)
          .filter((file) => !file.folder && file.name.includes(name) && file.name.endsWith(suffix))
          .map(record);
      }),
    ),
    post(`${path}/:versionId/files/upload/operateCode`, of(announce)),
  ];
};

const inContainer = (work: (context: Context, container: Container) => unknown) => (context: Context) =>
  work(context, containerOf(context, context.param('containerId')));

const checkName = (container: Container, folderId: string, name: string, self?: DocumentFile) => {
  if (!name.trim() || name.includes('/')) throw new Refusal(400, '名称无效');
  const former = namesake(container, folderId, name);
  if (!former || former === self) return;
  throw new Refusal(409, former.folder ? '已存在同名文件夹' : '已存在同名文件');
};

function createFolder(context: Context, container: Container) {
  const { parentId, name } = context.body<{ parentId: string; name: string }>('parentId', 'name');
  openFolder(context, container, parentId, 'create');
  checkName(container, parentId, name);
  const { id: creatorId } = context.member;
  const fileId = String(context.newId());
  const owner = { creatorId, creatorName: context.user.name, createTime: Date.now() };
  const folder: DocumentFile = { fileId, parentId, name, folder: true, ...owner };
  container.files.set(fileId, folder);
  return withRights(context, container, folder);
}

function rename(context: Context, container: Container) {
  const file = fileOf(container, context.param('fileId'));
  const { name } = context.body<{ name: string }>('name');
  if (!mayChange(context, container, file, 'update')) throw new Refusal(403, '您没有操作权限');
  checkName(container, file.parentId, name, file);
  file.name = name;
}

interface Batch {
  fileIds: string[];
  targetParentId: string;
  purge?: boolean;
}

/** Ids of favourite files, by member and container. */
const favourites = () => new Map<string, Set<string>>();

function favouritesOf(context: Context, container: Container): Set<string> {
  const all = context.state.of(favourites);
  const key = `${context.member.id} ${container.id}`;
  const own = all.get(key) ?? new Set();
  all.set(key, own);
  return own;
}

const favouriteFiles = (context: Context, container: Container) =>
  [...favouritesOf(context, container)].flatMap((fileId) => {
    const file = presentFile(container, fileId);
    return file ? [withRights(context, container, file)] : [];
  });

const mark = (isFavourite: boolean) => (context: Context, container: Container) => {
  const own = favouritesOf(context, container);
  for (const fileId of context.body<Batch>('fileIds').fileIds) {
    if (isFavourite) own.add(fileOf(container, String(fileId)).fileId);
    else own.delete(String(fileId));
  }
};

const binPage = 10;

function bin(context: Context, container: Container) {
  const from = (Math.max(1, Number(context.query('page')) || 1) - 1) * binPage;
  return {
    items: binOf(container)
      .slice(from, from + binPage)
      .map(record),
  };
}

/** For actions in the recycle bin. They require the right to delete in the original folder. */
const ofBin = (work: (container: Container, fileIds: string[]) => void) => (context: Context, container: Container) => {
  const { fileIds } = context.body<Batch>('fileIds');
  const isOwn = (fileId: string) => {
    const file = container.files.get(String(fileId));
    return !file || mayChange(context, container, file, 'delete');
  };
  if (!fileIds.every(isOwn)) throw new Refusal(403, '您没有操作权限');
  work(container, fileIds);
};

function clearBin(context: Context, container: Container) {
  openFolder(context, container, container.rootId, 'delete');
  emptyBin(container);
}

const pictures = ['png', 'jpg', 'jpeg'];

/** Photos are their own thumbnails. Models and drawings that cannot be shown get a picture of the site. */
function thumbnail(context: Context, container: Container) {
  const file = fileOf(container, context.query('fileId'));
  const ending = file.name.split('.').pop()?.toLowerCase() ?? '';
  if (pictures.includes(ending)) return { data: addressOf(context, file) };
  const hasPicture = ['dwg', 'rvt'].includes(ending);
  return { data: hasPicture ? `${context.request.origin}/documents/pictures/${file.demo ?? ending}.png` : null };
}

const path = '/kelvo/doc/containers/:containerId';

export const routes: Route[] = [
  ...documentBases.flatMap((base) => storeRoutes(base, '/:projectId')),
  ...storeRoutes('/doc', ''),
  post(`${path}/files/folder`, inContainer(createFolder)),
  put(`${path}/files/:fileId/name`, inContainer(rename)),
  del(
    `${path}/files/batch`,
    inContainer((context, container) => {
      const { fileIds, purge } = context.body<Batch>('fileIds');
      return remove(context, container, fileIds, Boolean(purge));
    }),
  ),
  ...Object.entries({ move, copy }).map(([name, work]) =>
    post(
      `${path}/files/${name}/batch`,
      inContainer((context, container) => {
        const { fileIds, targetParentId } = context.body<Batch>('fileIds', 'targetParentId');
        return work(context, container, fileIds, String(targetParentId));
      }),
    ),
  ),
  get(`${path}/favorites`, inContainer(favouriteFiles)),
  post(`${path}/favorites`, inContainer(mark(true))),
  del(`${path}/favorites`, inContainer(mark(false))),
  get(`${path}/trash`, inContainer(bin)),
  post(`${path}/trash/recovery`, inContainer(ofBin(restore))),
  del(`${path}/trash/files`, inContainer(ofBin(emptyBin))),
  del(`${path}/trash`, inContainer(clearBin)),
  post(`${path}/files/upload/operateCode`, inContainer(announce)),
  get(
    `${path}/files/signedURL`,
    inContainer((context, container) => {
      const file = fileOf(container, context.query('fileId'));
      if (!mayChange(context, container, file, 'view')) throw new Refusal(403, '您没有操作权限');
      return { signedURL: addressOf(context, file) };
    }),
  ),
  get(
    `${path}/files/meta/path`,
    inContainer((context, container) => ({ fileNamePath: pathOf(container, context.query('fileId')) })),
  ),
  get(
    `${path}/files/:fileId/versionIndices/:index/meta`,
    inContainer((context) => ({ data: `${context.param('fileId')}-${context.param('index')}` })),
  ),
  get('/kelvo/doc/viewing/containers/:containerId/files/thumbnailUrl', inContainer(thumbnail)),
  get(
    '/documents/pictures/:name',
    ({ params: { name = '' } }) =>
      new Reply('image/png', thumbnailOf(name.replace(/\.png$/, '')) ?? sitePhoto([130, 160, 200])),
    'everybody',
  ),
];
