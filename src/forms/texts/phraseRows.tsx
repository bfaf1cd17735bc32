/*
 * Two form rows that open a checklist page with entries received on one topic, and publish what
 * the user ticks there on another. A message on `dataSubKey` fills the state of the row, a tap
 * hands that state to the page, and the callback given to the page publishes the result on
 * `subKey`. The first row forgets the choice once it is published; the second one keeps it, shows
 * it through its caller and hands it to the page next time.
 */
import { type ReactNode, useState } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { ListRowItem } from '#/widgets/rows/ListRowItem';
import type { SeparatorKind } from '#/widgets/rows/SeparatorItem';
import { usePublish, useTopic } from '../engine';
import type { CheckEntry } from './CheckListPage';

interface RowProps {
  title: string;
  /** The topic on which the ticked entries are published. */
  subKey?: string | null;
  /** The topic on which the row receives the available entries. */
  dataSubKey?: string | null;
  topSeparator?: SeparatorKind;
  bottomSeparator?: SeparatorKind;
  showStar?: boolean;
  navigation?: MaybeNavigator;
}

interface StandardProps extends RowProps {
  /** Shown instead of the arrow. */
  arrowText?: string;
  /**
   * Takes away the tap, the arrow and `arrowText` together.
   */
  disabled?: boolean;
}

/** Offers standard phrases for the text below it. */
export function StandardDataSelectView({ title, subKey, dataSubKey, arrowText, disabled, ...props }: StandardProps) {
  const [entries, setEntries] = useState<CheckEntry[]>([]);
  const publish = usePublish();
  // A message replaces the whole list, and null empties it.
  useTopic<CheckEntry[] | null>(dataSubKey, (list) => setEntries(list ?? []));

  const choose = () => {
    Keyboard.dismiss();
    storage.pushNext(props.navigation, 'CheckListPage', {
      title: title || t('请选择'),
      // Returns the entries of the render in which the row was tapped, so a later message doesn't
      // change what an open page loads.
      loadData: () => entries,
      // Publishes an array, which a text area listening on this topic takes for phrases that the
      // user has ticked. Without a `subKey`, the choice has no effect.
      callback: (ticked: CheckEntry[]) => subKey && publish(subKey, ticked),
    });
  };
  return (
    <RequiredStarView showStar={props.showStar}>
      <ListRowItem
        title={title}
        titleStyle={{ color: color.text }}
        detail={disabled ? '' : arrowText}
        detailStyle={{ color: AppTheme.labelTextActionColor, fontSize: font.body }}
        topSeparator={props.topSeparator}
        bottomSeparator={props.bottomSeparator ?? 'indent'}
        hideArrow={disabled || !!arrowText}
        disabled={disabled}
        onPress={disabled ? undefined : choose}
      />
    </RequiredStarView>
  );
}

interface ListProps extends RowProps {
  /** Renders the choice in the row. */
  renderDetail?: (ticked: CheckEntry[] | undefined, entries: CheckEntry[]) => ReactNode;
  renderHeader?: (entries: CheckEntry[], ticked: CheckEntry[]) => ReactNode;
}

/** Offers entries from another part of the page and remembers which are ticked. */
export function ListDataSelectView({ title, subKey, dataSubKey, renderDetail, renderHeader, ...props }: ListProps) {
  // An empty list still shows the row, as before the first message. Only undefined hides it, which
  // is what null or a message without `dataList` leads to.
  const [entries, setEntries] = useState<CheckEntry[] | undefined>([]);
  const [ticked, setTicked] = useState<CheckEntry[]>();
  const publish = usePublish();
  useTopic<{ dataList?: CheckEntry[]; selectedList?: CheckEntry[] } | null>(dataSubKey, (message) => {
    // Both states are replaced together, so a message without `selectedList` also clears the
    // earlier ticks.
    setEntries(message?.dataList);
    setTicked(message?.selectedList);
  });
  // Has to stay below the hooks, because React needs the same hooks to run in each render.
  if (!entries) return null;

  const choose = () => {
    Keyboard.dismiss();
    storage.pushNext(props.navigation, 'CheckListPage', {
      title: title || t('请选择'),
      header: renderHeader,
      selectedList: ticked ?? [],
      loadData: () => entries,
      callback: (chosen: CheckEntry[]) => {
        // Remembered even without a `subKey`, so that the row shows the choice. Ticks that arrive
        // by message are stored, too, but not published again.
        setTicked(chosen);
        if (subKey) publish(subKey, chosen);
      },
    });
  };
  return (
    <RequiredStarView showStar={props.showStar}>
      <ListRowItem
        title={title}
        titleStyle={{ color: color.text }}
        detail={renderDetail?.(ticked, entries)}
        topSeparator={props.topSeparator}
        bottomSeparator={props.bottomSeparator ?? 'indent'}
        onPress={choose}
      />
    </RequiredStarView>
  );
}
