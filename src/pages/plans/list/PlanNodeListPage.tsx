/*
 * Shows the nodes of the plan given in the route. For a month or week type it first loads the
 * periods of the plan and hands the chosen one to PlanNodeListView; otherwise it passes on the
 * plan alone. The node list loads its own records from these ids.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { NewSelectView } from '#/forms/choices/choiceViews';
import { getProcessMonthPlanList, getProcessWeekPlanList, type Plan, type PlanPeriod } from '#/services/plans';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import { PlanNodeListView } from './PlanNodeListView';

type PlanType = 'all' | 'month' | 'week';

interface Props {
  navigation: Navigator;
  route: { params: Plan & { type: PlanType } };
}

/**
 * The `type` here goes down to the node cells, which use it for nodes that carry no type.
 */
const kinds = {
  month: { load: getProcessMonthPlanList, title: '月计划', none: '暂无月计划', type: 'PLAN_MONTH' },
  week: { load: getProcessWeekPlanList, title: '周计划', none: '暂无周计划', type: 'PLAN_WEEK' },
};

/** The nodes of one month or week, with a choice of the others. */
function PeriodNodes({ plan, type }: { plan: Plan; type: 'month' | 'week' }) {
  const kind = kinds[type];
  const {
    records: periods,
    loading,
    error,
    retry,
  } = useRecords({
    load: (_page, query) => kind.load(query),
    query: { projectId: storage.loadProject(), planId: plan.id },
  });
  // Holds only an explicit choice. With periods A and B, A shows until the user picks B, and B
  // then stays even if the periods load again.
  const [chosen, setChosen] = useState<PlanPeriod>();
  const period = chosen ?? periods[0];
  // Without a period there are no nodes to ask for, so loading, failure and an empty result are
  // told apart here, in that order.
  if (!period) {
    if (loading !== undefined) return <LoadingView />;
    return error ? <FailedView error={error} onRetry={retry} /> : <NoDataView text={t(kind.none)} />;
  }
  // The key mounts a new node list for each period, so tabs, filter choices and records of the
  // previous one are not carried over. An empty selection is ignored.
  return (
    <>
      <NewSelectView
        title={t(kind.title)}
        dataList={periods}
        value={period}
        options={{ search: true }}
        selectCallback={(next) => next && setChosen(next)}
      />
      <PlanNodeListView key={period.id} planId={period.planId} periodId={period.id} type={kind.type} />
    </>
  );
}

/** The nodes of a plan as a whole, by month or by week. */
export default function PlanNodeListPage({ navigation, route }: Props) {
  // The route holds the plan's fields and the list type in one flat object.
  const { type, ...plan } = route.params;
  return (
    <Page navigation={navigation} title={plan.planName || plan.code || ''}>
      {type === 'month' || type === 'week' ? (
        <PeriodNodes plan={plan} type={type} />
      ) : (
        <PlanNodeListView planId={plan.id} />
      )}
    </Page>
  );
}
