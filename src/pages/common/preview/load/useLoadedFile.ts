import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import type { PreviewProps } from '../previewProps';
import { PreviewFailure } from './loadedFile';

/**
 * What a viewer shows of a file. That there is nothing is told to the page around the viewer. `again` loads once more;
 * until then the former stays.
 */
export function useLoadedFile<T>(
  file: PreviewProps,
  load: (file: PreviewProps) => Promise<T | undefined>,
  missing = '加载文件失败',
): { loaded?: T; again: () => void } {
  const [loaded, setLoaded] = useState<T>();
  const [attempt, setAttempt] = useState(0);
  const latest = useRef({ file, load });
  latest.current = { file, load };
  const { containerId, fileId, versionIndex, integrateId, viewToken, viewId } = file;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what makes it another file; its name may only come later
  useEffect(() => {
    let isShown = true;
    const fail = (error: unknown) => isShown && latest.current.file.loadError?.(error);
    latest.current.load(latest.current.file).then((found) => {
      if (!found) fail(new PreviewFailure(t(missing)));
      else if (isShown) setLoaded(found);
    }, fail);
    return () => {
      isShown = false;
    };
  }, [containerId, fileId, versionIndex, integrateId, viewToken, viewId, attempt]);
  return { loaded, again: () => setAttempt((count) => count + 1) };
}
