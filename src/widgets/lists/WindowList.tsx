import { isValidElement, type ReactNode, useCallback, useImperativeHandle, useMemo, useRef } from 'react';
import { FlatList, type ListRenderItemInfo, StyleSheet, type ViewToken } from 'react-native';
import { platformName } from '#/platform/client';
import { useLatest } from '#/platform/useLatest';
import type { WindowListProps } from './windowListProps';

const keyOf = ({ key }: { key: string }) => key;
const element = (node: ReactNode) => (isValidElement(node) ? node : null);

/** A list of any length. Only the rows near the screen are rendered. */
export function WindowList<E extends { key: string }>(props: WindowListProps<E>) {
  const { ref, entries, render, isSticky, onVisible, onRefresh } = props;
  const list = useRef<FlatList<E>>(null);

  useImperativeHandle(ref, () => ({
    scrollToIndex: (index, options) => list.current?.scrollToIndex({ index, ...options }),
  }));

  // `FlatList` counts the header as its first child.
  const header = element(props.header);
  const offset = header ? 1 : 0;
  const stickyHeaderIndices = useMemo(
    () => (isSticky ? entries.flatMap((entry, index) => (isSticky(entry) ? [index + offset] : [])) : undefined),
    [entries, isSticky, offset],
  );

  // `FlatList` does not allow this function to change, so keep the same one.
  const visible = useLatest(onVisible);
  const onViewableItemsChanged = useCallback(
    ({ viewableItems }: { viewableItems: ViewToken<E>[] }) => visible.current?.(viewableItems.map(({ item }) => item)),
    [],
  );

  const renderItem = useCallback(({ item, index }: ListRenderItemInfo<E>) => <>{render(item, index)}</>, [render]);

  return (
    <FlatList
      ref={list}
      data={entries}
      keyExtractor={keyOf}
      renderItem={renderItem}
      stickyHeaderIndices={stickyHeaderIndices}
      ListHeaderComponent={header}
      ListFooterComponent={element(props.footer)}
      ListEmptyComponent={element(props.empty)}
      style={props.style}
      contentContainerStyle={[props.contentStyle, !entries.length && styles.empty]}
      refreshing={props.refreshing ?? false}
      onRefresh={onRefresh}
      onEndReached={props.onEndReached}
      onEndReachedThreshold={0.5}
      onViewableItemsChanged={onViewableItemsChanged}
      onScrollToIndexFailed={({ index, averageItemLength }) => {
        // Rows that were never rendered have no position yet. Scroll near the row first, then to it.
        list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
        setTimeout(() => list.current?.scrollToIndex({ index, animated: false }), 100);
      }}
      initialNumToRender={props.initialCount ?? 10}
      windowSize={5}
      decelerationRate={props.decelerationRate}
      // This detaches the rows outside the screen. Their fields could not get the focus, and what the user types next
      // would go into the former field.
      removeClippedSubviews={platformName === 'android' && !props.hasFields}
      showsVerticalScrollIndicator={false}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      // The number keyboard of iPhones has no key that closes it.
      keyboardDismissMode={platformName === 'ios' ? 'on-drag' : 'none'}
    />
  );
}

const styles = StyleSheet.create({ empty: { flexGrow: 1 } });
