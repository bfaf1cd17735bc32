/*
 * Shows the tiles of a module menu in two groups, mixing the older and the V5 items so they can be
 * compared side by side. Tiles with an onPress name themselves in a toast.
 */
import { StyleSheet, View } from 'react-native';
import { SectionDoubleItemView } from '../../widgets/menuItems/SectionDoubleItemView';
import { SectionGroupView } from '../../widgets/menuItems/SectionGroupView';
import { SectionItemView } from '../../widgets/menuItems/SectionItemView';
import { SectionItemSortViewV5, SectionItemViewV5 } from '../../widgets/menuItems/SectionItemViewV5';
import { SectionView } from '../../widgets/menuItems/SectionView';
import { Toast } from '../../widgets/overlay/Toast';
import type { GallerySection } from './section';

const say = (text: string) => () => Toast.info(text, 1);
/**
 * One size for all tiles of the first group, so differences between them come from the components
 * and not from the icon size.
 */
const small = { width: 40, height: 40 };

/**
 * Two tiles test icons that cannot be shown: a name titled as having no icon, and an address with
 * an upper-case scheme that is meant not to open. The second group's heading has neither icon nor
 * onPress.
 */
const Tiles = () => (
  <View style={styles.column}>
    <SectionView
      title={<SectionGroupView item={{ name: '质量安全', icon: 'icon_sets_quality', onPress: say('设置') }} />}
    >
      <SectionItemView title="质量检查" icon="icon_sets_quality" iconStyle={small} onPress={say('质量检查')} />
      <SectionItemView title="没有图标" icon="unknown" iconStyle={small} />
      <SectionItemViewV5 title="进度管理" icon="icon_sets_progress" iconStyle={small} onPress={say('进度管理')} />
      <SectionItemViewV5 title="打不开的图标" icon="HTTP://localhost/none.png" iconStyle={small} />
      <SectionItemSortViewV5 title="排序" icon="icon_sets_design" iconStyle={small} />
    </SectionView>
    <SectionView title={<SectionGroupView item={{ name: '没有图标的分组' }} />}>
      <SectionDoubleItemView title="成本" icon="icon_sets_costing" onPress={say('成本')} />
    </SectionView>
  </View>
);

export const menuItemSections: GallerySection[] = [{ title: '菜单项', Content: Tiles }];

const styles = StyleSheet.create({ column: { gap: 12 } });
