import { DOCTYPE_DRAWING, DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { hasBridge } from '#/core/hosts';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { managerOf } from '#/offline/models';
import { isWebClient } from '#/platform/client';
import { type DocFile, getDocsFilesMeta, getViewToken } from '#/services/documents';
import { getIntegrationToken } from '#/services/models';
import { reachesServer } from '#/transport/network/connection';
import { type LoadedFile, PreviewFailure } from './loadedFile';
import type { PreviewProps } from './previewProps';
import { getLoaderInjectedJS, getPreviewSource } from './viewerPage';

interface BimFile {
  containerId: Id;
  fileId: Id;
  /** Without it, the newest revision is shown. */
  revision?: number;
  processTouch?: boolean;
  baseUrl: string;
}

interface Store {
  docType: typeof DOCTYPE_MODEL | typeof DOCTYPE_DRAWING;
  /** Message if there is no network and the file was not downloaded. */
  missing: string;
}

/** Only needed for the title, so the file is shown even if this request fails. */
const recordOf = async (containerId: Id, fileId: Id, baseUrl: string): Promise<Partial<DocFile>> => {
  try {
    return await getDocsFilesMeta(storage.loadProject(), containerId, fileId, baseUrl);
  } catch (error) {
    logError('name of a file', error);
    return {};
  }
};

const loader = ({ docType, missing }: Store) => {
  const online = async (file: BimFile): Promise<LoadedFile> => {
    const { containerId, fileId, revision, processTouch, baseUrl } = file;
    const [viewToken, { name: fileName, versionIndex }] = await Promise.all([
      getViewToken(containerId, fileId, revision),
      recordOf(containerId, fileId, baseUrl),
    ]);
    if (!viewToken) throw new PreviewFailure(t('加载模型失败'));
    const injectedJS = getLoaderInjectedJS(viewToken, 'online', processTouch);
    return {
      source: getPreviewSource(),
      injectedJS,
      fileMeta: { fileName },
      revision: revision ?? versionIndex,
      viewToken,
    };
  };

  /** The downloaded package, in the requested revision or an older one. */
  const kept = async ({ containerId, fileId, revision, processTouch, baseUrl }: BimFile) => {
    const found = await managerOf(docType).findPackage(fileId, containerId, baseUrl, revision);
    if (!found) return undefined;
    const record = !revision && reachesServer() ? await recordOf(containerId, fileId, baseUrl) : undefined;
    // A list of files may have opened an earlier revision, because the newest one is still being converted.
    const newest = Math.max(revision ?? record?.versionIndex ?? 1, found.listedIndex ?? 1);
    const isOlder = found.versionIndex < newest;
    const loaded: LoadedFile = {
      source: getPreviewSource(found.url),
      injectedJS: getLoaderInjectedJS('', 'offline', processTouch),
      fileMeta: { fileName: found.fileName, olderRevision: isOlder ? found.versionIndex : undefined },
      revision: found.versionIndex,
      isLocal: true,
    };
    return loaded;
  };

  return async (props: PreviewProps): Promise<LoadedFile | undefined> => {
    const { type, containerId, fileId, versionIndex, processTouch, baseUrl = docTypeToBaseUrl(docType) } = props;
    if (!containerId || !fileId) return undefined;
    const revision = versionIndex ? Number(versionIndex) : undefined;
    const file: BimFile = { containerId, fileId, revision, processTouch, baseUrl };
    if (isWebClient()) return online(file);
    const own = await kept(file).catch((error: unknown) => {
      logError('package of a file', error);
      if (!reachesServer()) throw new PreviewFailure(t('本地服务启动失败，请退出重试！'));
    });
    if (!reachesServer()) {
      if (own) return own;
      throw new PreviewFailure(t(missing));
    }
    // For a place in a model, the requested or current revision is needed, so do not use an outdated package.
    const isOutdated = type === 'relevant_model' && own?.fileMeta?.olderRevision && own.revision !== revision;
    return own && !isOutdated ? own : online(file);
  };
};

export const loadModel = loader({ docType: DOCTYPE_MODEL, missing: '离线模型未下载' });
export const loadDrawing = loader({ docType: DOCTYPE_DRAWING, missing: '离线图纸未下载' });

/** The integrated model of a building. It cannot be downloaded. */
export const loadIntegration = async (file: PreviewProps): Promise<LoadedFile | undefined> => {
  const { integrateId, containerId, processTouch } = file;
  if (!integrateId || !containerId) return undefined;
  const viewToken = (await getIntegrationToken(integrateId, containerId)).data;
  if (!viewToken) return undefined;
  return { source: getPreviewSource(), injectedJS: getLoaderInjectedJS(viewToken, 'online', processTouch), viewToken };
};

/** A drawing generated from a model: by its token, or from the package of that model. */
export const loadModelDrawing = async (file: PreviewProps): Promise<LoadedFile | undefined> => {
  const { offlineUrl = '', viewId, fileId } = file;
  const viewToken = file.viewToken && ((await file.renewToken?.()) || file.viewToken);
  // The page will run the client's scripts, so it must come from a trusted host.
  if (!viewToken && !hasBridge(offlineUrl)) return undefined;
  const start = getLoaderInjectedJS(viewToken ?? '', viewToken ? 'online' : 'offline');
  return {
    source: viewToken ? getPreviewSource() : { uri: offlineUrl },
    // The page reads these two variables shortly after its start.
    injectedJS: `${start}\nviewId = ${JSON.stringify(viewId ?? null)};\nfileId = ${JSON.stringify(String(fileId ?? ''))};`,
    isLocal: !viewToken,
  };
};
