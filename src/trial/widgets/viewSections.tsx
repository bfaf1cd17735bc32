/*
 * Shows headers, badges, loading views and empty views with fixed data. None of the components
 * keeps state, and the handlers that they pass down only show a toast made by `say`.
 */
import { StyleSheet, View } from 'react-native';
import { Badge } from '../../widgets/Badge';
import { ActionModal } from '../../widgets/dialogs/ActionModal';
import { BarItems } from '../../widgets/header/BarItems';
import { PageHeader } from '../../widgets/header/PageHeader';
import { loadIcon } from '../../widgets/icons/icons';
import { NoDataView, noDataTypes } from '../../widgets/NoDataView';
import { LoadingView } from '../../widgets/overlay/LoadingView';
import { Toast } from '../../widgets/overlay/Toast';
import type { GallerySection } from './section';

/**
 * Calling `say` during a render only builds the handler. The toast appears when that handler runs,
 * not while the page is drawn.
 */
const say = (text: string) => () => Toast.info(text, 1);

const Headers = () => (
  <View style={styles.column}>
    <PageHeader
      title="质检问题"
      onBack={say('返回')}
      right={
        <>
          <BarItems.RightBarItem imageSource={loadIcon('icon_main_search')} label="搜索" onPress={say('搜索')} />
          <BarItems.RightBarItem imageSource={loadIcon('icon_navigation_filter')} label="筛选" onPress={say('筛选')} />
        </>
      }
    />
    <PageHeader
      title="一个很长很长很长很长很长的页面标题放不下"
      onBack={say('返回')}
      right={<BarItems.RightBarItem text="确定" onPress={say('确定')} />}
    />
    <PageHeader title="工作台" right={<BarItems.RightBarItem text="禁用" disabled onPress={say('禁用')} />} />
  </View>
);

/**
 * The count of 100 passes the limit of the badge and reads "99+", while 28 is printed as it is.
 */
const Badges = () => (
  <View style={styles.row}>
    <Badge count={1} />
    <Badge count={28} />
    <Badge count={100} />
    <Badge type="dot" />
    <ActionModal.DelayActivityIndicator />
  </View>
);

/**
 * The grid goes through `noDataTypes`, so a kind added there appears here without a change. The
 * type names are unique, which makes them usable as keys.
 */
const Empty = () => (
  <View style={styles.column}>
    <NoDataView />
    <NoDataView type={NoDataView.TYPE_NETWORK_ERROR} text="加载失败" onPress={say('重新加载')} />
    <NoDataView text="您没有浏览权限，请联系管理员进行授权" />
    <View style={styles.grid}>
      {noDataTypes.map((type) => (
        <NoDataView key={type} type={type} />
      ))}
    </View>
  </View>
);

/**
 * The fixed height of the row keeps its size independent of the loading views.
 */
const Loading = () => (
  <View style={styles.loading}>
    <LoadingView />
    <LoadingView type="toast" content="" />
    <LoadingView type="simple" />
  </View>
);

export const viewSections: GallerySection[] = [
  { title: '页头', Content: Headers },
  { title: '角标', Content: Badges },
  { title: '加载', Content: Loading },
  { title: '空白和错误', Content: Empty },
];

/**
 * Declared after the components, which works because they read it only when they render.
 */
const styles = StyleSheet.create({
  column: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  loading: { height: 200, flexDirection: 'row' },
});
