/*
 * Loads the children of one folder and holds the order in which they are requested. The order goes
 * both into the request and into the `query` given to `useRecords`, so the two must name the same
 * values.
 */
import { useState } from 'react';
import type { Id } from '#/core/ids';
import { documentsChanged } from '#/offline/documentTransfers';
import { type DocFile, getDocsFilesChildrens } from '#/services/documents';
import { type Records, useRecords } from '#/widgets/lists/useRecords';
import type { FolderPlace, Order, OrderType } from '../place';

export const fileKey = (file: unknown): string => String((file as { fileId: Id }).fileId);

/**
 * Created once, so that each render passes the same array.
 */
const reloadOn = [documentsChanged];

interface Folder {
  list: Records<DocFile>;
  order: Order;
  /** Sorts by another property, or reverses the order. */
  changeOrderType: (type: OrderType) => void;
}

const oldestFirst: Order = { type: 'time', direction: 'asc' };

/** The files of a folder in the chosen order, folders first. */
export function useFolder({ projectId, containerId, fileId, baseUrl, order: given }: FolderPlace): Folder {
  // The given order is only the initial state. A different `order` parameter in a later render
  // changes nothing.
  const [order, setOrder] = useState(given ?? oldestFirst);
  const { type: orderByType, direction } = order;
  const list = useRecords({
    load: () => getDocsFilesChildrens(projectId, containerId, { fileId, orderByType, order: direction }, baseUrl),
    query: { containerId, fileId, orderByType, direction },
    reloadOn,
    keyOf: fileKey,
  });
  // From time ascending, choosing time gives descending, and choosing it again gives ascending.
  // Switching to `NAME_CHN` starts with ascending, whatever the direction was before.
  const changeOrderType = (type: OrderType) =>
    setOrder((before) => ({
      type,
      direction: before.type === type && before.direction === 'asc' ? 'desc' : 'asc',
    }));
  return { list, order, changeOrderType };
}
