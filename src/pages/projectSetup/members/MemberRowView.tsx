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

/** In a list of several firms, the rows name them, because a person may work for more than one. */
export interface MemberOfFirm extends ProjectMember {
  firm?: string;
}

interface Props {
  member: MemberOfFirm;
  onPress: (member: ProjectMember) => void;
}

export const MemberRowView = ({ member, onPress }: Props) => (
  <EntryRow
    icon="icon5_user_avatar"
    title={member.name}
    note={[member.title, member.phone, member.firm].filter(Boolean).join(' ')}
    aside={member.active === false ? t('已停用') : undefined}
    onPress={() => onPress(member)}
  />
);
