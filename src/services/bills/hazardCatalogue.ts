import type { Id } from '#/core/ids';
import type { HazardItem } from '.';
import { type CatalogueEntry, checkTypes, isGroup, loadCheckCatalogue, standardOf } from './checkCatalogue';

/** Finds the group at the top, above an entry's own group: it is the kind of hazard. */
const kindsOf = (entries: readonly CatalogueEntry[]) => {
  const groups = new Map(entries.filter(isGroup).map((group) => [String(group.id), group]));
  // No path is longer than there are groups, whatever the catalogue says.
  const kindOf = (id?: Id | null, steps = groups.size): string | undefined => {
    const group = groups.get(String(id));
    return group?.parentId && steps ? kindOf(group.parentId, steps - 1) : group?.name;
  };
  return kindOf;
};

/** The entries as the things that are checked for hazards. */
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

/** What is checked for hazards, for tenants who keep it in the check catalogue. */
export const loadCatalogueHazards = async () => toHazardItems(await loadCheckCatalogue(checkTypes.safety));

export const loadCatalogueHazardTypes = async () =>
  (await loadCheckCatalogue(checkTypes.safety))
    .filter((entry) => isGroup(entry) && !entry.parentId)
    .map((entry) => ({ ...entry, code: String(entry.id), type: entry.name }));
