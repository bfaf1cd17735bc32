import { createContext, use } from 'react';
import type { Id } from '#/core/ids';
import { type OpenOptions, onItemEntry } from './onItemEntry';
import type { MenuEntry } from './records';

/** Whose menu a page shows, such as that of the whole enterprise. */
export const MenuOrganisation = createContext<Id | undefined>(undefined);

/** Opens entries with the rights of the organisation whose menu holds them. */
export function useItemEntry(): (item: MenuEntry, options?: OpenOptions) => boolean {
  const organisation = use(MenuOrganisation);
  return (item, options) => onItemEntry(item, { organisation, ...options });
}
