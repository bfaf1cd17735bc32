import { useEffect, useRef, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';
import { getOwnSegmentIds } from '../membership';

/** Returns a function that says whether the user's firm is the contractor of a section. False until that is loaded. */
export function useOwnSegments(nodes: readonly BuildingNode[]): (segmentId: Id) => boolean {
  const [own, setOwn] = useState<ReadonlySet<string>>(new Set());
  const asked = useRef(new Set<string>());
  useEffect(() => {
    for (const id of new Set(nodes.map(({ projectId }) => String(projectId)))) {
      if (asked.current.has(id)) continue;
      asked.current.add(id);
      getOwnSegmentIds(id).then(
        (segments) => setOwn((before) => new Set([...before, ...segments.map(String)])),
        (error: unknown) => {
          // Lets the next reload of the list try again.
          asked.current.delete(id);
          logError('own sections', error);
        },
      );
    }
  }, [nodes]);
  return (segmentId) => own.has(String(segmentId));
}
