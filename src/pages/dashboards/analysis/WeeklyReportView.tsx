/*
 * Puts together the weekly report: a header to choose stage and week, and three sections that load
 * their own data. The stage and the week are held here and passed down, so a change of either
 * gives all sections a new query. Without a stage no section is mounted and nothing is requested.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { inColumn } from '#/core/tokens';
import { emit } from '#/platform/events';
import { RefreshScroll } from '#/widgets/lists/RefreshScroll';
import { NoDataView } from '#/widgets/NoDataView';
import { AnalysisHeader, useReportStage, WeekFilterDateBar } from './AnalysisHeader';
import { DeptResultsSectionView } from './DeptResultsSectionView';
import { ConstructionProgressSectionView, InternalProgressSectionView } from './progressSections';
import { REPORTED } from './ReportPage';
import { weekOf } from './weeks';

/** The weekly report of a project's stage. */
export function WeeklyReportView() {
  const [projectId, setStage] = useReportStage();
  // Starts with the week of today. The function form calculates it once, on the first render.
  const [week, setWeek] = useState(() => weekOf(new Date()));
  const { startTime, endTime } = week;
  // The view has no list of its own to reload. Pulling down emits REPORTED, and since all three
  // sections have it in their reloadOn, they load again together. The department section gets the
  // whole week because it needs isWeek and the last day; the others get the plain dates.
  return (
    <View style={styles.page}>
      <AnalysisHeader
        stage={projectId}
        onStage={setStage}
        DateBar={WeekFilterDateBar}
        period={week}
        onChange={setWeek}
      />
      {projectId === undefined ? (
        <NoDataView text={t('请先选择分期')} />
      ) : (
        <RefreshScroll contentContainerStyle={styles.content} onRefresh={() => emit(REPORTED)}>
          <InternalProgressSectionView period={{ projectId, startTime, endTime }} />
          <ConstructionProgressSectionView period={{ projectId, startTime, endTime }} isWeek={week.isWeek} />
          <DeptResultsSectionView projectId={projectId} week={week} />
        </RefreshScroll>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, content: { ...inColumn.reading, paddingBottom: 24 } });
