import type { Id } from '#/core/ids';
import type { HazardItem } from '.';
import { type CatalogueEntry, checkTypes, isGroup, loadCheckCatalogue, standardOf } from './checkCatalogue';

/** Returns a function that finds the group at the top, above an entry's own group. This is the hazard type. */
const kindsOf = (entries: readonly CatalogueEntry[]) => {
  const groups = new Map(entries.filter(isGroup).map((group) => [String(group.id), group]));
  // Limits the steps to the number of groups, in case the catalogue contains a cycle.
  const kindOf = (id?: Id | null, steps = groups.size): string | undefined => {
    const group = groups.get(String(id));
    return group?.parentId && steps ? kindOf(group.parentId, steps - 1) : group?.name;
  };
  return kindOf;
};

/** Converts catalogue entries to hazard items. */
export const toHazardItems = (entries: readonly CatalogueEntry[]): HazardItem[] => {
  const kindOf = kindsOf(entries);
  return entries.map((entry) => {
    const own = isGroup(entry) ? { hasContent: true, type: kindOf(entry.id) } : { type: kindOf(entry.catalogId) };
    return {
      ...entry,
      ...standardOf(entry),
      ...own,
      parentId: entry.parentId ?? (isGroup(entry) ? null : entry.catalogId),
      code: '',
      requirement: entry.requirementName,
      detail: entry.checkItemGuide,
    };
  });
};

/** The hazard items of tenants that keep them in the check catalogue. */
export const loadCatalogueHazards = async () => toHazardItems(await loadCheckCatalogue(checkTypes.safety));

export const loadCatalogueHazardTypes = async () =>
  (await loadCheckCatalogue(checkTypes.safety))
    .filter((entry) => isGroup(entry) && !entry.parentId)
    .map((entry) => ({ ...entry, code: String(entry.id), type: entry.name }));
