/*
 * Lets a department write what it has done in a week and submits it. The week and the department
 * come from the route; load only passes them on without a request, and send receives them back to
 * add the description. REPORTED then tells the sections of the weekly report to load again.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { plainText } from '#/forms/plainFields';
import { emit, ownTopic } from '#/platform/events';
import { StepPage, type StepPageProps } from '#/records';
import { reportCommit } from '#/services/dashboards/weeklyReports';
import { Toast } from '#/widgets/overlay/Toast';

/** Emitted when a department has submitted a report. */
export const REPORTED = ownTopic('weeklyReportUpdate');

interface Week {
  projectId: Id;
  /** The first and the last day of the week. */
  startTime: string;
  /**
   * DeptResultsSectionView fills this with lastDayOf(week) and not with the endTime of its period.
   */
  endTime: string;
  responsibleDeptId: Id;
  /**
   * Appears in the heading and isn't submitted; the id identifies the department.
   */
  responsibleDeptName: string;
}

/** A department's report on what it has done in a week. */
export default function ReportPage(props: StepPageProps<Week>) {
  const { projectId, startTime, endTime, responsibleDeptId, responsibleDeptName } = props.route.params;
  return (
    <StepPage
      {...props}
      title={t('填报')}
      load={async () => ({ projectId, startTime, endTime, responsibleDeptId })}
      head={() => [
        {
          text: `${t('部门：')}${responsibleDeptName}`,
          place: `${t('填报日期：')}${startTime} - ${endTime}`,
        },
      ]}
      fields={() => [
        plainText('description', {
          title: t('本周完成内容'),
          placeholder: t('输入您本周完成内容'),
          required: true,
          missing: t('填报内容不能为空'),
        }),
      ]}
      buttons={() => [{ text: t('填报'), tone: 'main' }]}
      send={async ({ description }, week, submitKey) => {
        Toast.loading(t('填报中'), 0);
        // The loaded object is spread into the request, so a property added to load is submitted
        // too.
        await reportCommit({ ...week, description: String(description) }, submitKey);
        Toast.hide();
        // Has to follow the commit: the sections reload on this event and would otherwise fetch
        // the list without the new report.
        emit(REPORTED);
        return true;
      }}
    />
  );
}
