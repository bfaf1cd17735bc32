import { type Id, sameId } from '#/core/ids';
import type { Field, Values } from '#/forms/engine';
import type { BillBody, BillPlace } from '#/services/bills';

/** Who stands on the bills of a place, as the tenant has settled it. */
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

/** Settings may stand in one list, or in one for each kind of bill. */
interface Group {
  inspectionType?: string;
  list?: UsualPeople[];
}

type Place = Pick<BillPlace, 'segmentId' | 'buildingId'>;

const isGroup = (entry: Group | UsualPeople): entry is Group => 'list' in entry;

/** The people of the building, else those of the whole section. */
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

/** Who usually stands on a bill, by what its form holds now. */
export type UsualAt = (values: Values) => UsualPeople | undefined;

/** Fills a field with what is usual at the chosen place, as long as nobody has said anything else. */
export const followingPlace = (field: Field, usualAt: UsualAt, read: (people: UsualPeople) => unknown): Field => ({
  ...field,
  follows: (values) => {
    const people = usualAt(values);
    return people && read(people);
  },
});
