/*
 * Draws the trees with ticks. The roots and the builder's state are flattened into the visible
 * rows, which a list shows. Taps go back to the builder, which publishes a new state, and the rows
 * are computed again from that, so a row keeps no state of its own.
 */
import { useCallback, useMemo } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { size } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import type { Shown } from '../treeFilter';
import { PanelList } from './PanelList';
import { RowFace, rowStyles } from './RowFace';
import { type CheckRow, checkRows } from './rows';
import type { TreeBuilder, TreeState } from './TreeBuilder';
import type { CheckRoot } from './tabs';

const ticks: Record<Shown, string> = {
  none: 'icon_downloading_unselected_gray',
  some: 'icon_model_btn_half',
  all: 'icon_model_blue_btn_selected',
};
/** For rows whose tick only follows another row. */
const paleTicks: Record<Shown, string> = {
  none: 'icon_model_gray_btn_unselected',
  some: 'icon_model_btn_half',
  all: 'icon_model_gray_btn_selected',
};
/**
 * Values for aria-checked, which has "mixed" for a folder that is only partly visible.
 */
const spoken = { none: false, some: 'mixed', all: true } as const;

/**
 * Name and tick are separate touch targets, so opening a folder does not change what is hidden.
 * Only a full tick hides its nodes. From "some" or "none", a tap shows them all.
 */
function CheckRowView({ row, builder }: { row: CheckRow; builder: TreeBuilder }) {
  const { name, depth, folder, isOpen, nodes, shown, canCheck, areFiles } = row;
  // The name stays coloured as long as at least one leaf below it is visible.
  const face = <RowFace {...{ name, depth, folder, isOpen }} isActive={shown !== 'none'} />;
  return (
    <View style={[rowStyles.row, depth > 0 && rowStyles.inner]}>
      {folder ? (
        <Pressable
          role="button"
          aria-expanded={isOpen}
          style={({ pressed }) => [styles.name, pressed && rowStyles.pressed]}
          onPress={() => builder.toggleFolder(folder)}
        >
          {face}
        </Pressable>
      ) : (
        face
      )}
      <Pressable
        role="checkbox"
        aria-label={name}
        aria-checked={spoken[shown]}
        disabled={!canCheck}
        style={styles.tick}
        onPress={() => builder.setHidden(nodes, shown === 'all', areFiles)}
      >
        <Image source={loadIcon((canCheck ? ticks : paleTicks)[shown])} style={styles.tickIcon} />
      </Pressable>
    </View>
  );
}

/** Trees in which the user hides and shows parts of the model. */
export function CheckTree({ builder, tab, roots, state }: Props) {
  // Each change gives a new state object, which renews the rows. Saving the scroll position does
  // not change the state, so scrolling does not compute them again.
  const rows = useMemo(() => checkRows(roots, state), [roots, state]);
  const render = useCallback((row: CheckRow) => <CheckRowView row={row} builder={builder} />, [builder]);
  return <PanelList {...{ builder, tab, rows, render }} />;
}

interface Props {
  builder: TreeBuilder;
  tab: string;
  roots: readonly CheckRoot[];
  state: TreeState;
}

const styles = StyleSheet.create({
  name: { flex: 1 },
  tick: { width: 56, alignItems: 'center', justifyContent: 'center' },
  tickIcon: { width: size.icon, height: size.icon },
});
