import type { PageTypeName } from '#/pages/common/preview/pageTypes';
import { qualityKind, safetyKind } from './billKinds';
import type { ElementKind } from './ElementKind';
import { measurementKind } from './measurement/measurementKind';

export type { Dot, ElementKind, ElementLayer, ShownFile } from './ElementKind';

/** Every feature whose records have a place on drawings and models. */
const kinds: ElementKind[] = [qualityKind, safetyKind, measurementKind];

/** For what a page was opened, and for which feature; neither where it only shows a place. */
export const purposeOf = (
  pageType?: PageTypeName,
): { kind?: ElementKind; purpose: keyof ElementKind['pageTypes'] | 'show' } => {
  for (const kind of kinds) {
    for (const purpose of ['view', 'create', 'edit'] as const) {
      if (kind.pageTypes[purpose] === pageType) return { kind, purpose };
    }
  }
  return { purpose: 'show' };
};
