import { t } from '#/core/i18n';
import type { Organisation } from '#/core/records';
import { type Navigator, storage } from '#/core/session';
import type { Member } from '#/services/organisation';
import { Page } from '#/widgets/Page';
import { MemberList } from './MemberList';
import { loadMembers } from './members';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { deptItem: Organisation; callback: (person: Member) => void } };
}

/** Chooses one of the people of a department. */
export default function ChooseDeptMemberPage({ navigation, route }: Props) {
  const { deptItem, callback } = route.params;
  return (
    <Page navigation={navigation} title={deptItem.name}>
      <MemberList
        load={() => loadMembers(deptItem.id)}
        query={deptItem.id}
        emptyText={t('当前组织下没有人员数据')}
        onChoose={(person) => {
          storage.goBack(navigation, route.key);
          callback(person);
        }}
      />
    </Page>
  );
}
