/*
 * Joins the section lists of the neighbouring modules into the one list that the gallery draws.
 * The order of the spreads is the order on the page, and a list not spread here does not appear.
 * Titles must differ across all lists, because the gallery uses them as keys.
 */
import { dateSections } from './dateSections';
import { dialogSections } from './dialogSections';
import { documentSections } from './documentSections';
import { inputSections } from './inputSections';
import { listSections } from './listSections';
import { mediaSections } from './mediaSections';
import { menuItemSections } from './menuItemSections';
import { progressSections } from './progressSections';
import { rowSections } from './rowSections';
import type { GallerySection } from './section';
import { tabSections } from './tabSections';
import { viewSections } from './viewSections';

export const allSections: GallerySection[] = [
  ...inputSections,
  ...dialogSections,
  ...viewSections,
  ...rowSections,
  ...dateSections,
  ...documentSections,
  ...progressSections,
  ...tabSections,
  ...listSections,
  ...menuItemSections,
  ...mediaSections,
];
