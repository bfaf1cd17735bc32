/*
 * Shows record lists in each stage of loading, expandable bars, tree rows with highlighted search
 * words, and the items of tab bars. The lists share one component, Example, and differ only in the
 * load function passed to it: pages that arrive, a promise that stays open, an empty result and
 * two refusals. useRecords turns that function into the list that RecordList draws. Nothing here
 * reaches a server.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '#/core/tokens';
import { AppText } from '../../widgets/AppText';
import { ExpandableBar } from '../../widgets/ExpandableBar';
import { loadIcon } from '../../widgets/icons/icons';
import { RecordList } from '../../widgets/lists/RecordList';
import type { RowInfo } from '../../widgets/lists/SectionedList';
import { useRecords } from '../../widgets/lists/useRecords';
import { HighlightedText } from '../../widgets/search/HighlightedText';
import { SearchField } from '../../widgets/search/SearchField';
import { BadgeTabItem } from '../../widgets/tabItems/BadgeTabItem';
import { TabCreateButton } from '../../widgets/tabItems/TabCreateButton';
import { TabIconImage } from '../../widgets/tabItems/TabIconImage';
import { TreeSelectItemView } from '../../widgets/trees/TreeSelectItemView';
import type { GallerySection } from './section';

interface Bill {
  id: number;
  group: string;
}

/**
 * Pages count from 0 and hold four bills with ids that run on: page 0 gives 1 to 4, page 2 gives 9
 * to 12. The first two of each page belong to 质量 and the others to 安全, so both groups come back on
 * every page.
 */
const pageOf = (page: number) => ({
  content: Array.from({ length: 4 }, (_, index) => ({ id: page * 4 + index + 1, group: index < 2 ? '质量' : '安全' })),
  last: false,
});
const drawBill = ({ item }: RowInfo<Bill>) => <AppText style={styles.row}>{`单据 ${item.id}`}</AppText>;
const groupOf = ({ group }: Bill) => group;

interface ExampleProps {
  load: (page: number) => Promise<{ content: Bill[]; last: boolean }>;
}

/**
 * Keeps the useRecords call in a component of its own, so each sample list has separate state and
 * one that fails does not affect its neighbours.
 */
function Example({ load }: ExampleProps) {
  const list = useRecords({ load, query: null });
  return (
    <View style={styles.frame}>
      <RecordList list={list} titleOf={groupOf} renderRow={drawBill} />
    </View>
  );
}

/**
 * Rejects with an Error that carries response.status, so code that reads the status of a failed
 * request finds it there. 500 and 403 let the two failures be compared.
 */
const refuse = (status: number) => Promise.reject(Object.assign(new Error('拒绝'), { response: { status } }));
/**
 * This promise never settles, which holds its list in the first loading state.
 */
const never = () => new Promise<never>(() => undefined);

/** The third page fails once. */
function Paged() {
  // A ref survives renders and changing it causes none, so the failure is remembered without
  // redrawing the list.
  const failed = useRef(false);
  const load = async (page: number) => {
    // The flag is set before the throw; otherwise each retry of page 2 would fail again.
    if (page === 2 && !failed.current) {
      failed.current = true;
      throw new Error('没有网络');
    }
    // Replaces the false from pageOf once page 3 is reached, so the list ends after four pages, 16
    // bills in all.
    return { ...pageOf(page), last: page === 3 };
  };
  return <Example load={load} />;
}

const Lists = () => (
  <View style={styles.frames}>
    <Paged />
    <Example load={never} />
    <Example load={async () => ({ content: [], last: true })} />
    <Example load={() => refuse(500)} />
    <Example load={() => refuse(403)} />
    <View style={styles.frame}>
      <ExpandableBar title="验收内容（必填项）" expand accessory={<AppText>规范</AppText>}>
        <AppText style={styles.row}>钢筋数量和间距</AppText>
      </ExpandableBar>
      <ExpandableBar title={<AppText>抽样记录</AppText>}>
        <AppText style={styles.row}>第一次抽样</AppText>
      </ExpandableBar>
    </View>
  </View>
);

/**
 * One toggle serves both onExpand and onCollapse, and the child row exists only while open is
 * true. The starting word 楼 occurs in both node names, so highlighting shows at once. The samples
 * below try a node without a name and a search for "(", a character with a special meaning in
 * regular expressions.
 */
function Tree() {
  const [open, setOpen] = useState(false);
  const [words, setWords] = useState('楼');
  const toggle = () => setOpen(!open);
  return (
    <View>
      <SearchField value={words} onChangeText={setWords} />
      <TreeSelectItemView
        nodeItem={{ name: '一号楼' }}
        expand={open}
        onExpand={toggle}
        onCollapse={toggle}
        keywords={words}
      />
      {open && <TreeSelectItemView nodeItem={{ name: '三层楼梯间' }} expandable={false} selected keywords={words} />}
      <TreeSelectItemView nodeItem={{}} />
      <HighlightedText text="外墙 (北)" keywords="(" />
    </View>
  );
}

/**
 * The badges are index * 8, so 0, 8 and 16: none, one digit and two digits. The selection is fixed
 * on the second item, because the click handlers do nothing.
 */
const Tabs = () => (
  <View style={styles.tabs}>
    {['全部', '待整改', '已关闭'].map((text, index) => (
      <BadgeTabItem
        key={text}
        text={text}
        badge={index * 8}
        bFirst={index === 0}
        select={index === 1}
        onClick={() => undefined}
      />
    ))}
    <BadgeTabItem text="筛选" source={loadIcon('icon_navigation_filter')} badge={1} select onClick={() => undefined} />
    <View style={styles.icon}>
      <TabIconImage icon="icon_tab_quality_list" />
    </View>
    <View style={styles.icon}>
      <TabIconImage icon="icon_tab_quality_list" active />
    </View>
    <TabCreateButton />
  </View>
);

export const listSections: GallerySection[] = [
  { title: '列表', Content: Lists },
  { title: '树', Content: Tree },
  { title: '模块标签', Content: Tabs },
];

const styles = StyleSheet.create({
  frames: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  frame: { width: 340, height: 300, borderWidth: 1, borderColor: color.lineDay, backgroundColor: color.page },
  row: { padding: 16, backgroundColor: color.white },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  icon: { width: 40 },
});
