import { useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import type { Dot } from './kinds';

/** What the marks of a drawing are about, such as the items that were measured. */
interface Subject {
  id: Id;
  name?: string;
}

/** Lets the user see only the marks of some subjects; the opener of the page names them together with the marks. */
export function useMarkFilter(onChange: () => void) {
  const [subjects, setSubjects] = useState<readonly Subject[]>([]);
  const chosen = useRef<readonly Subject[]>([]);
  const choose = () =>
    SelectActionSheet.showMultiSelect(
      t('筛选'),
      subjects.map(({ id, name }) => ({ id, name })),
      [...chosen.current],
      (ticked) => {
        chosen.current = ticked;
        onChange();
      },
      (one, other) => sameId(one.id, other.id),
    );
  return {
    learn: (list: readonly unknown[] = []) => setSubjects(list as Subject[]),
    keep: (dots: Dot[]) =>
      chosen.current.length ? dots.filter(({ itemId }) => chosen.current.some(({ id }) => sameId(id, itemId))) : dots,
    /** One subject leaves nothing to choose. */
    choose: subjects.length > 1 ? choose : undefined,
  };
}
