import type { HazardItem } from '#/services/bills';

/** The kind of hazard that the items of a record are about. Stored ones may hold no more than their id and name. */
export const kindOfHazards = (items: readonly Partial<HazardItem>[] = []): string | undefined =>
  items.find(({ type }) => type)?.type;
