import type { PageTypeName } from '#/preview/pageTypes';
import { qualityKind, safetyKind } from './billKinds';
import type { ElementKind } from './ElementKind';
import { equipmentKind } from './equipmentKind';
import { measurementKind } from './measurement/measurementKind';

export type { Dot, ElementKind, ElementLayer, ShownFile } from './ElementKind';

/** All features whose records have places on drawings and models. */
const kinds: ElementKind[] = [qualityKind, safetyKind, equipmentKind, measurementKind];

type Purpose = keyof ElementKind['pageTypes'] | 'show';

/**
 * The purpose for which a page was opened, and the feature. Without a feature, the page only shows a place, or chooses
 * a file for a form.
 */
export const purposeOf = (pageType: PageTypeName, hasPlace?: boolean): { kind?: ElementKind; purpose: Purpose } => {
  for (const kind of kinds) {
    for (const purpose of ['view', 'create', 'edit'] as const) {
      if (kind.pageTypes[purpose] === pageType) return { kind, purpose };
    }
  }
  if (pageType !== 'PAGE_TYPE_CHOOSE_MEASUREMENT') return { purpose: 'show' };
  return { purpose: hasPlace ? 'edit' : 'create' };
};
