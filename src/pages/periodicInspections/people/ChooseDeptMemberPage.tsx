/*
 * Lists the members of one department and reports the chosen one to the page that opened it. The
 * department's id serves both to load the list and as its query.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { type Navigator, storage } from '#/core/session';
import type { Member } from '#/services/organisation';
import { Page } from '#/widgets/Page';
import { MemberList } from './MemberList';
import { loadMembers } from './members';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { deptItem: Organisation; chosenId?: Id; callback: (person: Member) => void } };
}

/** The user chooses a member of a department. */
export default function ChooseDeptMemberPage({ navigation, route }: Props) {
  const { deptItem, chosenId, callback } = route.params;
  return (
    <Page navigation={navigation} title={deptItem.name}>
      <MemberList
        load={() => loadMembers(deptItem.id)}
        query={deptItem.id}
        chosenId={chosenId}
        emptyText={t('当前组织下没有人员数据')}
        onChoose={(person) => {
          // This page must close first: the callback from ChooseSystemDeptPage goes back as well,
          // closing that page in turn.
          storage.goBack(navigation, route.key);
          callback(person);
        }}
      />
    </Page>
  );
}
