import { type FileTaskItem, fileTask } from '#/offline/documentTransfers';
import { useRecords } from '#/widgets/lists/useRecords';

const reloadOn = ['transUpdate'] as const;

const keyOf = ({ randomKey }: FileTaskItem) => randomKey;

/** The user's transfers as they are now. */
export const useTransfers = () =>
  useRecords({
    load: async () => {
      await fileTask().load();
      // The queue changes its items in place.
      return fileTask().taskItems.map((item) => ({ ...item }));
    },
    query: null,
    reloadOn,
    keyOf,
  });
