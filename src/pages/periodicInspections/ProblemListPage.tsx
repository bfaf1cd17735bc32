/*
 * Lists the problems of one inspection under state tabs, with a filter and, where allowed, a bar
 * for adding and submitting problems. The values of the route are merged with the details from the
 * server into `trace`, which decides the title, the filter's categories and what the user may do.
 * `useTabs` fills in the choices of the filter, and each `ProblemList` loads its own pages. When a
 * list reloads, it tells the page, which then fetches the details and the choices again.
 */
import { useEffect, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AboveBar, CreateBar } from '#/records';
import { choice, filterOf, group, stateTabs } from '#/records/lists/listFilter';
import { TextAction } from '#/records/TextAction';
import * as inspections from '#/services/periodicInspections';
import {
  getInstituteCodeAndTypes,
  getQuestionCategoryList,
  getSeasonInspectionDetail,
  getSeasonInspectionQuestionList,
  type SeasonInspectionTrace,
} from '#/services/periodicInspections';
import { RecordList } from '#/widgets/lists/RecordList';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { filtersOf } from '#/widgets/tabs/tabItem';
import { acceptsProblems, hasCategories } from './categories';
import { INSPECTIONS_CHANGED, kindOf } from './kinds';
import { openNewProblem } from './openNewProblem';
import { ProblemCard } from './ProblemCard';
import { isTraceCommitted, type ProblemView } from './problemSteps';
import { submitProblems } from './submitProblems';

type Params = SeasonInspectionTrace & { isMonth: boolean };

/** The tabs with their filter. The server provides its choices, and `retry` loads failed ones again. */
function useTabs(trace: SeasonInspectionTrace, isMonth: boolean): { tabs: StateTab[]; retry: () => void } {
  // Built once, because the effect below writes the choices into these very objects. Tabs built
  // anew on each render would lose them.
  const tabs = useMemo(
    () =>
      stateTabs(
        EditionConfig.loadMonthBarList(inspections, {}) as { name: string; state: string }[],
        filterOf(group('问题类别', 'questionCategories'), group('责任单位', 'institutions')),
      ),
    [],
  );
  const { record: choices, retry } = useRecord({
    // `isCategorised` is the `query` below. If it is false, no categories are requested and their
    // group stays empty, which hides it.
    load: async (isCategorised) => {
      const place = { traceId: trace.id, isMonth };
      // Both requests run side by side. If one fails, the result of the other is dropped too, and
      // `retry` asks for both.
      const [categories, types] = await Promise.all([
        isCategorised ? getQuestionCategoryList(place) : [],
        getInstituteCodeAndTypes(place, isMonth),
      ]);
      // The order has to be that of the groups above, categories before institutions, since the
      // effect matches them by index. Types with a `parentCode` are left out, so only the top
      // level can be chosen.
      return [categories, types.filter(({ parentCode }) => !parentCode)];
    },
    query: hasCategories(trace),
  });
  useEffect(() => {
    for (const { groups } of filtersOf(tabs)) {
      for (const [index, one] of groups.entries()) {
        // Only an empty group is filled. Choices that are already there stay as they are when a
        // later load brings others.
        if (!one.items.length) one.items = (choices?.[index] ?? []).map(({ code, name }) => choice(name, code));
        // Worked out again on each run, so a group hidden for lack of choices appears once they
        // have arrived.
        one.hide = !one.items.length;
      }
    }
  }, [tabs, choices]);
  return { tabs, retry };
}

interface ListProps {
  navigation: Navigator;
  traceId: SeasonInspectionTrace['id'];
  view: ProblemView;
  /**
   * A tab with a state sets only `states`, the filter tab passes the values chosen in it, and a
   * tab with neither passes an empty object, which restricts nothing.
   */
  filter: { states?: string[]; institutions?: string[]; questionCategories?: string[] };
  onReload: () => void;
}

function ProblemList({ navigation, traceId, view, filter, onReload }: ListProps) {
  const { projectId, kind } = view;
  const list = useRecords({
    // The filter is spread into the request and is also the query, so what identifies the list and
    // what is requested stay in step.
    load: (page) => getSeasonInspectionQuestionList({ projectId, traceId, page, size: 20, ...filter }, kind.isMonth),
    query: filter,
    reloadOn: [INSPECTIONS_CHANGED],
    onReload,
  });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      renderRow={({ item }) => <ProblemCard navigation={navigation} problem={item} view={view} />}
      contentStyle={styles.list}
    />
  );
}

/** The problems of one inspection, by state. */
export default function ProblemListPage({ navigation, route }: { navigation: Navigator; route: { params: Params } }) {
  const { isMonth, ...opened } = route.params;
  const kind = kindOf(isMonth);
  const projectId = storage.loadProject();
  // Links pass only the name and the state.
  const { record, reload } = useRecord({
    load: () => getSeasonInspectionDetail({ projectId, traceId: opened.id }, isMonth),
    query: opened.id,
    reloadOn: [INSPECTIONS_CHANGED],
  });
  // Loaded values win over those of the route. While `record` is undefined, spreading it adds
  // nothing and the route's values stand alone.
  const trace = { ...opened, ...record };
  const { tabs, retry } = useTabs(trace, isMonth);
  const view: ProblemView = { projectId, kind, isCommitted: isTraceCommitted(trace.state) };
  // Until the rest is loaded, an inspection with categories looks as if it had none, and would be submitted as a whole.
  const isComplete = !!record || opened.manualCreateDate !== undefined;
  // Governs the whole bar, so submitting is held back together with adding. An inspection opened
  // from the list brings its `manualCreateDate` along, if it has one, and need not wait for the
  // details.
  const mayAdd = isComplete && kind.mayCreate() && acceptsProblems(trace);
  const { enableInspectionQuestionCommit } = TenantCustomConfig.monthlyQuarterlyConfig(isMonth).form;
  return (
    <Page navigation={navigation} title={trace.name ?? t(kind.title)} column="full">
      <AboveBar
        bar={
          mayAdd && (
            <CreateBar
              onPress={() => openNewProblem(navigation, trace, isMonth)}
              beside={
                enableInspectionQuestionCommit && (
                  <TextAction text={t('提交')} onPress={() => void submitProblems(trace, { projectId, isMonth })} />
                )
              }
            />
          )
        }
      >
        <StateTabs
          tabs={tabs}
          renderList={({ state, filterInfo }) => (
            <ProblemList
              {...{ navigation, view }}
              traceId={trace.id}
              onReload={() => {
                reload();
                retry();
              }}
              filter={filterInfo ? { ...filterInfo.values } : state ? { states: [state] } : {}}
            />
          )}
        />
      </AboveBar>
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
