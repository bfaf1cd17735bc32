/*
 * Offers the report views as screens, either together as tabs or one at a time. The main page
 * shows all three under tabs, while the weekly and the garage page wrap the same view in a plain
 * page with a title. The views take no props and keep their own stage, so they work in both
 * places.
 */
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { Page } from '#/widgets/Page';
import { HeaderTabsPage } from '#/widgets/tabs/HeaderTabsPage';
import { GarageView } from './GarageView';
import { OperationView } from './operation';
import { WeeklyReportView } from './WeeklyReportView';

interface Props {
  navigation: Navigator;
}

/**
 * A function, so that the titles are translated when the page renders and not once when the module
 * loads.
 */
const tabs = () => [
  { key: 'week', title: t('周报'), render: () => <WeeklyReportView /> },
  { key: 'garage', title: t('车库'), render: () => <GarageView /> },
  { key: 'analysis', title: t('运营统计'), render: () => <OperationView /> },
];

/** The reports of the project's staff to the enterprise, and the figures calculated from them. */
export const AnalysisMainPage = ({ navigation }: Props) => (
  <HeaderTabsPage navigation={navigation} title={t('运营分析')} tabs={tabs()} />
);

export const WeeklyPage = ({ navigation }: Props) => (
  <Page navigation={navigation} title={t('周报')}>
    <WeeklyReportView />
  </Page>
);

export const GaragePage = ({ navigation }: Props) => (
  <Page navigation={navigation} title={t('车库')}>
    <GarageView />
  </Page>
);

export { OperationViewChildPage } from './operation';
