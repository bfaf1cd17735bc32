import type { Condition } from '../viewerRecords';
import type { ModelElement } from './elements';

const fields = ['levelName', 'categoryId', 'specialty', 'systemType'] as const;

const fits = (element: ModelElement, condition: Condition): boolean => {
  const named = fields.filter((field) => condition[field] !== undefined);
  return named.length > 0 && named.every((field) => element[field] === condition[field]);
};

/** Elements that the client's trees hide: by their properties, or whole files. */
export class ElementFilter {
  private hidden: Condition[] | 'all' = [];
  private scenes?: Set<string>;

  apply(action: string, list: readonly (Condition & { sceneId?: string })[] = []): void {
    if (action === 'FILTER_ACTION_HIDE_ALL') this.hidden = 'all';
    else if (action === 'FILTER_ACTION_SHOW_ALL') this.hidden = [];
    else if (action === 'FILTER_ACTION_SHOW_ALL_WITH_CONDITION') this.hidden = [...list];
    else if (action === 'FILTER_ACTION_SHOW_BY_FILE_CONDITIONS') {
      this.scenes = new Set(list.map(({ sceneId }) => String(sceneId)));
    }
  }

  shows(element: ModelElement): boolean {
    if (this.hidden === 'all' || (this.scenes && !this.scenes.has(element.sceneId))) return false;
    return !this.hidden.some((condition) => fits(element, condition));
  }
}
