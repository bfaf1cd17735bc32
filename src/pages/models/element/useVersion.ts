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
  /** Why no version was found. */
  problem?: string;
  /** The name of the version if it is not the latest. It is shown so that nobody builds from an outdated drawing. */
  olderName?: string;
}

export const isGone = (error: unknown): boolean => error instanceof RequestError && error.response?.status === 404;

const loadLatest = async ({ baseUrl, docType, fileId }: Place): Promise<Found> => {
  const { latestVersionId, error } = await fetchLastReleasedVersion(baseUrl);
  const found = reachesServer() ? undefined : await managerOf(docType).findVersion(fileId);
  if (found) return found;
  return latestVersionId ? { versionId: latestVersionId } : { problem: error ?? t('加载文件失败') };
};

/** Finds the newest version that still contains the file. A record can be older than the latest release. */
const findVersionWithFile = async ({ baseUrl, fileId }: Place): Promise<Found> => {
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
 * The version in which a file is shown: the one in which it was opened, else the latest. Offline, it is the latest one
 * that the device has. A new release does not change it until the user leaves the page.
 */
export function useVersion(place: Place) {
  const [isMissing, setMissing] = useState(false);
  const shown = useRef<Found>(place.given ? { versionId: place.given } : undefined);
  const load = async (): Promise<Found> => {
    if (!shown.current?.versionId) shown.current = await (isMissing ? findVersionWithFile(place) : loadLatest(place));
    return shown.current;
  };
  const { record: found = {}, isLoading, error, reload, retry } = useRecord<Found, unknown>({ load, query: isMissing });
  return {
    ...found,
    error,
    isLoading: isLoading && !found.versionId,
    /** Undefined if another attempt cannot help. */
    retry: error ? retry : isMissing ? undefined : reload,
    /** Searches older versions for a file that is missing from the latest one. Returns false if that cannot help. */
    lookFurther: (): boolean => {
      if (place.given || isMissing) return false;
      shown.current = undefined;
      setMissing(true);
      return true;
    },
  };
}
