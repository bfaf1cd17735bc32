import { userFolder } from '../dataFolders';

/**
 * Returns what `make` creates for the current user, tenant and project, or for the folder that `owner` returns. There
 * is only one object per folder while the client runs. So no two objects write the same files, and work that began
 * before a change of project ends in the right place.
 */
export const onePerFolder = <T>(make: (folder: string) => T, owner = userFolder): ((folder?: string) => T) => {
  const made = new Map<string, T>();
  return (folder = owner()) => {
    const known = made.get(folder) ?? make(folder);
    made.set(folder, known);
    return known;
  };
};
