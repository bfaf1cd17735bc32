/*
 * Builds the form for a new member and sends it for the firm given in the route. In an internal
 * department, one field picks an existing account, while in other firms the account, phone and
 * name are typed. Both ways give `loginName`, `phone` and `name`, so `send` need not tell them
 * apart.
 */
import { t } from '#/core/i18n';
import { perform, StepPage, type StepPageProps } from '#/records';
import { createCoperationRole, type ProjectFirm } from '#/services/projectSetup';
import type { SetupParams } from '../params';
import { accountLine, knownAccount, membershipFields, nameLine, phoneLine } from './memberFields';

/** The form for a new member of a firm. In the builder's own departments, members need an account of the tenant. */
export default function MemberAddPage({
  navigation,
  route,
}: StepPageProps<SetupParams & { selectedCorp: ProjectFirm }>) {
  const { projectId, tenantId, selectedCorp } = route.params;
  const { id: coperationCorpId, coperationAuthEnum } = selectedCorp;
  return (
    <StepPage
      navigation={navigation}
      route={route}
      title={t('添加项目成员')}
      question="creating"
      load={async () => selectedCorp}
      fields={() => [
        ...(coperationAuthEnum === 'NBDW'
          ? [knownAccount(navigation, { projectId, tenantId })]
          : [accountLine(), phoneLine(), nameLine()]),
        ...membershipFields(navigation, tenantId),
      ]}
      send={(values, _firm, submitKey) => {
        // The firm's id goes into the body as well as into the call's own argument. The form has
        // no field for it.
        const body = { ...values, coperationCorpId };
        return perform(() => createCoperationRole(projectId, coperationCorpId, body, tenantId, submitKey), {
          busy: t('...'),
          failed: t('添加项目成员失败'),
        });
      }}
      buttons={() => [{ text: t('完成'), tone: 'main' }]}
    />
  );
}
