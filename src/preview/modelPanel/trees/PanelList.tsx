/*
 * Shows rows in a windowed list and keeps the scroll position in the builder, which outlives the
 * panel.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WindowList } from '#/widgets/lists/WindowList';
import type { WindowListHandle } from '#/widgets/lists/windowListProps';
import type { TreeBuilder } from './TreeBuilder';

interface Props<Row extends { key: string }> {
  builder: TreeBuilder;
  tab: string;
  rows: Row[];
  render: (row: Row) => ReactNode;
}

/** The rows of a tab. It opens at the position where the user left it. */
export function PanelList<Row extends { key: string }>({ builder, tab, rows, render }: Props<Row>) {
  const list = useRef<WindowListHandle>(null);
  // Looked up once, when the list mounts, because scrolling overwrites the stored key. The index
  // is -1 if nothing is stored or that row is gone.
  const [start] = useState(() => {
    const left = builder.getDistanceMap(tab);
    return rows.findIndex(({ key }) => key === left);
  });
  useEffect(() => {
    // Rows 0 and -1 need no scrolling, as the list starts at the top.
    if (start > 0) list.current?.scrollToIndex(start, { animated: false });
  }, [start]);
  return (
    <WindowList
      ref={list}
      entries={rows}
      render={render}
      style={styles.list}
      onVisible={([first]) => first && builder.changeDistanceMap(tab, first.key)}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
