import { exists, mkdir, readDir, readFile, unlink, writeFile } from '#/platform/storage/files';
import { inOrder } from '../inOrder';

interface Tools {
  extract(archive: string, folder: string): Promise<void>;
  /** Moves a folder to a free path, or continues a move that was interrupted. */
  moveFolder(from: string, to: string): Promise<void>;
}

/** Stored in a file next to a folder while the folder is being replaced. */
interface Swap {
  /** Path of the new content within the unpacked archive. */
  top: string;
  isOldGone: boolean;
}

const remove = async (path: string): Promise<void> => {
  if (await exists(path)) await unlink(path);
};

/** If a folder contains nothing but one folder, returns its name. */
const singleFolder = async (folder: string): Promise<string> => {
  const [entry, ...others] = await readDir(folder);
  return entry?.isDirectory && !others.length ? entry.name : '';
};

/**
 * No system can replace a folder in one step. So an archive is first unpacked next to the folder, and then the two are
 * swapped. A note on disk lets the next call finish a swap that was interrupted.
 */
export const wholeFolders = ({ extract, moveFolder }: Tools) => {
  const steps = inOrder();
  const unpacked = (folder: string) => `${folder}.unpacked`;
  const note = (folder: string) => `${folder}.swap`;
  const write = (folder: string, swap: Swap) => writeFile(note(folder), JSON.stringify(swap));

  const finish = async (folder: string): Promise<void> => {
    if (!(await exists(note(folder)))) return;
    const swap: Swap = JSON.parse(await readFile(note(folder)));
    if (!swap.isOldGone) {
      await remove(folder);
      await write(folder, { ...swap, isOldGone: true });
    }
    const content = swap.top ? `${unpacked(folder)}/${swap.top}` : unpacked(folder);
    if (await exists(content)) await moveFolder(content, folder);
    await remove(unpacked(folder));
    await unlink(note(folder));
  };

  return {
    unzip: (archive: string, folder: string, { liftSingleFolder = false } = {}): Promise<void> =>
      steps(folder, async () => {
        await finish(folder);
        await remove(unpacked(folder));
        await mkdir(unpacked(folder));
        await extract(archive, unpacked(folder));
        const top = liftSingleFolder ? await singleFolder(unpacked(folder)) : '';
        await write(folder, { top, isOldGone: false });
        await finish(folder);
      }),

    hasFolder: (folder: string): Promise<boolean> =>
      steps(folder, async () => {
        await finish(folder);
        return exists(folder);
      }),

    removeFolder: (folder: string): Promise<void> =>
      steps(folder, async () => {
        await finish(folder);
        await remove(folder);
        // An interrupted unpacking may have left many files there.
        await remove(unpacked(folder));
      }),
  };
};
