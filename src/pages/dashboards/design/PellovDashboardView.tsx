/*
 * Shows figures on the design work of all projects and below them a foldable entry for each
 * project. The page view starts four loads and hands their states to the cards, which draw their
 * content through Rows once it is there. The costs and plans are used twice, summed up in a card
 * and again in the project entries, so they are loaded here and passed down instead of being
 * fetched by each user.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { color, font, inColumn, radius, space } from '#/core/tokens';
import {
  type DesignCost,
  type DesignPlan,
  getProjectsCoperationCorps,
  getProjectsDesignCost,
  getProjectsProcess,
  getProjectsStatistics,
} from '#/services/dashboards/designStatistics';
import { dictQuery } from '#/services/dictionaries';
import { requireList } from '#/transport/request';
import { AppText } from '#/widgets/AppText';
import { Bars } from '#/widgets/figures/Bars';
import { type Figure, Figures } from '#/widgets/figures/Figures';
import { DesignProjectItemView } from './DesignProjectItemView';
import { type LoadedRows, Rows, useRows } from './Rows';

/**
 * Needs the type ids before it can ask for plans, so the two requests run one after the other and
 * an error in either fails the whole load.
 */
const loadPlans = async () => {
  const types = requireList(await dictQuery('DesignPlanTemplateTypeDict', {}));
  return getProjectsProcess(types.map(({ id }) => id).join());
};

/**
 * Values that are missing or not numeric count as 0, so one incomplete row doesn't turn the total
 * into NaN.
 */
const sum = <Row extends object>(rows: readonly Row[], key: keyof Row) =>
  rows.reduce((total, row) => total + (Number(row[key]) || 0), 0);

/**
 * Rows with a project id are left out of the totals. The area is read from the first remaining row
 * and not summed; without such a row it shows 0.00.
 */
const overviewOf = (rows: Awaited<ReturnType<typeof getProjectsStatistics>>): Figure[] => {
  const whole = rows.filter(({ projectId }) => !projectId);
  return [
    { caption: t('项目总数(个)'), value: sum(whole, 'projectNum') },
    { caption: t('设计人员(个)'), value: sum(whole, 'memberNum') },
    { caption: t('总面积(万㎡)'), value: (whole[0]?.scale ?? 0).toFixed(2) },
  ];
};

/**
 * Adds up the rows of all projects and rounds the total at the end. The same rows supply the costs
 * tab of the single projects.
 */
const feesOf = (rows: DesignCost[]): Figure[] => [
  { caption: t('计划统筹'), value: sum(rows, 'planTenderCost').toFixed(2), tint: 'rgb(16, 209, 225)' },
  { caption: t('已签订'), value: sum(rows, 'tenderedCost').toFixed(2), tint: 'rgb(46, 203, 119)' },
  { caption: t('已支付'), value: sum(rows, 'paidCost').toFixed(2), tint: 'rgb(240, 137, 45)' },
];

const progressOf = (plans: DesignPlan[]): Figure[] => {
  // Typed by the plan's own state, so a misspelt state is a compile error and not a count of 0.
  const count = (wanted: DesignPlan['state']) => plans.filter(({ state }) => state === wanted).length;
  return [
    { caption: t('正常'), value: count('NORMAL'), tint: 'rgb(72, 162, 255)' },
    { caption: t('预计延期'), value: count('EXPECTED_DELAYED'), tint: 'rgb(255, 143, 18)' },
    { caption: t('已延期'), value: count('DELAYED'), tint: 'rgb(243, 1, 0)' },
  ];
};

/**
 * Takes the state of a load rather than a loader, which lets several views share one request.
 */
interface CardProps<Row> {
  title: string;
  note?: string;
  loaded: LoadedRows<Row>;
  children: (rows: Row[]) => ReactNode;
}

/**
 * The heading stays in place while Rows switches between waiting, error and content.
 */
function Card<Row>({ title, note, loaded, children }: CardProps<Row>) {
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <AppText role="heading" aria-level={2} style={styles.title}>
          {title}
        </AppText>
        {!!note && <AppText style={styles.note}>{note}</AppText>}
      </View>
      <Rows of={loaded}>{children}</Rows>
    </View>
  );
}

/** An overview of the design work of all projects, followed by the single projects. */
export function PellovDashboardView() {
  // Each list has its own state, so a failed list can be retried while the others remain as they
  // are.
  const overview = useRows(getProjectsStatistics);
  const costs = useRows(getProjectsDesignCost);
  const plans = useRows(loadPlans);
  const units = useRows(getProjectsCoperationCorps);
  // The project entries appear as soon as the units are loaded, even if costs or plans are still
  // on their way. Their tabs then show the pending state themselves.
  return (
    <View style={styles.page}>
      <AppText style={styles.note}>{`${t('数据时间: ')}${formatDate(new Date(), 'yyyy-MM-dd')}`}</AppText>
      <Card title={t('设计情况概况')} loaded={overview}>
        {(rows) => <Figures figures={overviewOf(rows)} />}
      </Card>
      <Card title={t('设计费用')} note={t('单位:千万元')} loaded={costs}>
        {(rows) => <Bars figures={feesOf(rows)} />}
      </Card>
      <Card title={t('项目进展')} loaded={plans}>
        {(rows) => <Figures figures={progressOf(rows)} />}
      </Card>
      <Card title={t('项目详情')} loaded={units}>
        {(projects) =>
          projects.map((project) => <DesignProjectItemView key={project.projectId} {...{ project, costs, plans }} />)
        }
      </Card>
    </View>
  );
}

/**
 * The cards have no vertical padding; the head's minimum height gives the title its room. The
 * horizontal padding must match the negative margin of the project entries.
 */
const styles = StyleSheet.create({
  page: { ...inColumn.reading, padding: space.card, gap: space.card },
  card: { paddingHorizontal: space.card, borderRadius: radius.card, backgroundColor: color.white },
  head: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
  note: { color: color.textSecond, fontSize: font.note },
});
