/*
 * Lists the members of one firm under the letters of their names, with a search and a way to add
 * more. The firm in the route supplies the title and the id, while the people come from a new
 * request on each load.
 */
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { inAlphabet } from '#/core/pinyin/nameLetters';
import { type Navigator, storage } from '#/core/session';
import { getProjectFirms, type ProjectFirm } from '#/services/projectSetup';
import type { SetupParams } from '../params';
import { SetupListPage } from '../SetupListPage';
import { findMembers, MemberRowView } from './MemberRowView';

interface Props {
  navigation: Navigator;
  route: { params: SetupParams & { selectedCorp: ProjectFirm } };
}

/** The members of one firm in the project. */
export default function MemberListPage({ navigation, route }: Props) {
  const { projectId, tenantId, selectedCorp } = route.params;
  const own = { projectId, tenantId };
  // A firm that is no longer in the project gives an empty list and no error. `inAlphabet` also
  // supplies the `letter` that `titleOf` reads, so its result must not be replaced by the plain
  // members.
  const load = async () => {
    const firms = await getProjectFirms(projectId, tenantId, true);
    return inAlphabet(firms.find(({ id }) => sameId(id, selectedCorp.id))?.coperationRoles ?? []);
  };
  return (
    <SetupListPage
      navigation={navigation}
      title={selectedCorp.coperationName}
      load={load}
      titleOf={({ letter }) => letter}
      lettered
      search={{ placeholder: t('账号/手机/人员名称'), find: findMembers }}
      empty={t('暂无人员，请创建')}
      onCreate={() => storage.pushNext(navigation, 'MemberAddPage', { ...own, selectedCorp })}
      renderRow={(one) => (
        <MemberRowView
          member={one}
          onPress={(member) => storage.pushNext(navigation, 'MemberDetailPage', { ...own, member })}
        />
      )}
    />
  );
}
