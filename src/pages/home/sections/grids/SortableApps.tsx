import type { MenuEntry } from '#/shell/menu';
import { AppTileFace } from '#/shell/menu/tiles/AppTile';
import { tileHeight, useTileLayout } from '#/shell/menu/tiles/tileLayout';
import { DragSortableListView } from '../sorting/DragSortableListView';

interface Props {
  entries: MenuEntry[];
  defaultIcon?: string;
  onPress: (entry: MenuEntry) => void;
  /** Disables the scrolling of the page while the user drags an app. */
  onScrollEnabled?: (enabled: boolean) => void;
}

/** Apps that the user can sort by dragging. */
export function SortableApps({ entries, defaultIcon, onPress, onScrollEnabled }: Props) {
  const { rowWidth, tileWidth } = useTileLayout();
  return (
    <DragSortableListView
      dataItems={entries}
      parentWidth={rowWidth}
      childrenWidth={tileWidth}
      childrenHeight={tileHeight()}
      renderItem={(item) => <AppTileFace item={item} width={tileWidth} defaultIcon={defaultIcon} />}
      onClickItem={onPress}
      onDragStart={() => onScrollEnabled?.(false)}
      onDragEnd={() => onScrollEnabled?.(true)}
    />
  );
}
