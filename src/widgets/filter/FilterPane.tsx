/*
 * Draws the groups of a filter and collects the user's choices in its own copy of `filterInfo`.
 * Taps, drop-downs and date fields change the items of that copy in place and then pass through
 * `changed`, which applies the exclusions, renders again and reports the change. The copy goes to
 * `onFinish` from a button at the bottom, or earlier from an `onPressItem` handler.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { ActionButton } from '../buttons/ActionButton';
import { StatusActionButton } from '../buttons/StatusActionButton';
import { FilterDateRangeView } from '../dates/FilterDateRangeView';
import { FilterSelectView } from '../rows/FilterSelectView';
import { SheetTitle } from '../sheets/SheetTitle';
import { FilterChip } from './FilterChip';
import { FilterGroupView } from './FilterGroupView';
import {
  copyFilterData,
  type FilterGroup,
  type FilterInfo,
  type FilterItem,
  isDateRange,
  isDropDown,
  keepExclusive,
  resetFilterData,
} from './filterData';

export type FilterAction = 'finished' | 'reset';

type Finish = (info: FilterInfo, action: FilterAction) => void;

export interface FilterPaneProps {
  filterInfo: FilterInfo;
  /** May change the choices itself, or even finish. If it returns null, the pane toggles the tapped item. */
  onPressItem?: (info: FilterInfo, item: FilterItem, group: FilterGroup, pane: { onFinish: Finish }) => unknown;
  /** Called after each change. */
  onItemChange?: (info: FilterInfo, item: FilterItem) => void;
  onFinish?: Finish;
  /**
   * Without it the pane has no title bar, whatever `noCancel` says.
   */
  onCancel?: () => void;
}

export function FilterPane({ filterInfo, onPressItem, onItemChange, onFinish, onCancel }: FilterPaneProps) {
  // Copied once, on mount: a later change of the `filterInfo` prop does not reach an open pane.
  const [info, setInfo] = useState(() => copyFilterData(filterInfo));
  /** Date fields hold their own state, so they are mounted again after each tap, which may have cleared them. */
  const [generation, setGeneration] = useState(0);

  // Exclusions come first, so that `onItemChange` sees the final choices. The spread makes a new
  // outer object only to trigger a render; groups and items stay the same objects, so handlers
  // from an earlier render still edit the current data.
  const changed = (group: FilterGroup, item: FilterItem) => {
    keepExclusive(group, item);
    setInfo({ ...info });
    onItemChange?.(info, item);
  };
  const press = (group: FilterGroup, item: FilterItem) => {
    const pane = { onFinish: (result: FilterInfo, action: FilterAction) => onFinish?.(result, action) };
    // Only null leads to the toggle below. A handler that returns nothing yields undefined, which
    // counts as having handled the tap.
    const answer = onPressItem ? onPressItem(info, item, group, pane) : null;
    if (answer === null) {
      // Computed before the reset, which deselects the tapped item too. With `singleSelect`, a tap
      // on the chosen item gives false and leaves nothing chosen; negating after the reset would
      // select it again.
      const selected = !item.selected;
      if (info.singleSelect) resetFilterData(info);
      item.selected = selected;
    }
    changed(group, item);
    setGeneration(generation + 1);
  };
  // A range counts as selected once either end has a date: 5 and null give true, two nulls give
  // false. `keepExclusive` needs this flag, as it ignores unselected items. `generation` stays as
  // it is, so the field being edited keeps its state.
  const changeDates = (group: FilterGroup, item: FilterItem) => {
    item.selected = !!item.items?.some((end) => end.value !== null);
    changed(group, item);
  };

  // The date test comes first, so an item with both `items` and `dataList` is drawn as a date
  // range.
  const draw = (group: FilterGroup, item: FilterItem, index: number) => {
    if (isDateRange(item)) {
      return (
        <View key={`${index}-${generation}`} style={styles.fullWidth}>
          <FilterDateRangeView item={item} onItemChange={() => changeDates(group, item)} />
        </View>
      );
    }
    if (isDropDown(item)) {
      return (
        <View key={index} style={styles.fullWidth}>
          <FilterSelectView item={item} onItemChange={() => changed(group, item)} />
        </View>
      );
    }
    return <FilterChip key={index} item={item} onPress={() => press(group, item)} />;
  };

  // With `noAction` no button finishes the pane, so that is left to the `onFinish` given to
  // `onPressItem`. The reset button is shown unless `hasReset` is false.
  const { noAction, noCancel, noFinish, hasReset = true } = info;
  return (
    <View style={[styles.pane, info.outerStyle]}>
      {!noCancel && onCancel && <SheetTitle title={t('筛选')} onClose={onCancel} />}
      <ScrollView style={styles.groups} contentContainerStyle={[styles.content, info.paneStyle]}>
        {info.groups.map((group, place) => {
          // Hiding affects only the drawing. The group stays in `info`, so its choices still count
          // in the result.
          if (group.hide) return null;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: groups keep their order while the pane is open
            <FilterGroupView key={place} group={group}>
              {group.items.map((item, index) => !item.hide && !isDateRange(item) && draw(group, item, index))}
              {/* Dates come last, because a calendar would hide the quick choices, which most users need. */}
              {group.items.map((item, index) => !item.hide && isDateRange(item) && draw(group, item, index))}
            </FilterGroupView>
          );
        })}
      </ScrollView>
      {!noAction && (
        <View style={styles.foot}>
          {hasReset && (
            <StatusActionButton
              text={t('重置')}
              noShadow
              textStyle={styles.resetText}
              style={[styles.button, styles.reset, { borderColor: AppTheme.btnPrimaryColor }]}
              onClick={() => {
                // Cleared before it is handed over, so the receiver gets an info without choices.
                resetFilterData(info);
                onFinish?.(info, 'reset');
              }}
            />
          )}
          {!noFinish && (
            <ActionButton
              text={t('确定')}
              style={styles.button}
              isDisabled={() => false}
              onPress={() => onFinish?.(info, 'finished')}
            />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pane: { flexGrow: 1, flexShrink: 1, backgroundColor: color.white },
  groups: { flexGrow: 1, flexShrink: 1 },
  content: { paddingTop: 8 },
  foot: {
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  button: { flex: 1 },
  reset: { height: size.button },
  resetText: { fontSize: font.value },
  fullWidth: { width: '100%' },
});
