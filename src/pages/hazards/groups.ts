import { sameId } from '#/core/ids';
import type { HazardSource } from '#/services/safety';

/** Which sources of danger are in sight: those that the register marks, the others, or all. */
export type Marked = 'selected' | 'unselected' | 'all';

export interface HazardGroup {
  group: HazardSource;
  sources: HazardSource[];
}

/** The sources below their groups. A group without any counts as not marked. */
export const groupsOf = (entries: readonly HazardSource[], marked: Marked): HazardGroup[] =>
  entries
    .filter(({ parentId }) => !parentId)
    .flatMap((group) => {
      const all = entries.filter(({ parentId }) => parentId && sameId(parentId, group.id));
      const sources = marked === 'all' ? all : all.filter(({ selected }) => !!selected === (marked === 'selected'));
      const isShown = sources.length > 0 || (!all.length && marked !== 'selected');
      return isShown ? [{ group, sources }] : [];
    });
