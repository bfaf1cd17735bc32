/*
 * Lists the tenant's partners, searchable by name or code, for adding one to the project. Loading
 * also fetches the user's rights, which decide whether rows can be tapped and whether a new
 * partner can be created. A chosen partner goes on to the page that sets its role.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { hasPartnerModifyAllRight, loadPartnerAuthority } from '#/rights/projectAuthority';
import { getPartners, type Partner } from '#/services/projectSetup';
import { RequestError } from '#/transport/RequestError';
import { EntryRow } from '../EntryRow';
import type { SetupListProps } from '../params';
import { byText, SetupListPage } from '../SetupListPage';

const find = byText(({ name, code }: Partner) => [name, code]);

/** The partners of the tenant. The user chooses one to add it to the project. */
export default function PartnerListPage({ navigation, route }: SetupListProps) {
  const { projectId, tenantId } = route.params;
  const own = { projectId, tenantId };
  const [mayAdd, setMayAdd] = useState(false);
  const load = async () => {
    // The rights must have arrived before the lines below read them, so both requests are awaited
    // here. Only the partners are taken from the result.
    const [partners] = await Promise.all([getPartners(tenantId), loadPartnerAuthority(tenantId)]);
    // Without the rights, no firm could be selected, and the user would not know why.
    if (!storage.partnerRights) throw new RequestError(t('加载权限失败，请稍后重试'));
    // Until this runs, `mayAdd` is false, so neither the rows nor the create action respond.
    setMayAdd(hasPartnerModifyAllRight());
    return partners;
  };
  return (
    <SetupListPage
      navigation={navigation}
      title={t('选择合作单位')}
      load={load}
      search={{ placeholder: t('请输入单位名称/编码'), find }}
      renderRow={(partner) => (
        <EntryRow
          title={partner.name}
          note={`${t('编码：')}${partner.code ?? ''}`}
          onPress={mayAdd ? () => storage.pushNext(navigation, 'CorpTypeListPage', { ...own, partner }) : undefined}
        />
      )}
      onCreate={mayAdd ? () => storage.pushNext(navigation, 'PartnerCreatePage', own) : undefined}
    />
  );
}
