import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { type FileTaskItem, fileTask } from '#/offline/documentTransfers';
import { on } from '#/platform/events';

/** The transfers of the project as they are now; nothing until they are read. */
export function useTransfers(): readonly FileTaskItem[] | undefined {
  const [items, setItems] = useState<readonly FileTaskItem[]>();
  useEffect(() => {
    // The queue changes its items in place.
    const show = () => setItems(fileTask().taskItems.map((item) => ({ ...item })));
    fileTask()
      .load()
      .then(show, (error) => logError('document transfers', error));
    return on('transUpdate', show);
  }, []);
  return items;
}
