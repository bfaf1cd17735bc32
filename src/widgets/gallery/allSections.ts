/*
 * Joins the section lists of the widget folders and of this folder into one array, built once when
 * the module loads.
 */
import { dateSections } from '../dates/gallery';
import { documentSections } from '../documents/gallery';
import { listSections } from '../lists/gallery';
import { mediaSections } from '../media/gallery';
import { menuItemSections } from '../menuItems/gallery';
import { progressSections } from '../progress/gallery';
import { rowSections } from '../rows/gallery';
import { tabSections } from '../tabs/gallery';
import { dialogSections } from './dialogSections';
import { inputSections } from './inputSections';
import type { GallerySection } from './section';
import { viewSections } from './viewSections';

/**
 * The order of the spreads is the order of the sections, and each list keeps its own order inside.
 * Sections of a new list appear only once it is imported and spread here.
 */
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
