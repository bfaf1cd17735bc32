/*
 * Lists segments, their buildings and the floors of each building with completion times, as two
 * levels of expandable bars. The data comes from `useFloors`, and the page itself dispatches no
 * load. One of four views is shown: failure, loading, no data or the list.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, font, inColumn, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ExpandableBar } from '#/widgets/ExpandableBar';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import { useFloors } from './floors';

const Bold = ({ children }: { children: ReactNode }) => <AppText style={styles.bold}>{children}</AppText>;

/** The date on which each floor was completed. */
export default function ProjectImageProgressListPage({ navigation }: { navigation: Navigator }) {
  // `sections` serves only to tell whether data has arrived; the rows come from `segments`.
  const { sections, segments, error } = useFloors();
  // The list is built on each render, even when another view replaces it below, so `segments` must
  // be an array before the data arrives too. Only the first segment and its first building get
  // `expand` as true: with two segments of three buildings each, that is one bar of two and one of
  // six.
  let content = (
    <ScrollView contentContainerStyle={inColumn.form}>
      {segments.map((segment, place) => (
        <View key={segment.id} style={styles.segment}>
          <ExpandableBar title={<Bold>{segment.name}</Bold>} expand={place === 0}>
            {segment.children.map((building, index) => (
              <View key={building.id} style={styles.building}>
                <ExpandableBar title={building.name} expand={place === 0 && index === 0}>
                  {building.children.map((floor) => (
                    <View key={floor.id} style={styles.floor}>
                      <AppText style={styles.name}>{floor.floorName}</AppText>
                      <AppText style={styles.time}>{`${t('完成时间:')}${floor.createTimeShow}`}</AppText>
                    </View>
                  ))}
                </ExpandableBar>
              </View>
            ))}
          </ExpandableBar>
        </View>
      ))}
    </ScrollView>
  );
  // The order matters: an error hides even a list that is already there, and an empty `segments`
  // counts as no data only once `sections` exists. Testing for emptiness first would show that
  // text during loading.
  if (error) content = <FailedView error={error} />;
  else if (!sections) content = <LoadingView />;
  else if (!segments.length) content = <NoDataView text={t('暂无数据')} />;
  return (
    <Page navigation={navigation} title={t('完成时间')}>
      {content}
    </Page>
  );
}

const styles = StyleSheet.create({
  segment: { marginTop: 10, backgroundColor: color.white },
  bold: { color: color.text, fontSize: font.value, fontWeight: 'bold' },
  building: { backgroundColor: color.page },
  floor: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
  },
  name: { color: color.text, fontSize: font.body },
  time: { color: color.textSecond, fontSize: font.body },
});
