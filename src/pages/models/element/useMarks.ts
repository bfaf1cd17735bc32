import { useEffect, useRef, useState } from 'react';
import { DOCTYPE_MODEL } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { useReload } from '#/platform/events';
import { useInOwnProject } from '#/platform/inOwnProject';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { dotOf, placeDots } from './dots';
import type { Dot, ElementKind, ElementLayer, ShownFile } from './kinds';
import type { ElementParams } from './params';
import { useDots } from './useDots';
import { useMarkFilter } from './useMarkFilter';

interface Options {
  params: ElementParams;
  shown: ShownFile;
  kind?: ElementKind;
  layer?: ElementLayer;
  /** The page was opened to view the records, not to choose a place. */
  isView: boolean;
  versionId?: Id;
}

/**
 * The marks on a file: the records of a feature, those that the opener loads, and the place that a record already has.
 */
export function useMarks({ params, shown, kind, layer, isView, versionId }: Options) {
  const { relevantFile = {}, loadDotsData, onChoose } = params;
  const { docType, fileId, call } = shown;
  /** How often the page has loaded the file. */
  const [draws, setDraws] = useState(0);
  const ownPlace = useRef(isView ? undefined : dotOf(relevantFile));
  const filter = useMarkFilter(() => void dots.show());
  const showsRecords = isView && !onChoose && !loadDotsData;
  const dots = useDots({
    call,
    load: async () => {
      if (loadDotsData) {
        const { data = [], filterList } = await loadDotsData(storage.loadProject(), fileId);
        filter.learn(filterList);
        return filter.keep(data as Dot[]);
      }
      return showsRecords && kind?.loadDots ? kind.loadDots(shown) : [];
    },
    loadWaiting: async () => (showsRecords && kind?.loadWaiting ? kind.loadWaiting(shown) : []),
    toShown: (found) => {
      const all = ownPlace.current ? [...found, ownPlace.current] : found;
      return docType === DOCTYPE_MODEL ? placeDots(all, versionId ?? '', fileId) : all;
    },
    isFollowed: isView,
  });
  const shownDraws = useInOwnProject(draws);
  const refresh = () => {
    if (!shownDraws) return;
    if (layer) layer.load();
    else void dots.show();
  };
  // Once an unsent record is sent, the server's record replaces it.
  useReload(kind ? [...kind.refreshEvents, RECORDS_CHANGED] : [], refresh);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only runs when the file is loaded
  useEffect(refresh, [shownDraws]);
  return {
    dots,
    filter: filter.choose,
    hasOwnPlace: () => !!ownPlace.current,
    /** Called when the page has loaded the file, which can happen more than once. */
    draw: () => setDraws((count) => count + 1),
    /** Called when the user has chosen another place for the record. */
    leaveOwnPlace: () => {
      if (!ownPlace.current) return;
      ownPlace.current = undefined;
      void dots.show();
    },
  };
}
