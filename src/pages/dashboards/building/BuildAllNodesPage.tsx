/*
 * Shows the nodes of one building, with the days left until its completion above them. The two
 * parts load separately, so the list doesn't wait for the number. Both reload on BUILDING_NODES,
 * since a change to a node may affect either.
 */
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { color, font, space, stateTag } from '#/core/tokens';
import { getAllBuildNotes, getProjectCompleteTime } from '#/services/dashboards/buildingPlans';
import { AppText } from '#/widgets/AppText';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { useRecord } from '#/widgets/lists/useRecord';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { BUILDING_NODES } from '../toDo';
import { loadBuildingRights } from './BuildNodePage';
import { NodePartList } from './NodePartList';

/**
 * Both ids are needed to identify the building in the requests.
 */
interface Place {
  projectId: Id;
  buildingId: Id;
}

/** The number of days until a building is completed. Shows nothing if the date is unknown. */
function DaysLeft({ projectId, buildingId }: Place) {
  const { record, error, retry } = useRecord({
    // The number is wrapped in an object because a bare 0 would be falsy and count as no record in
    // the error check below.
    load: async () => ({ days: await getProjectCompleteTime(projectId, buildingId) }),
    query: { projectId, buildingId },
    reloadOn: [BUILDING_NODES],
  });
  const { days } = record ?? {};
  // The error takes the place of the number only if there is no record to show.
  if (error && !record) return <ListEnd error={error} onRetry={retry} />;
  // This covers the time before the first answer as well as an answer without a number.
  if (days === undefined) return null;
  // Only negative numbers count as overdue: -3 shows the overdue text without a number, while 0
  // still shows 0 days left.
  return (
    <AppText role="status" style={styles.days}>
      {days < 0 ? (
        <AppText style={styles.strong}>{t('已逾期')}</AppText>
      ) : (
        <>
          {`${t('距竣工')} `}
          <AppText style={styles.strong}>{days}</AppText>
          {` ${t('天')}`}
        </>
      )}
    </AppText>
  );
}

/** All planned nodes of a building. */
export default function BuildAllNodesPage({ navigation, route }: { navigation: Navigator; route: { params: Place } }) {
  const { projectId, buildingId } = route.params;
  const list = useRecords({
    load: async (_page, place) => {
      // The cards check the rights while they render, so the rights are awaited before the nodes
      // are returned. In the other order, the cards could first appear without their buttons.
      await loadBuildingRights();
      return getAllBuildNotes(place.projectId, place.buildingId);
    },
    query: { projectId, buildingId },
    reloadOn: [BUILDING_NODES],
  });
  return (
    <Page navigation={navigation} title={t('楼栋节点列表')}>
      <NodePartList list={list} header={<DaysLeft {...{ projectId, buildingId }} />} />
    </Page>
  );
}

const styles = StyleSheet.create({
  days: { paddingHorizontal: space.row, paddingTop: 14, color: color.textSecond, fontSize: font.value },
  strong: { color: stateTag.act.text, fontSize: font.title, fontWeight: 'bold' },
});
