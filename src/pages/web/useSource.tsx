import { type ReactNode, useEffect, useState } from 'react';
import { logError } from '#/core/log';
import type { WebPageSource } from '#/platform/window/WebPage';
import { BrokenView } from '#/transport/network/BrokenView';
import { findSource, type WebTarget } from './findSource';

interface Found {
  /** Undefined while the source is being determined, null if there is none. */
  source?: WebPageSource | null;
  /** Shown in place of the page if the source could not be determined. It offers a retry. */
  problem?: ReactNode;
}

/** Determines what a target shows. A new object counts as a new target. */
export function useSource(target: WebTarget): Found {
  const [source, setSource] = useState<WebPageSource | null>();
  const [attempt, setAttempt] = useState(1);
  const [failedAttempt, setFailedAttempt] = useState(0);

  useEffect(() => {
    let isOpen = true;
    findSource(target).then(
      (found) => isOpen && setSource(found),
      (error: unknown) => {
        logError('findSource', error);
        if (isOpen) setFailedAttempt(attempt);
      },
    );
    return () => {
      isOpen = false;
    };
  }, [target, attempt]);

  if (failedAttempt === attempt) return { problem: <BrokenView onRetry={() => setAttempt(attempt + 1)} /> };
  return { source };
}
