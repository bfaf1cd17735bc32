import { useRef, useState } from 'react';
import { Pressable, ScrollView, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import type { AppState } from '#/core/state';
import { color, font, size } from '#/core/tokens';
import { Badge } from '../Badge';
import { TabText } from './TabText';
import { type BuildTextStyle, badgeCount, chooseTab, type TabItem, tabFace } from './tabItem';
import { type IndicatorProps, useIndicator } from './useIndicator';

type Tab = TabItem | string;
type Data = Record<string, unknown>;

interface Props<T extends Tab> extends IndicatorProps {
  tabs?: T[];
  /** Active at the start; afterwards the bar follows its own presses. */
  activeIndex?: number;
  scrollable?: boolean;
  onTabChange?: (tab: T, index: number) => void;
  getTabText?: (tab: T) => string;
  /** Counts the badge in place of the tab's badge keys. */
  getBadgeNum?: (tab: T, index: number, data: Data) => number;
  data?: Data;
  /** Takes `data` from this module's data in the store. */
  moduleKey?: string;
  barStyle?: StyleProp<ViewStyle>;
  barItemStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  activeTextStyle?: StyleProp<TextStyle>;
}

const barHeight = 54;
/** What shows of the tab before the active one. */
const BESIDE = 48;

const findFace = (name: string | undefined) => (name ? (findViewByKey(name) ?? findPageByKey(name)) : undefined);

function Bar<T extends Tab>(props: Props<T>) {
  const { tabs = [], scrollable, onTabChange, getTabText, getBadgeNum, data = {} } = props;
  const [activeIndex, setActiveIndex] = useState(props.activeIndex ?? 0);
  const mark = useIndicator(props);
  const scroll = useRef<ScrollView>(null);
  const places = useRef({ active: 0, row: 0, window: 0 });
  /** Keeps the active tab in sight. It is larger than the others, so that each tells its place once it is chosen. */
  const place = (known: Partial<typeof places.current>) => {
    const { active, row, window } = Object.assign(places.current, known);
    scroll.current?.scrollTo({ x: Math.max(0, Math.min(active - BESIDE, row - window)), animated: false });
  };

  const buildTextStyle: BuildTextStyle = (active, indicator) =>
    active
      ? [props.activeTextStyle ?? styles.activeText, indicator !== 'none' && styles.roomAbove]
      : (props.textStyle ?? styles.text);

  const drawn = tabs.map((tab, index) => {
    const item: TabItem = typeof tab === 'string' ? { title: tab } : tab;
    const active = index === activeIndex;
    const indicator = active ? mark : 'none';
    const Face = findFace(tabFace(item).name);
    const face = { item, active, indicator, buildTextStyle };
    const text = getTabText?.(tab) ?? item.title ?? '';
    const count = getBadgeNum ? getBadgeNum(tab, index, data) : badgeCount(item.config?.badgeKeys, data);
    return (
      <Pressable
        // biome-ignore lint/suspicious/noArrayIndexKey: menus may hold the same tab twice, and their order is fixed
        key={index}
        role="tab"
        aria-selected={active}
        onLayout={({ nativeEvent }) => active && place({ active: nativeEvent.layout.x })}
        style={({ pressed }) => [styles.target, pressed && styles.pressed]}
        onPress={() =>
          chooseTab(item, Face, () => {
            setActiveIndex(index);
            onTabChange?.(tab, index);
          })
        }
      >
        <View style={[styles.tab, props.barItemStyle]}>
          <View style={styles.face}>
            {Face ? <Face {...face} /> : <TabText {...face} text={text} />}
            <Badge count={count} style={indicator !== 'none' && styles.roomAbove} />
          </View>
          {indicator !== 'none' && indicator}
        </View>
      </Pressable>
    );
  });
  const barStyle = [styles.bar, mark !== 'none' && styles.roomAtTop, props.barStyle];
  if (!scrollable) {
    return (
      <View role="tablist" style={barStyle}>
        {drawn}
      </View>
    );
  }
  const { height = barHeight, backgroundColor = color.white } = StyleSheet.flatten(props.barStyle) ?? {};
  const last = tabs.at(-1);
  // However many tabs stand before it, a filter stays in sight.
  const filter = typeof last === 'object' && last.config?.filterInfo ? drawn.pop() : undefined;
  return (
    <View role="tablist" style={[styles.scrolled, { height, backgroundColor }]}>
      <ScrollView
        ref={scroll}
        horizontal
        showsHorizontalScrollIndicator={false}
        onLayout={({ nativeEvent }) => place({ window: nativeEvent.layout.width })}
        onContentSizeChange={(row) => place({ row })}
      >
        <View style={barStyle}>{drawn}</View>
      </ScrollView>
      {filter && <View style={styles.filter}>{filter}</View>}
    </View>
  );
}

function BarOfModule<T extends Tab>({ moduleKey, ...props }: Props<T> & { moduleKey: string }) {
  const data = useSelector((state: AppState) => state.moduleDataReducer.data[moduleKey]);
  return <Bar {...props} data={Object(data)} />;
}

/** The tabs at the top of a module page, with filters and badges. */
export const TabBar = <T extends Tab>({ moduleKey, ...props }: Props<T>) =>
  moduleKey ? <BarOfModule {...props} moduleKey={moduleKey} /> : <Bar {...props} />;

const styles = StyleSheet.create({
  bar: {
    height: barHeight,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.white,
  },
  scrolled: { flexDirection: 'row', alignItems: 'center' },
  filter: { borderLeftWidth: 1, borderColor: color.lineDay },
  roomAtTop: { paddingTop: 4 },
  target: { minWidth: size.target, minHeight: size.target, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  tab: { alignItems: 'center', paddingHorizontal: 16 },
  face: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { color: color.tabStrip, fontSize: 15, fontWeight: 'bold', opacity: 0.8 },
  activeText: { color: color.tabStrip, fontSize: font.title, fontWeight: 'bold' },
  roomAbove: { marginTop: 4 },
});
