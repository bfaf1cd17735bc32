import { t } from '#/core/i18n';
import { findPeople, indexPeople } from '#/core/pinyin/peopleSearch';
import type { ProjectMember } from '#/services/projectSetup';
import { EntryRow } from '../EntryRow';

/** Finds people by name, phone number or account. */
export const findMembers = <M extends ProjectMember>(people: readonly M[], text: string): M[] => {
  const numbers = ({ phone, loginName }: ProjectMember) => [phone, loginName].join(' , ');
  const { written } = indexPeople(people.map((one) => ({ name: one.name, phone: numbers(one) })));
  return findPeople({ people, written }, text);
};

interface Props {
  member: ProjectMember;
  onPress: (member: ProjectMember) => void;
}

export const MemberRowView = ({ member, onPress }: Props) => (
  <EntryRow
    icon="icon5_user_avatar"
    title={member.name}
    note={[member.title, member.phone].filter(Boolean).join(' ')}
    aside={member.active === false ? t('已停用') : undefined}
    onPress={() => onPress(member)}
  />
);
