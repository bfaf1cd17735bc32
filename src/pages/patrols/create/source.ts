import type { UsualAt } from '#/bills/create';
import type { PSK_STD_DATA } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import type { Field, Form, Values } from '#/forms/engine';
import type { PatrolInfo } from '#/services/patrols';
import type { OnlyBuilding } from './lastPatrol';

/** What the fields of a patrol's form are made from. */
export interface PatrolSource {
  /** What the form begins with. */
  bill: PatrolInfo;
  /** Who usually stands on a record of the chosen section. */
  usualAt: UsualAt;
  onlyBuilding: OnlyBuilding;
  form: Form;
}

export type MakeFields = (source: PatrolSource) => Field[];

/** Under which names the fields of a form tell each other about standards. */
export type Topics = (typeof PSK_STD_DATA)['QUALITY'];

type Place = 'segmentId' | 'buildingId';

interface OtherPlace {
  onLoss?: () => void;
  /** What the field then holds by itself. */
  only?: (place: Id) => unknown;
}

/**
 * A field that waits for a place, and loses its value to another one. At the place with which the form began it has its
 * first value again.
 */
export const dependingOn = (
  place: Place,
  { bill, form }: PatrolSource,
  field: Field,
  { onLoss, only }: OtherPlace = {},
): Field => {
  const first = field.value;
  let shownFor = bill[place];
  /** There is no section to wait for. */
  const hasNone = () => place === 'segmentId' && !!form.find('segment')?.value;
  return {
    ...field,
    checkVisible: (values) => !!values[place] || hasNone(),
    convertProps: (own, values: Values) => {
      const chosen = values[place] as Id | undefined;
      if (chosen && !sameId(chosen, shownFor)) {
        shownFor = chosen;
        const isFirst = sameId(chosen, bill[place]);
        own.value = isFirst ? first : only?.(chosen);
        if (!isFirst) onLoss?.();
      }
      return field.convertProps?.(own, values) ?? own.props ?? {};
    },
  };
};
