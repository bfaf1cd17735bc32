import { createContext, use } from 'react';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { MenuEntry } from './menuTypes';
import { type OpenOptions, onItemEntry } from './onItemEntry';

/** The organisation whose menu a page shows, such as the whole enterprise. */
export const MenuOrganisation = createContext<Id | undefined>(undefined);

/**
 * The organisation whose menu a page shows: the one with which it was opened, that of the surrounding page, or the
 * current one.
 */
export const useMenuOrganisation = (opened?: Id): Id => {
  const around = use(MenuOrganisation);
  return opened ?? around ?? storage.loadProject();
};

/** Opens entries with the rights of the organisation to which the menu belongs. */
export function useItemEntry(): (item: MenuEntry, options?: OpenOptions) => boolean {
  const organisation = use(MenuOrganisation);
  return (item, options) => onItemEntry(item, { organisation, ...options });
}
