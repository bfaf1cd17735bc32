/*
 * Draws a bar of tabs with badges, optional custom faces and a mark under the active one. `TabBar`
 * chooses where the badge data comes from: the `data` prop, or the store if there is a
 * `moduleKey`. `Bar` keeps the active index and builds one `Target` per tab. A press goes to
 * `chooseTab`, and only its callback moves the mark and informs the owner, so a tab with a filter
 * can wait for the user to confirm. A scrollable bar reuses the same targets in another layout.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import {
  Pressable,
  type PressableProps,
  ScrollView,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useSelector } from 'react-redux';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import type { AppState } from '#/core/state';
import { color, font, size } from '#/core/tokens';
import { Badge } from '../Badge';
import { TabText } from './TabText';
import { type BuildTextStyle, badgeCount, chooseTab, type TabFaceProps, type TabItem, tabFace } from './tabItem';
import { type IndicatorProps, useIndicator } from './useIndicator';
import { useScrollToActive } from './useScrollToActive';

/**
 * A string is a tab with only a title. The callbacks get the tab as it was passed in, not the
 * object made from it.
 */
type Tab = TabItem | string;
type Data = Record<string, unknown>;

interface Props<T extends Tab> extends IndicatorProps {
  tabs?: T[];
  /** The initial tab. Later, the bar follows its own taps. */
  activeIndex?: number;
  scrollable?: boolean;
  onTabChange?: (tab: T, index: number) => void;
  getTabText?: (tab: T) => string;
  /** Calculates the badge, instead of the tab's badge keys. */
  getBadgeNum?: (tab: T, index: number, data: Data) => number;
  data?: Data;
  /** Reads `data` from this module's data in the store. */
  moduleKey?: string;
  barStyle?: StyleProp<ViewStyle>;
  barItemStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  activeTextStyle?: StyleProp<TextStyle>;
}

const barHeight = 54;

/**
 * Views take precedence over pages of the same name. Without a name or a match, the tab shows
 * plain text.
 */
const findFace = (name: string | undefined) => (name ? (findViewByKey(name) ?? findPageByKey(name)) : undefined);

interface TargetProps extends Pick<PressableProps, 'onLayout'> {
  face: TabFaceProps;
  text: string;
  count: number;
  style?: StyleProp<ViewStyle>;
  /**
   * Not called by the press itself, but by `chooseTab`. If the user closes a filter without
   * confirming, it does not run.
   */
  onChosen: () => void;
}

/** A tab with its badge and the mark of the active tab. */
function Target({ face, text, count, style, onChosen, onLayout }: TargetProps) {
  const { item, active, indicator } = face;
  const Face = findFace(tabFace(item).name);
  return (
    <Pressable
      role="tab"
      aria-selected={active}
      onLayout={onLayout}
      style={({ pressed }) => [styles.target, pressed && styles.pressed]}
      onPress={() => chooseTab(item, Face, onChosen)}
    >
      <View style={[styles.tab, style]}>
        <View style={styles.face}>
          {Face ? <Face {...face} /> : <TabText {...face} text={text} />}
          <Badge count={count} style={indicator !== 'none' && styles.roomAbove} />
        </View>
        {indicator !== 'none' && indicator}
      </View>
    </Pressable>
  );
}

function Bar<T extends Tab>(props: Props<T>) {
  const { tabs = [], scrollable, onTabChange, getTabText, getBadgeNum, data = {} } = props;
  // Read once. A later change of the prop does not move the active tab.
  const [activeIndex, setActiveIndex] = useState(props.activeIndex ?? 0);
  const mark = useIndicator(props);
  const { scroll, continues, onActiveLayout } = useScrollToActive();
  // A style from the caller replaces the default one and is not merged with it. Only the small
  // margin that balances the mark is added to both.
  const buildTextStyle: BuildTextStyle = (active, indicator) =>
    active
      ? [props.activeTextStyle ?? styles.activeText, indicator !== 'none' && styles.roomAbove]
      : (props.textStyle ?? styles.text);

  // Each target gets its index and handlers here, before the layout is chosen, so a filter taken
  // out of the row below still reports its place in `tabs`.
  const targets = tabs.map((tab, index) => {
    const item: TabItem = typeof tab === 'string' ? { title: tab } : tab;
    const active = index === activeIndex;
    return (
      <Target
        // biome-ignore lint/suspicious/noArrayIndexKey: menus may contain the same tab twice, and their order is fixed
        key={index}
        face={{ item, active, indicator: active ? mark : 'none', buildTextStyle }}
        text={getTabText?.(tab) ?? item.title ?? ''}
        count={getBadgeNum ? getBadgeNum(tab, index, data) : badgeCount(item.config?.badgeKeys, data)}
        style={props.barItemStyle}
        onLayout={(event) => active && onActiveLayout(event)}
        onChosen={() => {
          // The bar moves its mark by itself, so `onTabChange` may be left out.
          setActiveIndex(index);
          onTabChange?.(tab, index);
        }}
      />
    );
  });
  const barStyle = [styles.bar, mark !== 'none' && styles.roomAtTop, props.barStyle];
  if (!scrollable) {
    return (
      <View role="tablist" style={barStyle}>
        {targets}
      </View>
    );
  }
  // The outer row needs the height and background as plain values: it surrounds both the scrolling
  // part and the fixed filter, and the fade has to end in the same colour. Without a `barStyle`,
  // they are 54 and white.
  const { height = barHeight, backgroundColor = color.white } = StyleSheet.flatten(props.barStyle) ?? {};
  // Undefined for an empty bar. `pop` below also shortens `targets`, so it must run before the row
  // is drawn. With the tabs 全部 and 筛选, where the second has a filter, one scrolls and the other
  // stands beside it.
  const last = tabs.at(-1);
  // A filter at the end does not scroll, so it stays visible.
  const filter = typeof last === 'object' && last.config?.filterInfo ? targets.pop() : undefined;
  return (
    <View role="tablist" style={[styles.scrolled, { height, backgroundColor }]}>
      <ScrollView {...scroll} horizontal showsHorizontalScrollIndicator={false}>
        <View style={barStyle}>{targets}</View>
      </ScrollView>
      {continues && (
        <LinearGradient
          colors={['rgba(255, 255, 255, 0)', backgroundColor]}
          start={[0, 0]}
          end={[1, 0]}
          style={styles.fade}
        />
      )}
      {filter && <View style={styles.filter}>{filter}</View>}
    </View>
  );
}

/**
 * A component of its own, because a hook cannot be called conditionally. A bar without `moduleKey`
 * therefore works without a store provider.
 */
function BarOfModule<T extends Tab>({ moduleKey, ...props }: Props<T> & { moduleKey: string }) {
  // Undefined until the module has data. `Object` below turns that into an empty record, so the
  // badge functions always get an object.
  const data = useSelector((state: AppState) => state.moduleDataReducer.data[moduleKey]);
  return <Bar {...props} data={Object(data)} />;
}

/** The tabs at the top of a module page, with filters and badges. */
export const TabBar = <T extends Tab>({ moduleKey, ...props }: Props<T>) =>
  moduleKey ? <BarOfModule {...props} moduleKey={moduleKey} /> : <Bar {...props} />;

/**
 * `fade` lets touches through, so the tab beneath it can still be pressed.
 */
const styles = StyleSheet.create({
  bar: {
    height: barHeight,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.white,
  },
  scrolled: { flexDirection: 'row', alignItems: 'center' },
  // It covers the end of the row.
  fade: { alignSelf: 'stretch', width: 32, marginLeft: -32, pointerEvents: 'none' },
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
