/*
 * Shows the design work of all projects as a page of three cards: an overview, the fees and the
 * progress of plans. Each card receives a loader that fetches rows and boils them down to a few
 * figures, and a function that draws those figures as plain numbers or as bars. The loaders share
 * no data, so the cards fill in any order and a retry repeats one loader alone.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, font, inColumn, radius, space } from '#/core/tokens';
import { getProjectsDesignCost, getProjectsProcess, getProjectsStatistics } from '#/services/designStatistics';
import { dictQuery } from '#/services/dictionaries';
import { requireData } from '#/services/request';
import { AppText } from '#/widgets/AppText';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecord } from '#/widgets/lists/useRecord';
import { Page } from '#/widgets/Page';
import { barHeights } from './barHeights';

interface Figure {
  caption: string;
  /**
   * Amounts are texts where toFixed has set their decimals; Bars turns them back into numbers.
   */
  value: number | string;
  /**
   * Colours the caption in Figures, but the bar itself in Bars.
   */
  tint?: string;
}

/**
 * Numeric texts are added as numbers, and whatever doesn't convert counts as 0: '12', undefined
 * and 3 give 15.
 */
const sum = <Row extends object>(rows: readonly Row[], key: keyof Row) =>
  rows.reduce((total, row) => total + (Number(row[key]) || 0), 0);

const loadOverview = async (): Promise<Figure[]> => {
  const rows = await getProjectsStatistics();
  // Keeps the rows without a project id. Rows that belong to a single project stay out of the
  // totals.
  const whole = rows.filter(({ projectId }) => !projectId);
  // The counts are summed over the kept rows, but the area comes from the first one alone, and is
  // 0.00 if there is none.
  return [
    { caption: t('项目总数(个)'), value: sum(whole, 'projectNum') },
    { caption: t('设计人员(个)'), value: sum(whole, 'memberNum') },
    { caption: t('总面积(万㎡)'), value: Number(whole[0]?.scale ?? 0).toFixed(2) },
  ];
};

/**
 * Rounds after adding, so small amounts aren't lost: 0.004 and 0.004 give 0.01, while rounding
 * each first would give 0.00.
 */
const loadFees = async (): Promise<Figure[]> => {
  const rows = await getProjectsDesignCost();
  return [
    { caption: t('计划统筹'), value: sum(rows, 'planTenderCost').toFixed(2), tint: 'rgb(16, 209, 225)' },
    { caption: t('已签订'), value: sum(rows, 'tenderedCost').toFixed(2), tint: 'rgb(46, 203, 119)' },
    { caption: t('已支付'), value: sum(rows, 'paidCost').toFixed(2), tint: 'rgb(240, 137, 45)' },
  ];
};

const loadProgress = async (): Promise<Figure[]> => {
  // The plans are requested by type, so the types have to be loaded first. Ids 3 and 5 are sent as
  // '3,5'.
  const types = requireData(await dictQuery('DesignPlanTemplateTypeDict', {})) as { id: number }[];
  const plans = await getProjectsProcess(types.map(({ id }) => id).join());
  // A plan in a state other than these three is counted nowhere, so the figures needn't add up to
  // the number of plans.
  const count = (wanted: string) => plans.filter(({ state }) => state === wanted).length;
  return [
    { caption: t('正常'), value: count('NORMAL'), tint: 'rgb(72, 162, 255)' },
    { caption: t('预计延期'), value: count('EXPECTED_DELAYED'), tint: 'rgb(255, 143, 18)' },
    { caption: t('已延期'), value: count('DELAYED'), tint: 'rgb(243, 1, 0)' },
  ];
};

/**
 * Captions are the keys, so they must differ within a card.
 */
const Figures = ({ figures }: { figures: Figure[] }) => (
  <View style={styles.figures}>
    {figures.map(({ caption, value, tint }) => (
      <View key={caption} style={styles.figure}>
        <AppText style={styles.value}>{value}</AppText>
        <AppText style={[styles.caption, !!tint && { color: tint }]}>{caption}</AppText>
      </View>
    ))}
  </View>
);

/**
 * Places each value right above its bar. The room has a fixed height and aligns its content to the
 * bottom, so that all bars stand on one line.
 */
function Bars({ figures }: { figures: Figure[] }) {
  // Computed from all values together and matched to the figures by index, so the order must stay
  // the same.
  const heights = barHeights(figures.map(({ value }) => Number(value)));
  return (
    <View style={styles.figures}>
      {figures.map(({ caption, value, tint }, index) => (
        <View key={caption} style={styles.figure}>
          <View style={styles.room}>
            <AppText>{value}</AppText>
            <View style={[styles.bar, { height: heights[index], backgroundColor: tint }]} />
          </View>
          <AppText style={styles.caption}>{caption}</AppText>
        </View>
      ))}
    </View>
  );
}

interface CardProps {
  title: string;
  note?: string;
  /**
   * The loaders passed here are defined outside the components, so a card gets the same function
   * on every render.
   */
  load: () => Promise<Figure[]>;
  children: (figures: Figure[]) => ReactNode;
}

/** Loads by itself, so that one failure leaves the others in sight. */
function Card({ title, note, load, children }: CardProps) {
  const { record, error, retry } = useRecord({ load, query: null });
  // A loaded record takes precedence over an error, so figures already on hand stay visible if
  // both are present.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <AppText role="heading" style={styles.title}>
          {title}
        </AppText>
        {!!note && <AppText style={styles.caption}>{note}</AppText>}
      </View>
      {record ? children(record) : error ? <FailedView error={error} onRetry={retry} /> : <LoadingView />}
    </View>
  );
}

/** The design work of all projects at a glance. */
export default function PellovDashboardPage({ navigation }: { navigation: Navigator }) {
  // The date shown is the device's current day at the time of drawing. It doesn't come from the
  // loaded data.
  return (
    <Page navigation={navigation} title={t('设计看板')} column="reading">
      <ScrollView contentContainerStyle={styles.content}>
        <AppText style={styles.caption}>{`${t('数据时间: ')}${formatDate(new Date(), 'yyyy-MM-dd')}`}</AppText>
        <Card title={t('设计情况概况')} load={loadOverview}>
          {(figures) => <Figures figures={figures} />}
        </Card>
        <Card title={t('设计费用')} note={t('单位:千万元')} load={loadFees}>
          {(figures) => <Bars figures={figures} />}
        </Card>
        <Card title={t('项目进展')} load={loadProgress}>
          {(figures) => <Figures figures={figures} />}
        </Card>
      </ScrollView>
    </Page>
  );
}

/**
 * The room of 110 has to hold the value's text as well as the tallest bar.
 */
const styles = StyleSheet.create({
  content: { ...inColumn.reading, padding: space.card, gap: space.card },
  card: { padding: space.card, borderRadius: radius.card, backgroundColor: color.white },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: font.title, fontWeight: 'bold' },
  figures: { flexDirection: 'row', marginTop: space.card },
  figure: { flex: 1, alignItems: 'center', gap: 4 },
  value: { fontSize: 20, fontWeight: 'bold' },
  caption: { color: color.textSecond, fontSize: font.note },
  room: { height: 110, alignItems: 'center', justifyContent: 'flex-end' },
  bar: { width: 12, borderTopLeftRadius: 6, borderTopRightRadius: 6 },
});
