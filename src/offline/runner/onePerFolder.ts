import { userFolder } from '../fileStore';

/**
 * What `make` makes for the present user, tenant and project, or whose folder `owner` names; the same one as long as the
 * client runs, so that no two write the same files, and what was begun before a change of project ends where it belongs.
 */
export const onePerFolder = <T>(make: (folder: string) => T, owner = userFolder): ((folder?: string) => T) => {
  const made = new Map<string, T>();
  return (folder = owner()) => {
    const known = made.get(folder) ?? make(folder);
    made.set(folder, known);
    return known;
  };
};
