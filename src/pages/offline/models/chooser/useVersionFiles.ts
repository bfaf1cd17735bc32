import { useMemo } from 'react';
import { type Id, sameId } from '#/core/ids';
import { FileTree, type StoredFile } from '#/offline/models';
import { useRecords } from '#/widgets/lists/useRecords';
import type { ChooserParams } from '../params';
import { usePackages } from './usePackages';
import { loadFiles, loadVersions } from './versionFiles';

interface Options {
  params: ChooserParams;
  baseUrl: string;
  /** If missing, the version that `loadVersions` selects is shown. */
  chosenVersion?: Id;
  isTop: boolean;
  keyOf: (file: StoredFile) => string;
}

/** The versions of all models or drawings, and the files of one of them: all, or those on the device. */
export function useVersionFiles({ params, baseUrl, chosenVersion, isTop, keyOf }: Options) {
  const { docType, downloadedPage } = params;
  const versions = useRecords({
    load: async () => [await loadVersions({ ...params, baseUrl })],
    query: baseUrl,
    keyOf: () => baseUrl,
  });
  const { versions: offered = [], shown } = versions.records[0] ?? {};
  const version = offered.find(({ versionId }) => sameId(versionId, chosenVersion)) ?? shown;
  const versionId = version?.versionId ?? '';

  const all = useRecords({
    load: (_, place) => loadFiles(place),
    query: { docType, baseUrl, versionId, isKnown: !isTop, downloadedPage },
    keyOf,
  });
  const packages = usePackages(docType);
  const files = useMemo(() => {
    const tree = new FileTree(all.records);
    const isThere = (file: StoredFile) => Boolean(packages?.newest(file, versionId));
    // The server makes no package of a file whose newest revision is not converted.
    if (!downloadedPage) return all.records.filter((file) => !file.newestIndex || isThere(file));
    return all.records.filter((file) => (file.folder ? tree.filesUnder(file.fileId).some(isThere) : isThere(file)));
  }, [all.records, downloadedPage, packages, versionId]);
  /** If the versions cannot be loaded, the list of files shows that error. */
  const list = versions.error ? { ...all, error: versions.error, retry: versions.retry } : all;
  return { offered, version, versionId, list, files, packages };
}
