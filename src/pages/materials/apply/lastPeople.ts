import type { Person } from '#/choosers/people/chooserParams';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { Form } from '#/forms/engine';
import { worksFor } from '#/services/people';
import { getLatestFirms } from '#/services/projects';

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
  // The user may open a message about another project meanwhile.
  const projectId = storage.loadProject();
  const check = async (key: PeopleKey) => {
    const { userTypes } = Object(form.find(key)?.props);
    const firms = await getLatestFirms(projectId, userTypes);
    // The delivery names the firm too, and the person may have moved to another one.
    const isThere = ({ userId, deptId }: Person) =>
      worksFor(deptId ? firms.filter((firm) => sameId(firm.deptId, deptId)) : firms, userId);
    const people = peopleIn(form, key);
    const present = people.filter(isThere);
    if (present.length < people.length) form.setValue(key, present);
  };
  await Promise.all(keys.filter((key) => peopleIn(form, key).length).map(check));
}
