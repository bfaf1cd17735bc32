import { listToTree, treeSearch } from '#/core/tree';
import { loadHazardItems } from '#/forms/requests';
import type { HazardItem } from '#/services/bills';

/** The items for one type of hazard, with all groups above them. */
const ofType = (items: readonly HazardItem[], type?: string): HazardItem[] => {
  if (!type) return [...items];
  const found = treeSearch(listToTree(items), (item) => item.type === type).search?.found;
  return items.filter(({ id }) => found?.has(String(id)));
};

/** The items that are checked for hazards. A top-level group without a name gets the name of its type. */
export const loadItems = async (service?: string, type?: string): Promise<HazardItem[]> => {
  const items = await loadHazardItems(service);
  return ofType(items, type).map((item) => ({ ...item, name: item.name || item.type }));
};
