/*
 * Shows one member of the project for editing, with actions to save and to delete. The ids from
 * the route find the member on each load and address both requests. The loaded member fills the
 * fields, and the values of the form go back with the firm's id added.
 */
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { deleteAction, perform, StepPage, type StepPageProps } from '#/records';
import {
  deleteCoperationRole,
  getProjectFirms,
  type ProjectMember,
  updateCoperationRole,
} from '#/services/projectSetup';
import type { SetupParams } from '../params';
import { knownPhoneLine, membershipFields, nameLine } from './memberFields';

/** A member of the project, with the details that can be changed. */
export default function MemberDetailPage({
  navigation,
  route,
}: StepPageProps<SetupParams & { member: ProjectMember }>) {
  const { projectId, tenantId, member } = route.params;
  const { id, coperationCorpId } = member;
  // The member is looked up in the list of all firms: first the firm, then the person in it. The
  // result is undefined if either is gone.
  const load = async () => {
    const firms = await getProjectFirms(projectId, tenantId, true);
    const firm = firms.find((one) => sameId(one.id, coperationCorpId));
    return firm?.coperationRoles?.find((one) => sameId(one.id, id));
  };
  // `name` is taken out of the member for its own line and then put back for `membershipFields`,
  // which expects a `ProjectMember`. `phone` is not passed on.
  return (
    <StepPage<ProjectMember>
      navigation={navigation}
      route={route}
      title={t('成员详情')}
      isShared
      load={load}
      head={({ loginName, name }) => [{ title: loginName && `${t('账号：')}${loginName}`, text: name }]}
      fields={(_form, { name, phone, ...own }) => [
        nameLine(name),
        knownPhoneLine(phone),
        ...membershipFields(navigation, tenantId, { name, ...own }),
      ]}
      send={(values) =>
        perform(
          () => updateCoperationRole(projectId, coperationCorpId, id, { ...values, coperationCorpId }, tenantId),
          { busy: t('...'), done: t('修改成功'), failed: t('修改项目成员信息失败') },
        )
      }
      buttons={({ close }) => {
        const remove = async () => {
          const change = () => deleteCoperationRole(projectId, coperationCorpId, id, tenantId);
          // The page closes only after the deletion has succeeded.
          if (await perform(change, { busy: t('...'), failed: t('删除项目成员信息失败') })) close();
        };
        return [deleteAction(() => void remove(), member.name), { text: t('保存'), tone: 'main' }];
      }}
    />
  );
}
