/*
 * Puts a heading above the given items and leaves their look to the caller's `renderItem`; an
 * empty list draws nothing, not even the heading.
 */
import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { InfoHeading } from '#/widgets/rows/InfoHeading';

interface Props<Item> {
  /**
   * The ids serve as React keys, so they must differ within the list.
   */
  items: readonly Item[];
  renderItem: (item: Item) => ReactNode;
}

/** The items that were chosen last, above a long catalogue. */
export const LastUsed = <Item extends { id?: Id }>({ items, renderItem }: Props<Item>) =>
  items.length > 0 && (
    <View style={styles.block}>
      <InfoHeading text={t('最近使用')} />
      {items.map((item) => (
        <Fragment key={item.id}>{renderItem(item)}</Fragment>
      ))}
    </View>
  );

const styles = StyleSheet.create({ block: { marginBottom: 12 } });
