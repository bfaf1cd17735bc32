import { useRef, useState } from 'react';
import type { DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { managerOf } from '#/offline/models';
import { fetchLastReleasedVersion } from '#/services/bimFiles';
import { getDocsFilesMeta, getHistoryVersions } from '#/services/documents';
import { reachesServer } from '#/transport/network/connection';
import { RequestError } from '#/transport/request';
import { useRecord } from '#/widgets/lists/useRecord';

interface Place {
  baseUrl: string;
  docType: DocType;
  fileId: Id;
  /** The version in which the file was opened. */
  given?: Id;
}

interface Found {
  versionId?: Id;
  /** Why there is none. */
  problem?: string;
  /** Its name, where it is not the latest one: nobody builds by an old drawing unawares. */
  olderName?: string;
}

export const isGone = (error: unknown): boolean => error instanceof RequestError && error.response?.status === 404;

const loadLatest = async ({ baseUrl, docType, fileId }: Place): Promise<Found> => {
  const { latestVersionId, error } = await fetchLastReleasedVersion(baseUrl);
  const found = reachesServer() ? undefined : await managerOf(docType).findVersion(fileId);
  if (found) return found;
  return latestVersionId ? { versionId: latestVersionId } : { problem: error ?? t('加载文件失败') };
};

/** Records outlive the release in which they were written: the newest version that still has their file. */
const loadHolding = async ({ baseUrl, fileId }: Place): Promise<Found> => {
  const projectId = storage.loadProject();
  const latest = storage.getLatestVersionId(projectId, baseUrl);
  for (const { versionId, versionName } of await getHistoryVersions(projectId, baseUrl)) {
    if (sameId(versionId, latest)) continue;
    try {
      await getDocsFilesMeta(projectId, versionId, fileId, baseUrl);
      return { versionId, olderName: versionName };
    } catch (error) {
      if (!isGone(error)) throw error;
    }
  }
  return { problem: t('文件不存在或已删除') };
};

/**
 * The version in which a file is shown: the one it was opened in, else the latest; without a network the latest of which
 * the device has the file. Whatever is released meanwhile, it stays until the page is left: its user works in it.
 */
export function useVersion(place: Place) {
  const [isMissing, setMissing] = useState(false);
  const shown = useRef<Found>(place.given ? { versionId: place.given } : undefined);
  const load = async (): Promise<Found> => {
    if (!shown.current?.versionId) shown.current = await (isMissing ? loadHolding(place) : loadLatest(place));
    return shown.current;
  };
  const { record: found = {}, isLoading, error, reload, retry } = useRecord<Found, unknown>({ load, query: isMissing });
  return {
    ...found,
    error,
    isLoading: isLoading && !found.versionId,
    /** Nothing where another try can't help. */
    retry: error ? retry : isMissing ? undefined : reload,
    /** Looks in older versions for a file that the latest one has lost. False where that can't help. */
    lookFurther: (): boolean => {
      if (place.given || isMissing) return false;
      shown.current = undefined;
      setMissing(true);
      return true;
    },
  };
}
