import type { Id } from '#/core/ids';
import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import type { OrderMap } from '#/core/viewOrder';

const cacheKey = '__portal_sort_key';

/** The user's own orders of the project's apps, by section. */
const stored = () => LocalDataCacheProject.getProjectData<Record<string, OrderMap>>(cacheKey, {});

export const sectionOrder = (section: Id | undefined): OrderMap => stored()[String(section)] ?? {};

export const saveSectionOrder = (section: Id | undefined, order: OrderMap): void =>
  LocalDataCacheProject.setProjectData(cacheKey, { ...stored(), [String(section)]: order });

/** Splits the items into pages of two rows. */
export const pagesOf = <Item>(items: readonly Item[], columns: number): Item[][] => {
  const size = 2 * columns;
  return Array.from({ length: Math.ceil(items.length / size) }, (_, page) =>
    items.slice(page * size, (page + 1) * size),
  );
};
