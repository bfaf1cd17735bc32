import { useRef } from 'react';
import { DOCTYPE_MODEL } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { useReload } from '#/platform/events';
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
  /** The user came to see the records, and not to choose a place. */
  isView: boolean;
  versionId?: Id;
}

/** What is marked on a file: the records of a feature, those that the opener loads, and the place that a record has already. */
export function useMarks({ params, shown, kind, layer, isView, versionId }: Options) {
  const { relevantFile = {}, loadDotsData, bimFileChooseCallback } = params;
  const { docType, fileId, call } = shown;
  const isDrawn = useRef(false);
  const ownPlace = useRef(isView ? undefined : dotOf(relevantFile));
  const filter = useMarkFilter(() => void dots.show());
  const showsRecords = isView && !bimFileChooseCallback && !loadDotsData;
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
  const refresh = () => {
    if (!isDrawn.current) return;
    if (layer) layer.load();
    else void dots.show();
  };
  // What waited here is another record once it is sent.
  useReload(kind ? [...kind.refreshEvents, RECORDS_CHANGED] : [], refresh);
  return {
    dots,
    filter: filter.choose,
    hasOwnPlace: () => !!ownPlace.current,
    /** The page has loaded the file, maybe once more. */
    draw: () => {
      isDrawn.current = true;
      refresh();
    },
    /** The user has chosen another place for the record. */
    leaveOwnPlace: () => {
      if (!ownPlace.current) return;
      ownPlace.current = undefined;
      void dots.show();
    },
  };
}
