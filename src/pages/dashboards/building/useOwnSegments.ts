import { useEffect, useRef, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { getOwnSegmentIds } from '../membership';

/** Tells of which sections the user's firm is the contractor. Until that is known nodes show without buttons. */
export function useOwnSegments(projectIds: readonly Id[]): (segmentId: Id) => boolean {
  const [own, setOwn] = useState<ReadonlySet<string>>(new Set());
  const asked = useRef(new Set<string>());
  const wanted = [...new Set(projectIds.map(String))].join();
  useEffect(() => {
    for (const id of wanted.split(',')) {
      if (!id || asked.current.has(id)) continue;
      asked.current.add(id);
      getOwnSegmentIds(id).then(
        (segments) => setOwn((before) => new Set([...before, ...segments.map(String)])),
        (error: unknown) => logError('own sections', error),
      );
    }
  }, [wanted]);
  return (segmentId) => own.has(String(segmentId));
}
