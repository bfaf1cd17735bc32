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

/** At the right as high as the window, or hanging from the top. */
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

/** Each opened pane reports one end: a result with its action, or that the user left without one. */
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

/** The filter of a list: groups of choices and date ranges, edited in a copy. */
export const FilterPaneView = Object.assign(FilterPane, {
  templateData,
  GROUP_TYPE,
  convertFilterData,
  resetFilterData,

  /** Opens the pane at the right; left without a result, it answers with nothing. The key closes it. */
  showFilterRight: (
    filterInfo: FilterInfo,
    onFinish: (result?: FilterInfo, action?: FilterAction) => void,
    onItem?: (group: FilterGroup, item: FilterItem) => FilterGroup,
  ): string => {
    const onPressItem: FilterPaneProps['onPressItem'] = onItem && ((_info, item, group) => onItem(group, item));
    return open({ side: 'right', filterInfo, onPressItem }, onFinish, onFinish);
  },

  /** Opens the pane at a side, for example under a row of tabs by a margin in `containerStyle`. */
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
