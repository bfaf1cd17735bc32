/*
 * Loads the summary of one building and passes it to a web page, which draws it. Data goes in
 * through a script run on the page and comes back as messages, which open a dialog with the latest
 * progress. The web page stays mounted while data is missing, with a loading or hint view laid
 * over it. The data is sent on each change and again whenever the page has finished loading, since
 * either can come last.
 */
import { useCallback, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { StatisticsHelper } from '#/bridge/StatisticsHelper';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { originOf, WebPage, type WebPageHandle, type WebPageMessage } from '#/platform/window/WebPage';
import { type MenuDataProps, useMenuData } from '#/records/menuLists/useMenuData';
import type { GraphicProgressRecord } from '#/services/progress';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { GraphicProgressSummaryDetailView } from './GraphicProgressSummaryDetailView';

/**
 * One shared object, so that data keeps its identity while there is no record. A new object in
 * each render would change show and run the effect every time.
 */
const nothing = {};

/** One building, floor by floor, with all types of work of a stage. The client's own web page draws it. */
export default function GraphicProgressBuildingSummaryView(props: MenuDataProps) {
  const { list, filter } = useMenuData<object, object>(props, {
    needs: ['inspectionStageId', 'buildingId'],
    // The reply is one object, but the list holds records, so it becomes a list of one.
    convert: (data) => [data],
  });
  // Show no data while another building is being loaded, because it would appear under the wrong name.
  const data = list.records[0] ?? nothing;
  const source = StatisticsHelper.loadBuildingSummarySource();
  const page = useRef<WebPageHandle>(null);
  // The layout handler writes the size here without a render; show reads it when it sends the
  // data.
  const place = useRef({ height: 0, width: 0 });
  const show = useCallback(() => {
    const { height, width } = place.current;
    // The bridge object may not exist yet if the page is still loading. The call then does
    // nothing, and the end of the loading sends the data again.
    page.current?.run(
      `if (window.StatisticsJsBridge) window.StatisticsJsBridge.setStatisticsData(${JSON.stringify(data)}, ${height}, ${width});`,
    );
  }, [data]);
  useEffect(show, [show]);

  const receive = ({ data: text, origin }: WebPageMessage) => {
    // Messages from another origin are dropped before their text is parsed.
    if (origin !== originOf(source.uri)) return;
    const { action, data: record } = JSON.parse(text) as { action?: string; data: GraphicProgressRecord };
    if (action !== 'showSummaryDetail') return;
    const more = {
      text: t('更多记录'),
      style: { color: AppTheme.labelTextActionColor },
      onPress: () => storage.pushNext(props.navigation, 'GraphicProgressMoreListPage', { params: record }),
    };
    ActionModal.modalView(t('最新进度'), <GraphicProgressSummaryDetailView dataInfo={record} />, [more], false, {
      width: 252,
    });
  };
  // The error takes the whole view only if there is nothing to show; records that are already
  // there stay visible.
  if (list.error && !list.records.length) return <FailedView error={list.error} onRetry={list.retry} />;
  return (
    <View style={styles.page} onLayout={({ nativeEvent }) => Object.assign(place.current, nativeEvent.layout)}>
      <WebPage
        ref={page}
        source={source}
        label={t('单体汇总')}
        isOwn
        pageScript={StatisticsHelper.getCoreJS()}
        onMessage={receive}
        // The system may have discarded the page's data in the meantime.
        onStateChange={({ loading }) => !loading && show()}
      />
      {!list.records.length && (
        <View style={[StyleSheet.absoluteFill, styles.page]}>
          {list.loading !== undefined ? (
            <LoadingView />
          ) : (
            <NoDataView text={filter.inspectionStageId ? t('请选择单体') : t('请选择检查阶段')} />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
