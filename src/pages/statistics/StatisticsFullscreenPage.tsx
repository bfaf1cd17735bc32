/*
 * Draws the one chart named in the route, using the same `useCharts` hook as the tab that opens
 * it. The orientation follows focus, so that a page opened above can have its own. The chart page
 * can ask to be closed, and a failed load closes it as well, both through `close`.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StatisticsHelper } from '#/bridge/StatisticsHelper';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { lockLandscape, lockPortrait } from '#/platform/window/orientation';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { Toast } from '#/widgets/overlay/Toast';
import type { StatisticsType } from './charts/charts';
import { PageOfCharts } from './charts/PageOfCharts';
import { useCharts } from './useCharts';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { fullscreenChartType: string; statisticsType: StatisticsType; landscape: boolean } };
}

/** A single chart, in portrait or landscape. */
export default function StatisticsFullscreenPage({ navigation, route }: Props) {
  const { fullscreenChartType: chartType, statisticsType, landscape } = route.params;
  const { callFor, supporters, answers } = useCharts(statisticsType, navigation);
  const insets = useSafeAreaInsets();
  useNoSwipeBack();
  // The bills behind a number open above this page, in portrait.
  const isOnTop = useIsFocused();
  // Runs again when the focus changes, so the chosen orientation returns once the page above is
  // closed. Without focus the effect sets nothing and leaves the orientation to the page on top.
  useEffect(() => {
    if (isOnTop) return landscape ? lockLandscape() : lockPortrait();
  }, [isOnTop, landscape]);
  // Passes the key of this route, so that the request to go back names this page and not whichever
  // is on top.
  const close = () => storage.goBack(navigation, route.key);
  return (
    <View style={[styles.page, { paddingTop: insets.top, paddingLeft: insets.left, paddingRight: insets.right }]}>
      {isOnTop && <StatusBar hidden={landscape} barStyle="dark-content" backgroundColor={color.white} />}
      <PageOfCharts
        source={StatisticsHelper.loadStatisticsSource()}
        label={t('统计图表')}
        start={StatisticsHelper.getLoaderFullScreenInjectedJS(chartType)}
        calls={{ ...supporters, ...callFor(chartType) }}
        handlers={{ ...answers, closeFullScreen: close }}
        onError={() => {
          // Passing `onError` replaces the error view of `PageOfCharts`, so the toast is all that
          // tells the user why the page closed.
          close();
          Toast.fail(t('加载失败'));
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
