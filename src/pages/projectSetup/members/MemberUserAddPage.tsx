/*
 * Creates an account in the tenant and passes it on as the user's choice. The project is loaded
 * first, because the new account is placed in the department above it. After a successful request,
 * the account goes to `onChoose` and the user returns to the form for a new member.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { RadioChoiceRow } from '#/forms/choices/OpenChoiceRow';
import type { Field } from '#/forms/engine';
import { perform, StepPage, type StepPageProps } from '#/records';
import { createMember, type Member } from '#/services/organisation';
import { getProjectInfo } from '#/services/projects';
import { requireData } from '#/transport/request';
import type { SetupParams } from '../params';
import { accountLine, nameLine, phoneLine } from './memberFields';

/**
 * A function, so that the names are translated when the field is drawn and not when the module is
 * loaded.
 */
const sexes = () => [
  { code: 'MALE', name: t('男') },
  { code: 'FEMALE', name: t('女') },
];

const sex: Field = {
  dataKey: 'sex',
  // The field's value is just the code, so the entry to mark is looked up by it. With no value
  // yet, neither entry is marked.
  render: (field, change) => (
    <RadioChoiceRow
      title={t('性别')}
      required
      dataList={sexes()}
      dValue={sexes().find(({ code }) => code === field.value)}
      selectCallback={({ code }) => change(code, true)}
    />
  ),
  convert: (code) => ({ sex: code }),
  valid: (converted) => (converted?.sex ? undefined : t('请选择性别')),
};

/** The form for a new account in the tenant. The new account is then selected. */
export default function MemberUserAddPage({
  navigation,
  route,
}: StepPageProps<SetupParams & { loginName?: string; onChoose?: (account: Member) => void }>) {
  const { projectId, tenantId, loginName, onChoose } = route.params;
  return (
    <StepPage
      navigation={navigation}
      route={route}
      title={t('创建新账号')}
      question="creating"
      load={() => getProjectInfo(projectId, false, tenantId)}
      fields={() => [accountLine(loginName), phoneLine(), nameLine(), { ...sex }]}
      send={async (values, project, submitKey) => {
        const deptId = project?.parentDeptId ?? '';
        // `perform` tells only whether the request succeeded, so `create` leaves the account in
        // this object.
        const made: { account?: Member } = {};
        const create = async () => {
          const body = JSON.stringify({ ...values, admin: false, deptId });
          // `requireData` runs inside `create`, so that an error from it reaches `perform` like a
          // failed request.
          made.account = requireData(await createMember(deptId, body, tenantId, submitKey));
        };
        if (!(await perform(create, { busy: t('...'), failed: t('创建新账号失败') }))) return false;
        return () => {
          // The typed values come last and win over those in the response, so the form shows what
          // the user entered.
          onChoose?.({ ...made.account, ...values } as Member);
          // Goes past the search page, which would otherwise come up again.
          storage.pop(navigation, 'MemberAddPage');
        };
      }}
      buttons={() => [{ text: t('保存'), tone: 'main' }]}
    />
  );
}
