import type { GetShowName, Person } from './chooserParams';

export const nameOf = ({ userName, userNameTo, name }: Person): string => userName || userNameTo || name || '';

/** A person's name. The long form begins with the unit. */
export const showName: GetShowName = (person, simple) => {
  const unit = person.deptName || person.coperationName;
  return simple || !unit ? nameOf(person) : `${unit}-${nameOf(person)}`;
};
