import type { UsualAt } from '#/bills/create';
import type { PSK_STD_DATA } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import type { Field, Form, Values } from '#/forms/engine';
import type { PatrolInfo } from '#/services/patrols';
import type { OnlyBuilding } from './lastPatrol';

/** The data from which the fields of a patrol form are made. */
export interface PatrolSource {
  /** The initial values of the form. */
  bill: PatrolInfo;
  /** Returns the people who are usually named on records of the chosen section. */
  usualAt: UsualAt;
  onlyBuilding: OnlyBuilding;
  form: Form;
}

export type MakeFields = (source: PatrolSource) => Field[];

/** The topics on which the fields of a form exchange standards. */
export type Topics = (typeof PSK_STD_DATA)['QUALITY'];

type Place = 'segmentId' | 'buildingId';

interface OtherPlace {
  onLoss?: () => void;
  /** Returns the value that is preselected for a place. */
  only?: (place: Id) => unknown;
}

/**
 * A field that is hidden until a place is chosen, and loses its value when the place changes. It gets its first value
 * back when the user returns to the first place.
 */
export const afterPlace = (
  place: Place,
  { bill, form }: PatrolSource,
  field: Field,
  { onLoss, only }: OtherPlace = {},
): Field => {
  const first = field.value;
  let shownFor = bill[place];
  /** The project has no sections, so there is no choice to wait for. */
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
