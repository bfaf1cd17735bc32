import { DOCTYPE_DRAWING, DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { getDocsFilesMeta, getViewToken } from '#/services/documents';
import type { PreviewProps } from '../previewProps';
import { type FileMeta, type LoadedFile, PreviewFailure } from './loadedFile';
import { getLoaderInjectedJS, getPreviewSource } from './viewerPage';

/** The name is no more than a title: without it the file shows all the same. */
const metaOf = async (containerId: Id, fileId: Id, baseUrl: string): Promise<FileMeta> => {
  try {
    const { name } = await getDocsFilesMeta(storage.loadProject(), containerId, fileId, baseUrl);
    return { fileName: name };
  } catch (error) {
    logError('name of a file', error);
    return { fileName: '' };
  }
};

const loader =
  (docType: typeof DOCTYPE_MODEL | typeof DOCTYPE_DRAWING) =>
  async (file: PreviewProps): Promise<LoadedFile | undefined> => {
    const { containerId, fileId, versionIndex, processTouch, baseUrl = docTypeToBaseUrl(docType) } = file;
    if (!containerId || !fileId) return undefined;
    const [viewToken, fileMeta] = await Promise.all([
      getViewToken(containerId, fileId, versionIndex === undefined ? undefined : Number(versionIndex)),
      metaOf(containerId, fileId, baseUrl),
    ]);
    if (!viewToken) throw new PreviewFailure(t('加载模型失败'));
    const injectedJS = getLoaderInjectedJS(viewToken, 'online', processTouch);
    return { source: getPreviewSource(), injectedJS, fileMeta, viewToken };
  };

export const loadModel = loader(DOCTYPE_MODEL);
export const loadDrawing = loader(DOCTYPE_DRAWING);

/** A drawing that was made of a model: by its token, or from the package of that model. */
export const loadModelDrawing = async (file: PreviewProps): Promise<LoadedFile | undefined> => {
  const { viewToken, offlineUrl, viewId, fileId } = file;
  if (!viewToken && !offlineUrl) return undefined;
  const start = getLoaderInjectedJS(viewToken ?? '', viewToken ? 'online' : 'offline');
  return {
    source: viewToken ? getPreviewSource() : { uri: String(offlineUrl) },
    // The page reads both a moment after it has started.
    injectedJS: `${start}\nviewId = ${JSON.stringify(viewId ?? null)};\nfileId = ${JSON.stringify(String(fileId ?? ''))};`,
    isLocal: !viewToken,
  };
};
