/*
 * Shows tab bars with badges, a filter tab, different indicators and scrolling. The filter data is
 * built once when the module loads, from the inside out: items, then a group, then the filter that
 * the third tab carries in its config.
 */
import { View } from 'react-native';
import { FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { Toast } from '../../widgets/overlay/Toast';
import { QRNTabBar } from '../../widgets/tabs/QRNTabBar';
import { TabBar } from '../../widgets/tabs/TabBar';
import type { GallerySection } from './section';

const { gtFilterData, gtGroupData, gtItemData } = FilterPaneView.templateData;
/**
 * The spread comes first, so `name` and `value` replace those of the template, and its other
 * fields stay.
 */
const states = ['待整改', '待复查', '已关闭'].map((name) => ({ ...gtItemData, name, value: name }));
const filterInfo = { ...gtFilterData, groups: [{ ...gtGroupData, name: '状态', key: 'qcState', items: states }] };

/**
 * Each entry of `badgeKeys` names a field of `badgeData` below: the second tab refers to both 120
 * and '7'.
 */
const tabs = [
  { title: '待处理', config: { badgeKeys: ['waiting'] } },
  { title: '全部', config: { badgeKeys: ['all', 'waiting'] } },
  { title: '筛选', icon: 'icon_navigation_filter', config: { filterInfo } },
];
const data = { badgeData: { waiting: '7', all: 120 } };

const Tabs = () => (
  <View style={{ gap: 12 }}>
    <TabBar tabs={tabs} data={data} onTabChange={({ title }) => Toast.info(title, 1)} />
    <TabBar tabs={tabs} data={data} indicator="linearGradient" linearGradient={['#006BF1', '#8FC3FF']} />
    <TabBar
      tabs={['质量', '安全', '进度', '环境', '材料', '设备', '人员', '文档']}
      scrollable
      indicator="normal"
      indicatorStyle={{ backgroundColor: '#006BF1' }}
    />
    <QRNTabBar tabs={[{ title: '图纸' }, { title: '模型' }]} activeTab={0} goToTab={() => undefined} />
  </View>
);

export const tabSections: GallerySection[] = [{ title: '标签栏', Content: Tabs }];
