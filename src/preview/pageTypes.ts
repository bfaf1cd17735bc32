/**
 * One list of names yields both the union type and the lookup object, so a new name is added in a
 * single place. Each key equals its value.
 */
const types = [
  'PAGE_TYPE_QUALITY_MODEL',
  'PAGE_TYPE_SECURITY_MODEL',
  'PAGE_TYPE_EQUIPMENT_MODEL',
  'PAGE_TYPE_MEASUREMENT_MODEL',
  'PAGE_TYPE_NEW_QUALITY',
  'PAGE_TYPE_EDIT_QUALITY',
  'PAGE_TYPE_NEW_SECURITY',
  'PAGE_TYPE_EDIT_SECURITY',
  'PAGE_TYPE_NEW_MEASUREMENT',
  'PAGE_TYPE_EDIT_MEASUREMENT',
  'PAGE_TYPE_CHOOSE_MEASUREMENT',
  'PAGE_TYPE_MEASUREMENT_DETAIL',
  'PAGE_TYPE_NEW_EQUIPMENT',
  'PAGE_TYPE_EDIT_EQUIPMENT',
  'PAGE_TYPE_DETAIL',
] as const;

/**
 * Without `as const` on the list, this would be plain `string`.
 */
export type PageTypeName = (typeof types)[number];

/** The purposes for which the drawing and model pages are opened. */
export const PageType = Object.fromEntries(types.map((type) => [type, type])) as { [Type in PageTypeName]: Type };
