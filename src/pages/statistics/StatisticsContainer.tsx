/*
 * Shows one `ChartsView` per tab and owns the lifetime of the chart data: the store keeps it while
 * this page is mounted, and unmounting clears it.
 */
import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { lockPortrait } from '#/platform/window/orientation';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { HeaderTabsPage } from '#/widgets/tabs/HeaderTabsPage';
import { closeStatistics } from './actions';
import { ChartsView } from './ChartsView';

/**
 * `type` serves as the tab's key and selects the charts. The titles are keys for `t`, translated
 * on each render.
 */
const tabs = [
  { title: '质量', type: 'quality' },
  { title: '安全', type: 'safety' },
] as const;

/** Charts of the project's problems: their number, the responsible firms, and whether they are solved in time. */
export default function StatisticsContainer({ navigation }: { navigation: Navigator }) {
  const dispatch = useDispatch<AppDispatch>();
  useNoSwipeBack();
  // Whatever `lockPortrait` returns becomes the cleanup of the effect.
  useEffect(() => lockPortrait(), []);
  useEffect(() => () => dispatch(closeStatistics()), [dispatch]);
  return (
    <HeaderTabsPage
      navigation={navigation}
      title={t('统计分析')}
      tabs={tabs.map(({ title, type }) => ({
        key: type,
        title: t(title),
        render: () => <ChartsView type={type} navigation={navigation} />,
      }))}
    />
  );
}
