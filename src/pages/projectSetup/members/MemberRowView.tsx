import { t } from '#/core/i18n';
import type { ProjectMember } from '#/services/projectSetup';
import { EntryRow } from '../EntryRow';
import { byWords } from '../SetupListPage';

export const findMembers = byWords(({ name, loginName, phone }: ProjectMember) => [name, loginName, phone]);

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
