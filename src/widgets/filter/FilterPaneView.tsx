import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { closeOverlay, openOverlay } from '../overlay';
import { type FilterAction, FilterPane, type FilterPaneProps } from './FilterPane';
import {
  convertFilterData,
  type FilterGroup,
  type FilterInfo,
  type FilterItem,
  GROUP_TYPE,
  resetFilterData,
  templateData,
} from './filterData';

export type { FilterAction } from './FilterPane';
export type { FilterGroup, FilterInfo, FilterItem, FilterValues } from './filterData';

type Side = 'top' | 'right';

interface OpenProps extends FilterPaneProps {
  side: Side;
  containerStyle?: StyleProp<ViewStyle>;
}

/** Full height on the right, or attached to the top. */
function OpenPane({ side, containerStyle, ...pane }: OpenProps) {
  const { width } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const edges =
    side === 'right'
      ? { flex: 1, width: Math.min(width * 0.85, 420), paddingTop: top, paddingBottom: bottom }
      : { maxHeight: '100%' as const, paddingBottom: bottom };
  return (
    <View style={[styles.pane, edges, containerStyle]}>
      <FilterPane {...pane} />
    </View>
  );
}

/** Each open pane calls back exactly once: with a result and its action, or because the user left. */
const open = (
  props: Omit<OpenProps, 'onFinish' | 'onCancel'>,
  onFinish: (result: FilterInfo, action: FilterAction) => void,
  onLeave?: () => void,
): string => {
  let finished = false;
  const finish = (result: FilterInfo, action: FilterAction) => {
    finished = true;
    closeOverlay(key);
    onFinish(result, action);
  };
  const key = openOverlay(<OpenPane {...props} onFinish={finish} onCancel={() => closeOverlay(key)} />, {
    position: props.side,
    label: t('筛选'),
    onClose: () => !finished && onLeave?.(),
  });
  return key;
};

/** The filter of a list: groups of choices and date ranges. The pane edits a copy. */
export const FilterPaneView = Object.assign(FilterPane, {
  templateData,
  GROUP_TYPE,
  convertFilterData,
  resetFilterData,

  /** Opens the pane on the right. Calls back without a result if the user leaves it. Returns the key that closes it. */
  showFilterRight: (
    filterInfo: FilterInfo,
    onFinish: (result?: FilterInfo, action?: FilterAction) => void,
    onItem?: (group: FilterGroup, item: FilterItem) => FilterGroup,
  ): string => {
    const onPressItem: FilterPaneProps['onPressItem'] = onItem && ((_info, item, group) => onItem(group, item));
    return open({ side: 'right', filterInfo, onPressItem }, onFinish, onFinish);
  },

  /** Opens the pane on a given side. A margin in `containerStyle` can place it, for example below a row of tabs. */
  showFilter: (
    filterInfo: FilterInfo,
    onFinish: (result: FilterInfo, action: FilterAction) => void,
    onItemChange?: FilterPaneProps['onPressItem'],
    onDismiss?: () => void,
    side: Side = 'right',
    paneStyle?: StyleProp<ViewStyle>,
    containerStyle?: StyleProp<ViewStyle>,
  ): string =>
    open(
      { side, containerStyle, filterInfo: { ...filterInfo, outerStyle: paneStyle }, onPressItem: onItemChange },
      onFinish,
      onDismiss,
    ),

  closePane: closeOverlay,
});

const styles = StyleSheet.create({ pane: { backgroundColor: color.white } });
