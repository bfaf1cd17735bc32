import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { useIsOpen } from '#/platform/useIsOpen';
import { useReconnects } from '../../platform/useReconnects';
import { AppText } from '../AppText';
import { Toast } from '../overlay/Toast';
import { FilterCell } from './FilterCell';
import {
  type FilterAction,
  type FilterGroup,
  type FilterInfo,
  FilterPaneView,
  type FilterValues,
} from './FilterPaneView';

/** A filter in a bar: its choices, and the values that it sets. */
export interface FilterOption<Source = unknown> {
  title?: string;
  /** The names of its values in `FilterValues`. */
  keys: readonly string[];
  /** Loads the choices. */
  load?: () => Promise<Source>;
  /** Builds the content of the pane for the current values. */
  groupsOf: (values: FilterValues, source: Source | undefined) => FilterGroup[];
  /** Opens its own picker instead of the pane. */
  ask?: (values: FilterValues, choose: (values: FilterValues) => void, source: Source | undefined) => void;
  /** Text after the title that shows the current choice. */
  chosenText?: (values: FilterValues, source: Source | undefined) => string;
  /** Converts the pane's result to values, if the default conversion does not fit. */
  convert?: (pane: FilterInfo, values?: FilterValues, source?: Source) => FilterValues;
  /** Returns the initial choice after the choices are loaded. */
  initfirst?: (source: Source) => FilterValues | undefined;
}

interface Props<Source> {
  option: FilterOption<Source>;
  /** The current values. */
  filterInfo?: FilterValues;
  updateData?: (values: FilterValues) => void;
  /** The first tap on a choice closes the pane. */
  singleSelect?: boolean;
  /** Settings for the pane. "leftDrawer" opens it as a drawer at the side, for filters with many choices. */
  filterProps?: Partial<FilterInfo> & { filterType?: 'dropDown' | 'leftDrawer' };
  layoutStyle?: StyleProp<ViewStyle>;
  icon?: string;
  onLayout?: (event: LayoutChangeEvent) => void;
  /** Called when the cell is tapped. */
  onPress?: () => void;
}

const isSet = (value: unknown): boolean => (Array.isArray(value) ? value.length > 0 : !!value);

const Dot = () => <View style={[styles.dot, { backgroundColor: AppTheme.primaryColor }]} />;

/** A cell of a filter bar. A tap opens its pane. */
export function FilterOptionListView<Source>({
  option,
  filterInfo = {},
  updateData,
  ...props
}: Props<Source>): ReactNode {
  const { singleSelect = false, filterProps = {}, layoutStyle, icon, onLayout, onPress } = props;
  const { keys, load, groupsOf, ask, chosenText, convert = FilterPaneView.convertFilterData, initfirst } = option;
  const [source, setSource] = useState<Source>();
  const [isOpen, setIsOpen] = useState(false);
  const cell = useRef<View>(null);

  const [hasFailed, setHasFailed] = useState(false);
  const latest = useRef({ load, initfirst, updateData });
  const isThere = useIsOpen();
  const loadChoices = useCallback(() => {
    const { load: fetch, initfirst: choose, updateData: report } = latest.current;
    setHasFailed(false);
    fetch?.().then(
      (loaded) => {
        if (!isThere()) return;
        setSource(() => loaded);
        const first = choose?.(loaded);
        if (first) report?.(first);
      },
      (error) => {
        logError('choices of a filter', error);
        if (isThere()) setHasFailed(true);
      },
    );
  }, [isThere]);
  useEffect(loadChoices, [loadChoices]);
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: retried when the network is back
  useEffect(() => {
    if (hasFailed) loadChoices();
  }, [reconnects]);

  // With `singleSelect`, the chosen entry is shown instead of the title.
  const items = singleSelect ? groupsOf(filterInfo, source).flatMap((group) => group.items) : [];
  const answer = items.find(({ selected }) => selected);
  const offersNothing = () => !ask && !groupsOf(filterInfo, source).some((group) => group.items.length);
  const hasNothing = hasFailed && offersNothing();

  const finish = (pane: FilterInfo, action: FilterAction) => {
    setIsOpen(false);
    if (action === 'reset') FilterPaneView.resetFilterData(pane);
    // Also clear the values that are no longer chosen.
    const nothing = Object.fromEntries(keys.map((key) => [key, []]));
    updateData?.({ ...nothing, ...convert(pane, filterInfo, source) });
  };
  const open = () => {
    onPress?.();
    // After a failed request, load again, but open the pane if it has other choices.
    if (hasFailed) loadChoices();
    if (hasNothing) return;
    if (load && source === undefined && offersNothing()) {
      Toast.info(t('加载中...'));
      return;
    }
    if (ask) return ask(filterInfo, (chosen) => updateData?.(chosen), source);
    const { filterType, ...pane } = filterProps;
    const info: FilterInfo = {
      noAction: singleSelect,
      singleSelect,
      hasReset: true,
      paneStyle: { paddingTop: 0 },
      ...pane,
      groups: groupsOf(filterInfo, source),
    };
    const chooseOnly: Parameters<typeof FilterPaneView.showFilter>[2] = (shown, item, _group, { onFinish }) => {
      FilterPaneView.resetFilterData(shown);
      // A tap on the current choice does not deselect it.
      item.selected = true;
      onFinish(shown, 'finished');
    };
    cell.current?.measureInWindow((_x, y, _width, height) => {
      const isDrawer = filterType === 'leftDrawer';
      FilterPaneView.showFilter(
        info,
        finish,
        singleSelect ? chooseOnly : undefined,
        () => setIsOpen(false),
        isDrawer ? 'right' : 'top',
        undefined,
        isDrawer ? undefined : { marginTop: y + height },
      );
      setIsOpen(true);
    });
  };

  const title = answer ? [answer.parentName, answer.name].filter(Boolean).join('-') : option.title;
  return (
    <FilterCell
      ref={cell}
      text={hasNothing ? t('重新加载') : (title ?? t('请选择'))}
      isOpen={isOpen}
      icon={icon}
      style={layoutStyle}
      onLayout={onLayout}
      onPress={open}
      chosen={
        chosenText && (
          <AppText numberOfLines={1} style={styles.chosen}>
            {chosenText(filterInfo, source)}
          </AppText>
        )
      }
    >
      {!chosenText && keys.some((key) => isSet(filterInfo[key])) && <Dot />}
    </FilterCell>
  );
}

const styles = StyleSheet.create({
  chosen: { flexShrink: 1, color: color.text, fontSize: font.body },
  dot: { width: 6, height: 6, borderRadius: 3 },
});
