import type { HazardItem } from '#/services/bills';

/** The hazard type of a record's items. Stored items may have only an id and a name, so take the first known type. */
export const kindOfHazards = (items: readonly Partial<HazardItem>[] = []): string | undefined =>
  items.find(({ type }) => type)?.type;
