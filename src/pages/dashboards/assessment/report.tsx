import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { type PlanFilter, PlanFilterHeaderView } from '../filter/PlanFilterHeaderView';
import { InternalNodeListView } from '../internal/InternalNodeListView';

const isEmpty = (value: unknown) => (Array.isArray(value) ? !value.length : !value);

/** The nodes of all departments. The user has to set a filter first, since otherwise all nodes would be loaded. */
export function ReportFormView() {
  const [filter, setFilter] = useState<PlanFilter>({});
  return (
    <PlanFilterHeaderView page="report" onChange={setFilter}>
      {Object.values(filter).every(isEmpty) ? (
        <NoDataView text={t('请先设置过滤条件再查看管理报表')} />
      ) : (
        <InternalNodeListView params={filter} />
      )}
    </PlanFilterHeaderView>
  );
}

export const ManagementReportPage = ({ navigation }: { navigation: Navigator }) => (
  <Page navigation={navigation} title={t('管理报表')}>
    <ReportFormView />
  </Page>
);
