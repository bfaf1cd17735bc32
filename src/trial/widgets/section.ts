import type { ComponentType } from 'react';

/**
 * Widgets of one kind in all their states. Each folder of widgets exports a list of sections, and `allSections`
 * combines them.
 */
export interface GallerySection {
  title: string;
  Content: ComponentType;
}
