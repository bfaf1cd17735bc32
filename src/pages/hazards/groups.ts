import { sameId } from '#/core/ids';
import type { HazardSource } from '#/services/safety';

/** Which hazards are shown: those that are marked in the register, the others, or all. */
export type Marked = 'selected' | 'unselected' | 'all';

export interface HazardGroup {
  group: HazardSource;
  sources: HazardSource[];
}

/** Groups the hazards. An empty group counts as not marked. */
export const groupsOf = (entries: readonly HazardSource[], marked: Marked): HazardGroup[] =>
  entries
    .filter(({ parentId }) => !parentId)
    .flatMap((group) => {
      const all = entries.filter(({ parentId }) => parentId && sameId(parentId, group.id));
      const sources = marked === 'all' ? all : all.filter(({ selected }) => !!selected === (marked === 'selected'));
      const isShown = sources.length > 0 || (!all.length && marked !== 'selected');
      return isShown ? [{ group, sources }] : [];
    });
