import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { useLatest } from '#/platform/useLatest';
import { PreviewFailure } from './loadedFile';
import type { PreviewProps } from './previewProps';

interface Loading<T> {
  loaded?: T;
  /** `loaded` still belongs to the previous file. */
  isFormer: boolean;
  /** Loads again. The current content stays until then. */
  again: () => void;
}

/** Loads what a viewer shows of a file. Errors are passed to the file's `loadError`. */
export function useLoadedFile<T>(
  file: PreviewProps,
  load: (file: PreviewProps) => Promise<T | undefined>,
  missing = '加载文件失败',
): Loading<T> {
  const [shown, setShown] = useState<{ place: string; loaded: T }>();
  const [attempt, setAttempt] = useState(0);
  const latest = useLatest({ file, load });
  const { containerId, fileId, versionIndex, integrateId, viewToken, viewId } = file;
  // Identifies the file. Its name is not included, since it may be known only later.
  const place = [containerId, fileId, versionIndex, integrateId, viewToken, viewId].join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt loads again
  useEffect(() => {
    let isShown = true;
    const fail = (error: unknown) => isShown && latest.current.file.loadError?.(error);
    latest.current.load(latest.current.file).then((found) => {
      if (!found) fail(new PreviewFailure(t(missing)));
      else if (isShown) setShown({ place, loaded: found });
    }, fail);
    return () => {
      isShown = false;
    };
  }, [place, attempt]);
  return {
    loaded: shown?.loaded,
    isFormer: !!shown && shown.place !== place,
    again: () => setAttempt((count) => count + 1),
  };
}
