import type { Id } from '#/core/ids';
import type { FacilityCategory, FacilityEntry, FacilityProps } from '#/services/materials';

/** A material or device as it is picked from the dictionary. */
export interface PickedFacility extends FacilityProps {
  id: Id;
  /** The uppermost category: "材料类型" or "设备类型". */
  grandParent?: string;
  /** Of its own category. */
  typeName?: string;
  extData?: FacilityEntry['extData'];
  /** Of a new entry, as web modules read it. */
  facilityTypeId?: Id;
  facilityTypeName?: string;
}

/** Whoever asks for an entry, a web module too, finds its facts beside the id. */
export const toPicked = (entry: FacilityEntry, grandParent: string): PickedFacility => ({
  ...entry,
  ...entry.props,
  id: entry.id,
  grandParent,
});

export const categoryName = (categories: readonly FacilityCategory[], id: Id | undefined): string | undefined =>
  categories.find((one) => String(one.id) === String(id))?.props.category;

export const isQuantity = (text: string): boolean => /^\d+(\.\d+)?$/.test(text) && Number(text) > 0;

/** What the application says of the picked entry. */
export function facilityPart({ id, unit, grandParent, typeName, name, extData }: PickedFacility) {
  const content = extData?.验收内容;
  return {
    facilityId: id,
    unit,
    facilityType: grandParent,
    typeName: [typeName, name].filter(Boolean).join('-'),
    ...(content !== undefined && { acceptanceContent: content === '空' ? '' : content }),
  };
}
