/*
 * Loads the department reports of one stage and period, groups them by department and shows each
 * group as a folding part of a section. The server's rows and the user's own departments are
 * fetched together, and groupReports joins them into groups that also say whether the user may
 * still report. Pressing the report button opens ReportPage with the department and the week
 * filled in. When that page emits REPORTED, the list loads again and the button goes away once the
 * new report is among the rows.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { color, font, lineHeight, space } from '#/core/tokens';
import { type DeptReport, getDeptsList } from '#/services/dashboards/weeklyReports';
import { AppText } from '#/widgets/AppText';
import { useRecords } from '#/widgets/lists/useRecords';
import { ownDepartmentsIfKnown } from '../membership';
import { dayOf } from '../nodes/NodeFace';
import { REPORTED } from './ReportPage';
import { ReportGroupView, ReportSection } from './ReportSection';
import { lastDayOf, type Period } from './weeks';

interface DeptReportGroup {
  id: Id;
  name: string;
  reports: DeptReport[];
  /** The user can report for this department, since it has no report for the week yet. */
  hasReport: boolean;
}

/** Groups the reports by department. Departments without a report are included. */
function groupReports(
  reports: readonly DeptReport[],
  own: readonly Id[],
  week: Pick<Period, 'startTime' | 'isWeek'>,
): DeptReportGroup[] {
  // Keyed by the id as a string, so 7 and '7' fall into one group. A Map keeps insertion order, so
  // departments appear in the order of their first row.
  const groups = new Map<string, DeptReportGroup>();
  for (const report of reports) {
    const { responsibleDeptId: id, responsibleDeptName: name } = report;
    const group = groups.get(String(id)) ?? { id, name, reports: [], hasReport: false };
    groups.set(String(id), group);
    // A row without an id stands for a department that has no report. It has already created its
    // group above, so the department is listed, but nothing is added to the group's reports.
    if (report.id) group.reports.push(report);
  }
  // hasReport needs three things at once: a whole week, a department of the user's own, and no
  // report that starts on the week's first day. If the week starts on 6 May and the group holds
  // just a report from 29 April, the result is true; a report starting on 6 May turns it false.
  // With an empty own list no group gets the button.
  return [...groups.values()].map((group) => ({
    ...group,
    hasReport:
      week.isWeek &&
      own.some((id) => sameId(id, group.id)) &&
      !group.reports.some(({ startTime }) => dayOf(startTime) === week.startTime),
  }));
}

/** What each department has reported as done. */
export function DeptResultsSectionView({ projectId, week }: { projectId: Id; week: Period }) {
  const { startTime, endTime, isWeek } = week;
  const list = useRecords({
    load: async (_page, query) => {
      const [reports, own] = await Promise.all([getDeptsList(query), ownDepartmentsIfKnown()]);
      return groupReports(reports, own, week);
    },
    query: { projectId, startTime, endTime, isWeek },
    reloadOn: [REPORTED],
  });
  return (
    <ReportSection icon="icon_anysis_week_dept" title={t('职能部门成果完成情况')} list={list}>
      {({ id, name, reports, hasReport }) => (
        <ReportGroupView
          title={name}
          onReport={
            hasReport
              ? () =>
                  storage.pushNext(null, 'ReportPage', {
                    projectId,
                    startTime,
                    endTime: lastDayOf(week),
                    responsibleDeptId: id,
                    responsibleDeptName: name,
                  })
              : undefined
          }
        >
          {reports.map((report) => (
            <View key={report.id} style={styles.report}>
              <AppText style={styles.text}>{report.description}</AppText>
              <AppText style={styles.day}>{dayOf(report.fillInTime)}</AppText>
            </View>
          ))}
        </ReportGroupView>
      )}
    </ReportSection>
  );
}

const styles = StyleSheet.create({
  report: { gap: 4, paddingHorizontal: space.row, paddingBottom: space.card },
  text: { color: color.text, fontSize: font.body, lineHeight: lineHeight(font.body) },
  day: { color: color.hint, fontSize: font.note },
});
