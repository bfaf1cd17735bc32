import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { fetchLastReleasedVersion } from '#/services/bimFiles';
import { reachesServer } from '#/services/reachesServer';
import { useRecords } from '#/widgets/lists/useRecords';

interface Found {
  versionId?: Id;
  /** Why there is none. */
  problem?: string;
}

const loadLatest = async (baseUrl: string): Promise<Found> => {
  const { latestVersionId, error } = await fetchLastReleasedVersion(baseUrl);
  const known = reachesServer() ? undefined : storage.getLatestVersionId(storage.loadProject(), baseUrl);
  const versionId = latestVersionId ?? known;
  return { versionId, problem: versionId ? undefined : (error ?? t('加载文件失败')) };
};

/** The version in which a file is shown: the one it was opened in, else the latest; without a network the latest known. */
export function useVersion(baseUrl: string, given?: Id): Found & { isLoading: boolean; reload: () => void } {
  const { records, loading, reload } = useRecords({
    load: async () => [given ? { versionId: given } : await loadLatest(baseUrl)],
    query: { baseUrl, given },
    keyOf: () => 'version',
  });
  return { ...records[0], isLoading: loading !== undefined, reload };
}
