import { type Id, sameId } from '#/core/ids';
import type { Field, Values } from '#/forms/engine';
import type { BillBody, BillPlace } from '#/services/bills';

/** The people on the bills of a place, as set by the tenant. */
export type UsualPeople = Pick<BillPlace, 'segmentId' | 'buildingId'> &
  Pick<
    BillBody,
    | 'constructionCompanyId'
    | 'constructionCompanyName'
    | 'responsibleUserId'
    | 'responsibleUserName'
    | 'responsibleUserTitle'
    | 'reviewers'
    | 'notificationUsers'
  >;

/** The settings are a single list, or one for each type of bill. */
interface Group {
  inspectionType?: string;
  list?: UsualPeople[];
}

type Place = Pick<BillPlace, 'segmentId' | 'buildingId'>;

const isGroup = (entry: Group | UsualPeople): entry is Group => 'list' in entry;

/** The people of the building or, if there are none, those of the section. */
export function usualPeopleAt(settings: unknown, type: string, place: Place): UsualPeople | undefined {
  const entries = Array.isArray(settings) ? (settings as (Group | UsualPeople)[]) : [];
  const people = entries.flatMap((entry) => {
    if (!isGroup(entry)) return [entry];
    return !entry.inspectionType || entry.inspectionType === type ? (entry.list ?? []) : [];
  });
  const at = (key: keyof Place, id?: Id) => people.find((one) => sameId(one[key], id));
  return (
    at('buildingId', place.buildingId) ??
    people.find((one) => !one.buildingId && sameId(one.segmentId, place.segmentId))
  );
}

/** Returns the people who are usually named on a bill with these values. */
export type UsualAt = (values: Values) => UsualPeople | undefined;

/** Fills a field with the usual value at the chosen place, until the user has chosen another one. */
export const filledByPlace = (field: Field, usualAt: UsualAt, read: (people: UsualPeople) => unknown): Field => ({
  ...field,
  follows: (values) => {
    const people = usualAt(values);
    return people && read(people);
  },
});
