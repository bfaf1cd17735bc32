/*
 * One filter, held by the main view, drives everything here: the header changes it, the line with
 * the dates shows it, and the list of the chosen tab uses it as its query. Departments load the
 * 'dept' statistics and project teams the 'title' statistics. A department leads straight to the
 * nodes behind its figures, while a project leads first to a page with its people. Both lists name
 * INTERNAL_NODES in reloadOn, and both hand the current filter on to the page they open.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ItemRow } from '#/choosers/checkpoints/rows';
import { roundFigure } from '#/core/constants';
import { addDay, formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { type DeptFigures, statisticPlanTasksStatistics, type TeamFigures } from '#/services/dashboards/internalPlans';
import { AppText } from '#/widgets/AppText';
import { RecordList } from '#/widgets/lists/RecordList';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { type PlanFilter, PlanFilterHeaderView } from '../filter/PlanFilterHeaderView';
import { INTERNAL_NODES } from '../toDo';
import { CompletionCardView } from './CompletionCardView';

/**
 * The filter comes from the main view, so both tabs always cover the same period and conditions.
 */
interface ListProps {
  filter: PlanFilter;
}

/** The query for the nodes behind the figures. It is limited to the project and section to which the figures belong. */
const queryOf = ({ responsibleDeptId, projectName, projectId, segmentId }: DeptFigures, filter: PlanFilter) => ({
  ...filter,
  responsibleDepts: [responsibleDeptId],
  ...(projectName && { projectNames: [projectName] }),
  ...(projectId && { projectIds: [projectId] }),
  ...(segmentId && { segmentIds: [segmentId] }),
});

/**
 * The department alone may not identify a row, since figures can also belong to a project and
 * section. Missing ids leave empty places: department 5 without the others gives "5,,", and with
 * project 8 it gives "5,8,".
 */
const keyOfDept = ({ responsibleDeptId, projectId, segmentId }: DeptFigures) =>
  [responsibleDeptId, projectId, segmentId].join();
const keyOfTeam = ({ projectId }: TeamFigures) => String(projectId);

/**
 * Each row is a card whose title opens the nodes that queryOf selects. A missing upstream number
 * is passed as 0, not as undefined, because the card would otherwise leave out that line.
 */
function DeptCompletionListView({ filter }: ListProps) {
  const list = useRecords({
    load: (_page, query) => statisticPlanTasksStatistics('dept', query),
    query: filter,
    reloadOn: [INTERNAL_NODES],
    keyOf: keyOfDept,
  });
  return (
    <RecordList
      list={list}
      contentStyle={styles.list}
      renderRow={({ item }) => (
        <CompletionCardView
          title={item.responsibleDeptName}
          rate={item.deptFinishRate}
          figures={item}
          upstream={item.upsteamDeptReasonNumber ?? 0}
          onTitle={() =>
            storage.pushNext(null, 'DepartmentNodeListPage', {
              title: item.responsibleDeptName,
              query: queryOf(item, filter),
            })
          }
        />
      )}
    />
  );
}

/**
 * The rows show only the project's overall rate. The whole project object goes to the next page,
 * which needs its id to find the roles and its name for the title.
 */
function ProjectTeamCompletionListView({ filter }: ListProps) {
  const list = useRecords({
    load: (_page, query) => statisticPlanTasksStatistics('title', query),
    query: filter,
    reloadOn: [INTERNAL_NODES],
    keyOf: keyOfTeam,
  });
  return (
    <RecordList
      list={list}
      contentStyle={styles.list}
      renderRow={({ item: project }) => (
        <ItemRow
          name={project.projectName}
          path={`${t('完成率')} ${roundFigure(project.projectFinishedRate)}%`}
          opens
          onPress={() => storage.pushNext(null, 'AssessListPage', { project, filter })}
        />
      )}
    />
  );
}

/** The current month up to today. */
const thisMonth = (): PlanFilter => {
  // The end date is the day after today, because periods don't include their end. On 15 May the
  // filter runs from 05-01 to 05-16, and on 31 May it ends on 06-01.
  const today = new Date();
  return {
    startTime: formatDate(new Date(today.getFullYear(), today.getMonth(), 1), 'yyyy-MM-dd'),
    endTime: addDay(today),
  };
};

/**
 * This is a function so that the titles are translated when the view is first shown, not when the
 * module is loaded. The state values select the list in renderList.
 */
const tabs = () => [
  { title: t('职能部门完成率'), state: 'dept' },
  { title: t('项目团队完成率'), state: 'title' },
];

/** How well departments and project teams meet their deadlines. */
export default function AssessmentView() {
  // The function itself is passed, so the month is worked out once, on the first render. If the
  // view stays open past midnight, the filter keeps its dates.
  const [filter, setFilter] = useState(thisMonth);
  const [shownTabs] = useState(tabs);
  // The line with the dates shows the last included day, one day before endTime: an end of 05-16
  // is displayed as 05-15. The line is left out if neither date is set.
  const { startTime, endTime } = filter;
  return (
    <PlanFilterHeaderView page="assessment" start={filter} onChange={setFilter}>
      {!!(startTime || endTime) && (
        <AppText style={styles.period}>{`${startTime ?? ''} - ${addDay(endTime, -1)}`}</AppText>
      )}
      <StateTabs
        tabs={shownTabs}
        renderList={({ state }) =>
          state === 'dept' ? (
            <DeptCompletionListView filter={filter} />
          ) : (
            <ProjectTeamCompletionListView filter={filter} />
          )
        }
      />
    </PlanFilterHeaderView>
  );
}

const styles = StyleSheet.create({
  list: { paddingTop: 10 },
  period: {
    paddingHorizontal: space.row,
    paddingBottom: 8,
    color: color.textSecond,
    backgroundColor: color.white,
    fontSize: font.note,
    textAlign: 'center',
  },
});
