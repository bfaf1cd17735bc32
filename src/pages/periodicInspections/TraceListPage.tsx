/*
 * Lists the project's periodic inspections, 20 to a page, under headings by year. The same
 * component serves both kinds: the name of the route selects the kind, and the request, the title
 * and the right to add problems follow from it. Pressing a card opens the problems of that
 * inspection.
 */
import { StyleSheet } from 'react-native';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { RecordCard } from '#/records';
import { getSeasonInspectionList, type SeasonInspectionTrace } from '#/services/periodicInspections';
import { Badge } from '#/widgets/Badge';
import { keepRow } from '#/widgets/lists/keepRow';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { acceptsProblems } from './categories';
import { INSPECTIONS_CHANGED, kindOf } from './kinds';
import { openNewProblem } from './openNewProblem';

interface Props {
  navigation: Navigator;
  route: { name: string };
}

/**
 * If `toDate` yields nothing, the year is left empty, so the heading never reads "undefined".
 */
const yearOf = ({ manualCreateDate }: SeasonInspectionTrace): string =>
  t('{{year}}年度', { year: toDate(manualCreateDate)?.getFullYear() ?? '' });

/** The project's monthly or quarterly inspections, depending on the name of the page. */
export default function TraceListPage({ navigation, route }: Props) {
  // Any other name counts as quarterly, as `SeasonInspectionListPage` does.
  const kind = kindOf(route.name === 'MonthInspectionListPage');
  const { isMonth } = kind;
  const list = useRecords({
    load: (page) => getSeasonInspectionList({ projectId: storage.loadProject(), page, size: 20 }, isMonth),
    query: isMonth,
    reloadOn: [INSPECTIONS_CHANGED],
  });
  // The first uncommitted inspection in the order of the loaded records. At most this one card is
  // marked as new; if there is none, no card is.
  const newest = list.records.find(({ state }) => state === 'UNCOMMITTED');

  const open = (trace: SeasonInspectionTrace) => {
    // The page that opens marks the inspection as read on the server. Here only the row changes.
    const row = keepRow(trace);
    // A count of 0 makes `renderCard` leave out the dot.
    row.show({ traceBadgeInfo: { totalUnreadCount: 0 } });
    row.release();
    // Passes the whole row, so the next page has the name and state at once. With a
    // `manualCreateDate` in it, that page can offer its bar before the details arrive.
    storage.pushNext(navigation, 'SeasonInspectionProblemListPage', { ...trace, isMonth });
  };
  const renderCard = (trace: SeasonInspectionTrace) => {
    const { name = '', responsibleUserNames = '', traceBadgeInfo } = trace;
    return (
      <RecordCard
        title={name}
        isName
        label={name}
        note={trace === newest ? 'new' : undefined}
        state={!!traceBadgeInfo?.totalUnreadCount && <Badge type="dot" />}
        lines={[`${t('责任人：')}${responsibleUserNames}`]}
        actions={
          kind.mayCreate() && acceptsProblems(trace)
            ? [{ text: t('+检查问题'), tone: 'main', onPress: () => openNewProblem(navigation, trace, isMonth) }]
            : []
        }
        onPress={() => open(trace)}
      />
    );
  };
  return (
    <Page navigation={navigation} title={t(kind.title)}>
      <RecordList
        list={list}
        titleOf={yearOf}
        cardWidth={380}
        renderRow={({ item }) => renderCard(item)}
        contentStyle={styles.list}
      />
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
