import { type FileTaskItem, fileTask } from '#/offline/documentTransfers';
import { useRecords } from '#/widgets/lists/useRecords';

const reloadOn = ['transUpdate'] as const;

const keyOf = ({ randomKey }: FileTaskItem) => randomKey;

/** The user's current transfers. */
export const useTransfers = () =>
  useRecords({
    load: async () => {
      await fileTask().load();
      // Copy the items, because the queue changes them in place.
      return fileTask().taskItems.map((item) => ({ ...item }));
    },
    query: null,
    reloadOn,
    keyOf,
  });
