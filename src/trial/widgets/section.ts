import type { ComponentType } from 'react';

/** Widgets of one kind in all their states. A folder of widgets exports a list of them, and `allSections` holds the lists. */
export interface GallerySection {
  title: string;
  Content: ComponentType;
}
