/*
 * Works out what a member may do with a file or folder. The role gives a list of privileges, which
 * a released container or a lock reduces to reading. The result is computed anew for each call, so
 * a change of lock or role takes effect at once.
 */
import type { Context } from '../context';
import type { Role } from '../data/accounts';
import type { Container } from '../data/documents/containers';
import type { DocumentFile } from '../data/documents/documentFile';

const names = ['enter', 'view', 'download', 'create', 'update', 'delete', 'grant'] as const;

export type Privilege = (typeof names)[number];

const reads: Privilege[] = ['enter', 'view', 'download'];
const held: Record<Role, Privilege[]> = {
  manager: [...names],
  inspector: [...reads, 'create', 'update', 'delete'],
  responsible: reads,
  reviewer: reads,
};

/** True if the folder or one of its parents is locked. */
const isLocked = (container: Container, folderId: string): boolean => {
  const folder = container.files.get(folderId);
  // The walk ends at a parent that is not in the map, which counts as unlocked.
  return folder ? Boolean(folder.locked) || isLocked(container, folder.parentId) : false;
};

/** The member's rights in a folder. */
export function privileges(context: Context, container: Container, folderId: string): Record<Privilege, boolean> {
  // This comes before the role, so even a manager can only read here.
  const isFixed = container.released || isLocked(container, folderId);
  const granted = isFixed ? reads : held[context.member.role];
  return Object.fromEntries(names.map((name) => [name, granted.includes(name)])) as Record<Privilege, boolean>;
}

/** A file has the rights of its folder. */
export const mayChange = (context: Context, container: Container, file: DocumentFile, privilege: Privilege) =>
  privileges(context, container, file.folder ? file.fileId : file.parentId)[privilege];
