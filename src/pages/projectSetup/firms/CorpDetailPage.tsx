/*
 * Shows one firm of the project together with the tenant's partner record behind it, and lets the
 * user remove the firm or change its role. The firm comes from the route and is looked up again on
 * each load, while the partner is requested by `coperationId`. Both end up in one `record`, and
 * the actions appear once it is there.
 */
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, deleteAction, InfoHeading, InfoRows, perform } from '#/records';
import {
  deleteCoperationCorps,
  getPartner,
  getProjectFirms,
  type Partner,
  PROJECT_SETUP_CHANGED,
  type ProjectFirm,
} from '#/services/projectSetup';
import { RequestError } from '#/transport/RequestError';
import { useRecord } from '#/widgets/lists/useRecord';
import { EntryRow } from '../EntryRow';
import type { SetupParams } from '../params';
import { iconOf, roleName } from './kinds';

interface Props {
  navigation: Navigator;
  route: { key: string; params: SetupParams & { corpItem: ProjectFirm } };
}

/**
 * Rows without content are dropped, so the page shows just what is known. A capital of 500 becomes
 * '500 万元', while 0 or a missing value becomes an empty text and gives no row.
 */
const linesOf = ({ grade, orgCode, regCapital, scope, contactor, phone, address }: Partner) =>
  [
    ['资质等级', grade],
    ['组织机构代码', orgCode],
    ['注册资金', regCapital ? t('{{value}} 万元', { value: regCapital }) : ''],
    ['经营范围', scope],
    ['法人代表', contactor],
    ['联系电话', phone],
    ['地址', address],
  ].flatMap(([title = '', content]) => (content ? [{ leftTitle: t(title), content }] : []));

/**
 * If the user may not see the tenant's partners, or this one was deleted, its role in the project can still be edited.
 */
const loadPartner = async ({ coperationId = '', coperationName, coperationCode }: ProjectFirm, tenantId: Id) => {
  try {
    return await getPartner(coperationId, tenantId);
  } catch (error) {
    // An error without a response counts as status 0 and is thrown again, like any status but 403
    // and 404, so the page shows it and offers a retry.
    if (!(error instanceof RequestError && [403, 404].includes(error.response?.status ?? 0))) throw error;
    // Built from the project's own record. It has none of the detail fields, so `linesOf` returns
    // an empty list and the heading for more information is left out.
    return { id: coperationId, name: coperationName, code: coperationCode };
  }
};

/** A partner in the project, with its role and its details. */
export default function CorpDetailPage({ navigation, route }: Props) {
  const { projectId, tenantId, corpItem } = route.params;
  const load = async () => {
    const [partner, firms] = await Promise.all([loadPartner(corpItem, tenantId), getProjectFirms(projectId, tenantId)]);
    // The firm in the route keeps the role it had when the page was opened, so the newly loaded
    // one is preferred. If the list no longer has it, the one from the route is shown.
    return { partner, firm: firms.find(({ id }) => sameId(id, corpItem.id)) ?? corpItem };
  };
  const { record, error, retry } = useRecord({ load, query: corpItem.id, reloadOn: [PROJECT_SETUP_CHANGED] });
  const remove = async () => {
    const change = () => deleteCoperationCorps(projectId, [corpItem.id], tenantId);
    if (await perform(change, { busy: t('...'), failed: t('修改协作单位信息失败') }))
      storage.goBack(navigation, route.key);
  };
  // Does nothing before the record is loaded. It passes `record.firm` and not `corpItem`, so that
  // the next page marks the role as last loaded.
  const changePart = () =>
    record &&
    storage.pushNext(navigation, 'CorpTypeListPage', {
      projectId,
      tenantId,
      corpItem: record.firm,
      partner: record.partner,
    });
  const question = { title: t('要将当前协作单位从项目中删除么？'), text: corpItem.coperationName, confirm: t('删除') };
  return (
    <DetailFrame
      title={t('详情')}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      actions={
        record
          ? [
              { ...deleteAction(() => void remove()), text: t('移除'), question },
              { text: t('修改单位类型'), tone: 'second', onPress: changePart },
            ]
          : []
      }
    >
      {record && (
        <>
          <EntryRow
            icon={iconOf(record.firm)}
            title={record.firm.coperationName}
            note={`${t('编码：')}${record.firm.coperationCode ?? ''}`}
          />
          <InfoRows rows={[{ leftTitle: t('单位类型'), content: roleName(record.firm) }]} />
          {linesOf(record.partner).length > 0 && <InfoHeading text={t('更多信息')} />}
          <InfoRows rows={linesOf(record.partner)} />
        </>
      )}
    </DetailFrame>
  );
}
