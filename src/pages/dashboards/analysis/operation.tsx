/*
 * Compares planned and completed areas in two levels: one card per project state, then the
 * buildings within a state. OperationView holds the stage and the period, and OperationList loads
 * the figures for them. Tapping a card passes the item and the same query to
 * OperationViewChildPage, which asks the server again and picks out the buildings of that state.
 * Both levels share the captions and rounding in areas.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { roundFigure } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, radius, space } from '#/core/tokens';
import { getOperationList, type OperationItem } from '#/services/dashboards/weeklyReports';
import { AppText } from '#/widgets/AppText';
import { Figures } from '#/widgets/figures/Figures';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { AnalysisHeader, OperationFilterDateBar, useReportStage } from './AnalysisHeader';
import { yearUntil } from './weeks';

/** Without a unit, since the server does not name any. */
const areas = ({ plannedArea = 0, completedArea = 0 }: Pick<OperationItem, 'plannedArea' | 'completedArea'>) => [
  { caption: t('计划面积'), value: roundFigure(plannedArea) },
  { caption: t('完成面积'), value: roundFigure(completedArea) },
];

/**
 * The state serves as key of the list and, on the page for the buildings, to find the item again,
 * so it must be unique within one answer.
 */
const stateOf = ({ projectState }: OperationItem) => projectState;
/**
 * Building names are the list keys, so they have to differ within one state.
 */
const nameOf = ({ buildingName }: { buildingName: string }) => buildingName;

/**
 * Used both as the query for the server and as a route parameter, which keeps the two levels on
 * the same stage and period.
 */
interface OfStage {
  projectId: Id;
  startTime: string;
  endTime: string;
}

function OperationList({ projectId, startTime, endTime }: OfStage) {
  const query = { projectId, startTime, endTime };
  const list = useRecords({
    // Takes the query from its argument. The page number is ignored because the answer is the
    // complete list.
    load: (_page, asked) => getOperationList(asked),
    query,
    keyOf: stateOf,
  });
  // completedRatio gets a percent sign without being multiplied, so it has to arrive as a
  // percentage: 45 is shown as 45%, and 0.45 would not be. The press hands on the query beside the
  // item, as the item alone doesn't tell the stage or the dates.
  return (
    <RecordList
      list={list}
      contentStyle={styles.list}
      renderRow={({ item }) => (
        <Pressable
          role="button"
          style={({ pressed }) => [styles.card, pressed && styles.pressed]}
          onPress={() => storage.pushNext(null, 'OperationViewChildPage', { item, query })}
        >
          <AppText style={styles.title}>{item.projectState}</AppText>
          <Figures
            figures={[...areas(item), { caption: t('完成率'), value: `${roundFigure(item.completedRatio)}%` }]}
          />
        </Pressable>
      )}
    />
  );
}

/** How much of a stage was planned to be built, and how much is finished. */
export function OperationView() {
  const [projectId, setStage] = useReportStage();
  // Months count from 0 in a Date, so 11 and 31 mean 31 December. In 2024 the call is yearUntil(31
  // December 2024), which makes the default period end with the current year and not with today.
  const [period, setPeriod] = useState(() => yearUntil(new Date(new Date().getFullYear(), 11, 31)));
  const { startTime, endTime } = period;
  return (
    <View style={styles.page}>
      <AnalysisHeader
        stage={projectId}
        onStage={setStage}
        DateBar={OperationFilterDateBar}
        period={period}
        onChange={setPeriod}
      />
      {projectId === undefined ? (
        <NoDataView text={t('请选择分期')} />
      ) : (
        <OperationList projectId={projectId} startTime={startTime} endTime={endTime} />
      )}
    </View>
  );
}

interface Props {
  navigation: Navigator;
  route: { params: { item: OperationItem; query: OfStage } };
}

/** The same figures for each building. */
export function OperationViewChildPage({ navigation, route }: Props) {
  // Of the item just the state is used, for the title and the lookup. The figures come from a new
  // request, so a refresh here can show newer values than the card that was tapped.
  const { item, query } = route.params;
  const { projectState } = item;
  const list = useRecords({
    // The service has no call for a single state, so the whole list is loaded and searched. If the
    // state is no longer in the answer, or has no data, the list is empty and no error is raised.
    load: async (_page, asked) =>
      (await getOperationList(asked)).find((one) => one.projectState === projectState)?.data ?? [],
    query,
    keyOf: nameOf,
  });
  return (
    <Page navigation={navigation} title={projectState}>
      <RecordList
        list={list}
        contentStyle={styles.list}
        renderRow={({ item: building }) => (
          <View style={styles.card}>
            <AppText style={styles.title}>{building.buildingName}</AppText>
            <Figures figures={areas(building)} />
          </View>
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  list: { paddingTop: 10 },
  card: {
    marginHorizontal: space.card,
    marginBottom: 10,
    padding: space.card,
    paddingBottom: 0,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  pressed: { opacity: 0.6 },
  title: { color: color.text, fontSize: font.value, fontWeight: 'bold' },
});
