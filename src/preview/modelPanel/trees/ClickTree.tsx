/*
 * Draws the lists whose rows react to a tap. The entries are flattened according to the open
 * folders, and each row is one touch target: a folder opens or closes, another row runs the
 * `choose` of its entry with the builder. The new state of the builder then decides which rows are
 * visible and which one has the mark.
 */
import { useCallback, useMemo } from 'react';
import { Image, Pressable, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { size, space } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { PanelList } from './PanelList';
import { RowFace, rowStyles } from './RowFace';
import { type ClickRow, clickRows } from './rows';
import type { TreeBuilder, TreeState } from './TreeBuilder';
import type { ClickEntry } from './tabs';

/**
 * A folder is announced as expanded or collapsed and any other row as pressed or not, so each row
 * gets just one of the two attributes.
 */
function ClickRowView({ row, builder }: { row: ClickRow; builder: TreeBuilder }) {
  const { name, depth, folder, isOpen, entry, isMarked } = row;
  return (
    <Pressable
      role="button"
      aria-expanded={folder ? isOpen : undefined}
      aria-pressed={folder ? undefined : isMarked}
      style={({ pressed }) => [rowStyles.row, depth > 0 && rowStyles.inner, pressed && rowStyles.pressed]}
      onPress={() => (folder ? builder.toggleFolder(folder) : entry.choose?.(builder))}
    >
      <RowFace {...{ name, depth, folder, isOpen }} isActive={isMarked} />
      {isMarked && (
        <Image
          source={loadIcon('icon_choose_list_selected')}
          tintColor={AppTheme.primaryColor}
          style={styles.mark}
          resizeMode="contain"
        />
      )}
    </Pressable>
  );
}

interface Props {
  builder: TreeBuilder;
  /**
   * Key under which the builder remembers the scroll position.
   */
  tab: string;
  entries: readonly ClickEntry[];
  state: TreeState;
}

/** Rooms, spaces and drawings. A tap shows them in the model. */
export function ClickTree({ builder, tab, entries, state }: Props) {
  // The caller must keep `entries` the same object while the data is unchanged, or the rows are
  // computed on every render.
  const rows = useMemo(() => clickRows(entries, state), [entries, state]);
  const render = useCallback((row: ClickRow) => <ClickRowView row={row} builder={builder} />, [builder]);
  return <PanelList {...{ builder, tab, rows, render }} />;
}

const styles = StyleSheet.create({
  mark: { width: size.iconSmall, height: size.iconSmall, marginRight: space.settings, alignSelf: 'center' },
});
