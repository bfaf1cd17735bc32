import type { Id } from '#/core/ids';
import type { FacilityCategory, FacilityEntry, FacilityProps } from '#/services/materials';

/** A material or device that was selected from the dictionary. */
export interface PickedFacility extends FacilityProps {
  id: Id;
  /** The top-level category: "材料类型" or "设备类型". */
  grandParent?: string;
  /** Name of the entry's own category. */
  typeName?: string;
  extData?: FacilityEntry['extData'];
  /** The category of a new entry, under the names that web modules expect. */
  facilityTypeId?: Id;
  facilityTypeName?: string;
}

/** Copies the entry's properties beside its id, where web modules expect them too. */
export const toPicked = (entry: FacilityEntry, grandParent: string): PickedFacility => ({
  ...entry,
  ...entry.props,
  id: entry.id,
  grandParent,
});

export const categoryName = (categories: readonly FacilityCategory[], id: Id | undefined): string | undefined =>
  categories.find((one) => String(one.id) === String(id))?.props.category;

export const isQuantity = (text: string): boolean => /^\d+(\.\d+)?$/.test(text) && Number(text) > 0;

/** The part of the application that comes from the selected entry. */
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
