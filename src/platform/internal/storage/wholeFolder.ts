import { exists, mkdir, readDir, readFile, unlink, writeFile } from '#/platform/storage/files';
import { inOrder } from '../inOrder';

interface Tools {
  extract(archive: string, folder: string): Promise<void>;
  /** Moves a folder to a place where nothing stands, or goes on with a move that was broken off. */
  moveFolder(from: string, to: string): Promise<void>;
}

/** Stands beside a folder while another one takes its place. */
interface Swap {
  /** Where in the unpacked archive the new content is. */
  top: string;
  isOldGone: boolean;
}

const remove = async (path: string): Promise<void> => {
  if (await exists(path)) await unlink(path);
};

/** The only entry of a folder, if that is a folder too. */
const singleFolder = async (folder: string): Promise<string> => {
  const [entry, ...others] = await readDir(folder);
  return entry?.isDirectory && !others.length ? entry.name : '';
};

/**
 * No system replaces a folder in one step. An archive is therefore unpacked beside it, and only when that is complete
 * the folders change places, with a note that lets whoever looks for the folder next finish what was broken off.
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
        // An unpacking that was broken off may have left much there.
        await remove(unpacked(folder));
      }),
  };
};
