import { listToTree, treeSearch } from '#/core/tree';
import { loadHazardItems } from '#/forms/requests';
import type { HazardItem } from '#/services/bills';

/** The items about one kind of hazard, with everything above them. */
const ofType = (items: readonly HazardItem[], type?: string): HazardItem[] => {
  if (!type) return [...items];
  const found = treeSearch(listToTree(items), (item) => item.type === type).search?.found;
  return items.filter(({ id }) => found?.has(String(id)));
};

/** What is checked for hazards. A kind at the top may have no name of its own. */
export const loadItems = async (service?: string, type?: string): Promise<HazardItem[]> => {
  const items = await loadHazardItems(service);
  return ofType(items, type).map((item) => ({ ...item, name: item.name || item.type }));
};
