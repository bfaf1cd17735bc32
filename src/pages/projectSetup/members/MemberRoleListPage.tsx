/*
 * Lets the user pick one post from the tenant's list, searchable by name, and marks the one
 * already selected. The choice is not saved here: it goes to the `onChoose` callback from the
 * route, and the page that opened this one decides what to do with it.
 */
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { queryRoleList, type Role } from '#/services/organisation';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { EntryRow } from '../EntryRow';
import { byText, SetupListPage } from '../SetupListPage';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { tenantId: Id; selectedRole?: Partial<Role>; onChoose?: (role: Role) => void } };
}

const find = byText(({ name }: Role) => [name]);

/** The posts that a member can have in a project. */
export default function MemberRoleListPage({ navigation, route }: Props) {
  const { tenantId, selectedRole, onChoose } = route.params;
  return (
    <SetupListPage
      navigation={navigation}
      title={t('选择岗位名称')}
      load={() => queryRoleList(tenantId)}
      search={{ placeholder: t('请输入岗位名称'), find }}
      renderRow={(role) => (
        <EntryRow
          title={role.name}
          aside={sameId(role.id, selectedRole?.id) && <CheckIcon selected single />}
          onPress={() => {
            // The callback runs before the page is left, so the choice has been handed over when
            // the previous page appears again.
            onChoose?.(role);
            storage.goBack(navigation, route.key);
          }}
        />
      )}
    />
  );
}
