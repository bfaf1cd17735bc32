/*
 * Shows the garage report of the chosen stage: its photo, its areas with their state, and a button
 * to edit them. GarageView holds the stage and asks for one as long as none is chosen;
 * GarageReport loads the record for it. The edit page gets just the projectId and loads the report
 * itself. After saving it emits GARAGE, which reloads the record here.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { FootBar, InfoHeading, InfoRows } from '#/records';
import { getGarageInfo } from '#/services/dashboards/weeklyReports';
import { PendingView } from '#/transport/network/PendingView';
import { RefreshScroll } from '#/widgets/lists/RefreshScroll';
import { useRecord } from '#/widgets/lists/useRecord';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { NoDataView } from '#/widgets/NoDataView';
import { AnalysisHeader, useReportStage } from './AnalysisHeader';
import { GARAGE } from './GarageEditPage';

function GarageReport({ projectId }: { projectId: Id }) {
  const {
    record: garage,
    error,
    retry,
    reload,
    isLoading,
  } = useRecord({ load: getGarageInfo, query: { projectId }, reloadOn: [GARAGE] });
  // Covers the first load as well as a failed one. The foot bar with the edit button is missing
  // until a record has arrived.
  if (!garage) return <PendingView error={error} onRetry={retry} />;
  // A stage that has no report yet may lack both lists. The empty defaults let the code below read
  // files[0] and length without checks.
  const { files = [], constructionProcess = [] } = garage;
  // The first file is the one displayed. The notice about missing data needs both lists to be
  // empty: with a photo but no areas, the photo stands alone. The edit button is there in either
  // case, so a first report can be started from the empty page.
  return (
    <>
      <RefreshScroll contentContainerStyle={styles.content} refreshing={isLoading} onRefresh={reload}>
        {files[0] && <ThumbnailImage objectId={files[0].objectId} resizeMode="cover" style={styles.picture} />}
        {constructionProcess.length ? (
          <>
            <InfoHeading text={t('施工进展')} />
            <InfoRows
              rows={constructionProcess.map((area) => ({ leftTitle: area.name, content: area.description || '—' }))}
            />
          </>
        ) : (
          !files[0] && <NoDataView />
        )}
      </RefreshScroll>
      <FootBar
        column="reading"
        actions={[
          {
            text: t('填报'),
            tone: 'main',
            onPress: () => storage.pushNext(null, 'GarageEditPage', { projectId }),
          },
        ]}
      />
    </>
  );
}

/** The progress of a stage's garages. */
export function GarageView() {
  const [projectId, setStage] = useReportStage();
  // The key mounts a new GarageReport for another stage, so the record of the former stage isn't
  // shown while the new one loads.
  return (
    <View style={styles.page}>
      <AnalysisHeader stage={projectId} onStage={setStage} />
      {projectId === undefined ? (
        <NoDataView text={t('请选择分期')} />
      ) : (
        <GarageReport key={projectId} projectId={projectId} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { ...inColumn.reading, flexGrow: 1, paddingBottom: 24, backgroundColor: color.white },
  picture: { width: '100%', height: 240 },
});
