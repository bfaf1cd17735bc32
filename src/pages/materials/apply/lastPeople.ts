import type { Person } from '#/choosers/people/chooserParams';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { Form } from '#/forms/engine';
import { getCoperationCorpsList } from '#/services/projects';

const keys = ['acceptanceUserId', 'supervisorUserId', 'ownerUserIds'] as const;
export type PeopleKey = (typeof keys)[number];

const nameOf = (key: PeopleKey) => `facility_${key}`;

/** The people of the last delivery, since they usually deal with the next one too. */
export const lastPeople = (key: PeopleKey): Person[] => storage.getLastChoice<Person[]>(nameOf(key)) ?? [];

const peopleIn = (form: Pick<Form, 'find'>, key: PeopleKey) => (form.find(key)?.value ?? []) as Person[];

export const rememberPeople = (form: Pick<Form, 'find'>): void => {
  for (const key of keys) storage.setLastChoice(nameOf(key), peopleIn(form, key));
};

/** Removes people who have left the project since the last delivery. Otherwise nobody would deal with the new one. */
export async function removeFormerMembers(form: Form): Promise<void> {
  for (const key of keys) {
    if (!peopleIn(form, key).length) continue;
    const { userTypes } = Object(form.find(key)?.props);
    const firms = await getCoperationCorpsList(storage.loadProject(), userTypes, true);
    const isHere = ({ userId }: Person) =>
      firms.some(({ coperationRoles = [] }) => coperationRoles.some((one) => sameId(one.userId, userId)));
    const people = peopleIn(form, key);
    if (!people.every(isHere)) form.setValue(key, people.filter(isHere));
  }
}
