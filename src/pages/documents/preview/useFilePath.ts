/*
 * Asks the server for the path of a file and puts the names of the module entrance, the module and
 * the version in front of it. Until the reply arrives, and after a failure, which is only logged,
 * the hook has no new path to return.
 */
import { useEffect, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { logError } from '#/core/log';
import { getModuleInfoByCode } from '#/rights/modules';
import { getFilePath } from '#/services/documents';
import type { FileOptions } from './previewedFile';

interface Entrance {
  moduleEntranceName?: string;
  moduleName?: string;
}

/** The path of a file, beginning with its module. Loaded only in editions that show it. */
export function useFilePath({ containerId, fileId, versionIndex = 1, versionItem }: FileOptions, moduleCode?: string) {
  const [filePath, setFilePath] = useState<string>();
  // `Object` turns a missing version into an empty object, so its name becomes empty and is
  // filtered out below.
  const { versionName = '' } = Object(versionItem) as { versionName?: string };
  useEffect(() => {
    if (!EditionConfig.hasPreviewDetailFilePath() || !containerId || !fileId) return;
    const { moduleEntranceName, moduleName } = (getModuleInfoByCode(moduleCode)?.extData ?? {}) as Entrance;
    if (!moduleEntranceName) return;
    // No slash is added before `path`: entrance "A", no module, version "V2" and "/x.pdf" give
    // "A/V2/x.pdf".
    getFilePath(containerId, fileId, versionIndex).then(
      (path) => path && setFilePath([moduleEntranceName, moduleName, versionName].filter(Boolean).join('/') + path),
      (error) => logError('path of a file', error),
    );
  }, [containerId, fileId, versionIndex, versionName, moduleCode]);
  return filePath;
}
